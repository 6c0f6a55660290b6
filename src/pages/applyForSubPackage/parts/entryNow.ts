import { markAccountDetail } from '@/api/styles/styleMaterialApi'
import type { BookEntry, EntryDetail } from '@/domain/finance/bookkeeping'

type Listed = Partial<Pick<BookEntry, 'assistItemDetailList' | 'createUserName'>>

/** An entry of the list as the server holds it now. Whose it is and what was answered for it isn't told by every detail. */
export async function entryNow<Known extends Listed>(known: Known, id: number) {
  const now: EntryDetail & Listed = await markAccountDetail({ id })
  const answers = now.assistItemDetailList?.length ? now.assistItemDetailList : known.assistItemDetailList
  return { ...known, ...now, createUserName: known.createUserName, assistItemDetailList: answers }
}
