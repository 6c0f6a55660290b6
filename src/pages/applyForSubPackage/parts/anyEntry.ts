import { getDayth } from '@/utils/dates/dates'

/** Every list of entries begins with the last 60 days. */
export const anyEntry = () => ({
  detail: '',
  reimbursementClassId: '',
  consumeTimeStart: getDayth(-60),
  consumeTimeEnd: getDayth(),
  status: [] as string[],
  reimbursementTopic: '',
  amountMin: '',
  amountMax: '',
})

export type AnyEntry = ReturnType<typeof anyEntry>
