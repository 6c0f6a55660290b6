import { isClaimed, type BookEntry } from '@/domain/finance/bookkeeping'
import { store } from '@/store'

type Entry = Partial<Pick<BookEntry, 'createUserName' | 'status'>>

/** Whoever reads everybody's books changes his own only. */
export const isOwn = ({ createUserName }: Entry) => !createUserName || createUserName === store.user?.username

/** It can only be looked at. */
export const isFixed = (entry: Entry) => isClaimed(entry) || !isOwn(entry)
