import type { Bookings } from './bookings'

/** What is typed into a form: see `useDraft`. */
export interface Draft {
  /** By what it is known again after a restart. */
  readonly place: string
  readonly typed: boolean
  sending: boolean
  holds(text: string): boolean
  leaves(): () => void
  forget(): void
  join(read: Read): Promise<boolean | undefined>
  isStored(read: Read): Promise<boolean>
}

/** The fields of a record as the server holds them now. */
export type Read = () => Promise<object | null | undefined>

export interface Options {
  /** What is typed: it is over as soon as the server has taken it. */
  draft?: Draft
  /** For a form that corrects a record. What colleagues have changed meanwhile stays, see `useDraft`. */
  newest?: Read
  /** Reads the figures again, after all that was sent. Answers false when they did not come. */
  renew?: () => unknown
  /**
   * For what can be booked in parts: the figures as `renew` has read them last, and by how much they will change. If they
   * have done so after a lost answer, it was booked. It gets what `act` gets, and so does `isOver`.
   */
  books?: (...given: any[]) => Bookings
  /** Where nothing can be booked twice: whether nothing is left to do, by what `renew` has read after a lost answer. */
  isOver?: (...given: any[]) => boolean
}
