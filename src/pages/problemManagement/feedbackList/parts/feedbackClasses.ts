import { feedbackClassList } from '@/api/problemApi'
import { sharedRows } from '@/components/choices/sharedRows'

/** What feedback is filed under, as a tree. */
export const feedbackClassRows = sharedRows(() => feedbackClassList({ name: '' }).then(({ data }) => data ?? []))
