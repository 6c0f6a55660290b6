// The usual tasks of job posts.
import * as api from '@/api/office/taskApi'
import type { TaskTemplate } from '@/domain/office/task'
import { posts } from '../../people/organizations'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { isAmong } from '../../search'
import { answer, toAll } from '../../server'

/**
 * Position id that both starting templates belong to.
 */
const keeper = 4

const templates = new Records<TaskTemplate & { id: number }>(() => [
  { positionId: keeper, title: '清点进货仓', descr: '核对当天收到、还没有上架的物料' },
  { positionId: keeper, title: '检查消防通道', descr: '货架之间和出口不得堆放货物' },
])

answer(api.positionSimpleList, () => posts.inOrder(), toAll)

// Offers only posts that have at least one template; the simple list above gives them all.
answer(
  api.taskPositionTemplatePositionList,
  () => posts.inOrder(({ id }) => !!templates.find(({ positionId }) => positionId === id)),
  'taskList',
)

// The id serves the records only and is dropped here, so an entry reads just as it was sent in.
answer(
  api.taskPositionTemplateList,
  ({ positionId, ...paging }) =>
    templates.page(paging, (each) => isAmong(positionId, each.positionId)).map(({ id: _id, ...template }) => template),
  'taskList',
)

/** Each post has a task once. */
answer(
  api.taskPositionTemplateAdd,
  ({ jsonStr }) => {
    const sent: TaskTemplate[] = JSON.parse(jsonStr)
    // Only these three fields are taken over; anything else in an entry is ignored.
    for (const { positionId, title, descr } of sent) {
      if (!positionId) throw new Refusal('请选择职位')
      // Reads the id back from the post, so that the strict comparison below works with the stored
      // form even if the client sent text. As each new template is added before the next entry is
      // looked at, a repetition within one request is caught as well.
      const post = posts.get(positionId).id
      if (!templates.find((each) => each.positionId === post && each.title === title && each.descr === descr))
        templates.add({ positionId: post, title, descr })
    }
  },
  'taskPositionTemplateAdd',
)
