/** Something that waits for a member of the company. */
export interface ToDo {
  id: number
  /** The member who has to do it. */
  toUserId: number
  title: string
  /** What it is about, by the table of businesses. */
  type: number
  content1?: string
  /** What is decided: a join request, or the process of an approval. */
  refId?: number
  /** 0 open, 1 done, 2 refused. */
  status: 0 | 1 | 2
  createTime: string
}
