import { feedbackList } from '@/api/office/problemApi'
import { anyFeedback } from '@/domain/office/feedback'

/** As the server holds it: what has been dealt with may have left the list of the page. */
export async function feedbackNow() {
  const { data } = await feedbackList({ ...anyFeedback, queryAll: 1, currentPage: 1, pageSize: 1000 })
  return data ?? []
}
