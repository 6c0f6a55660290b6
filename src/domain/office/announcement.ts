// What the company tells all its people.
export interface Announcement {
  id: number
  title: string
  content: string
  /** Who has published it. */
  username: string
  /** In seconds. */
  created_at: number
  /** "0" until the reader has opened it. */
  is_read: 0 | 1
}
