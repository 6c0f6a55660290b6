import { feedbackClassList } from '@/api/office/problemApi'
import { sharedRows } from '@/components/selects/sharedRows'

/** What feedback is filed under, as a tree. */
export const feedbackClassRows = sharedRows(() => feedbackClassList({ name: '' }).then(({ data }) => data ?? []))
