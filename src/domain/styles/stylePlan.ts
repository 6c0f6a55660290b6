import type { Upload } from '../uploads'

/** A style that is still to be designed, as the company's plan for a season names it. */
export interface StylePlan {
  id: number
  /** What the season is about. */
  title: string
  categoryClassId: number
  categoryName: string
  /** When it is to be ready. */
  planTime: string
  remark: string
  createTime: string
}

export interface ListedPlan extends StylePlan {
  categoryClassName: string
  atach: Upload[]
}

/** Empty fields let everything through. */
export const anyPlan = { title: '', year: '', month: '', categoryClassId: '' }
