/*
 * Takes feedback through its whole life: written by a worker, accepted, answered by both readers,
 * ended and rated. Each stage signs in as the person whose turn it is and needs the status left by
 * the stage before. Some answers of the server are lost on purpose, and the page must still report
 * success. The other two tests write feedback straight into the backend and check outdated pages
 * and people who are not its readers.
 */
import { expect, test } from 'vitest'
import { feedbackaccept, feedbackfinish } from '@/api/office/problemApi'
import { feedbacks, write } from '../../../../backend/office/feedback'
import { memberIds } from '../../../../backend/people/accounts'
import { acting } from '../../../../backend/people/acting'
import { cardOf, choose, fill, front, loseAnswer, openApp, press, reply, says, shows, tab } from '../../../../tests/app'

const { worker, office, keeper } = memberIds
const path = 'pages/problemManagement/feedbackList/feedbackList'

/**
 * Ticks several names in one picker. Each search replaces the one before, so names ticked earlier
 * must survive being filtered out of view.
 */
async function tick(field: string, ...names: string[]) {
  await front.getByRole('combobox', { name: field }).click()
  for (const name of names) {
    await front.getByPlaceholder(/搜索/).fill(name)
    await front.getByRole('checkbox', { name }).click()
  }
  await press(/确定|确认/)
}

/**
 * Found by its content and read again at each call, so a poll sees the current status.
 */
const newest = (content: string) => feedbacks.find((each) => each.content === content)!

test('a sewer writes to two colleagues; each answers, and she says whether that has helped', async () => {
  const content = '平车的灯太暗，晚班看不清线迹'
  await openApp(path, {}, 'worker')
  await press('新增')
  await press('确认')
  for (const fault of ['请选择问题分类', '请输入反馈内容', '请选择反馈对象']) await says(fault)
  await tick('反馈分类', '设备工具')
  await fill('反馈内容', content)
  await tick('反馈对象', '何静', '黄丽')
  const asked = loseAnswer('feedbackAdd')
  await press('确认')
  await shows(path)
  // The feedback is sent once, although the answer to it was lost.
  expect(asked.times).toBe(1)
  expect(newest(content)).toMatchObject({ writer: worker, readers: [office, keeper] })

  // The order counts: office accepts first, which brings the status to 3, and the keeper then
  // finds it among those to be handled.
  for (const [who, answer] of [
    ['office', '本周换成 LED 灯'],
    ['keeper', '灯管已领出'],
  ] as const) {
    await openApp(path, {}, who)
    if (who === 'office') {
      await tab('待受理')
      await cardOf(content).getByRole('checkbox').click()
      await choose('受理')
      await reply(/待处理/)
      await expect.poll(() => newest(content).status).toBe(3)
    }
    await tab('待我处理的')
    await cardOf(content).getByRole('button', { name: '处理' }).click()
    await front.getByPlaceholder('请输入处理结果').fill(answer)
    loseAnswer('feedbackdeal')
    await press('确认')
    await says('处理成功')
    await tab('我已处理的')
    await expect.element(cardOf(content)).toHaveTextContent(answer)
  }

  // The keeper is still signed in from the last round, so it is one of the readers who ends the
  // feedback.
  await tab('反馈列表')
  await choose('已完成')
  await says('请选择数据')
  await cardOf(content).getByRole('checkbox').click()
  // It was accepted long ago, so accepting it again is refused, while ending it goes through and
  // gives status 5.
  await choose('受理')
  await says('请选择待受理状态的数据')
  await choose('已完成')
  await expect.poll(() => newest(content).status).toBe(5)

  await openApp(path, {}, 'worker')
  await cardOf(content).getByRole('button', { name: '评价' }).click()
  // Counted from 0, so this is the eighth choice, stored below as a rate of 8.
  await front.getByRole('radio').nth(7).click()
  await fill('评价内容', '亮多了')
  loseAnswer('feedbackevaluate')
  await press('确认')
  await says('已评价')
  await expect.element(cardOf(content)).toHaveTextContent('亮多了')
  expect(newest(content).satisfyRate).toBe(8)
})

test('what a colleague has accepted meanwhile is not refused', async () => {
  const feedback = write({ classId: '2', content: '早餐太早收', img: '', userIds: `${office}` }, acting(keeper))
  await openApp(path, {}, 'office')
  await tab('待受理')
  await cardOf(feedback.content).getByRole('checkbox').click()
  // Accepted by someone else after the list was loaded. The late refusal must leave status 3 as it
  // is and take the card off the waiting list.
  feedback.status = 3
  await choose('不予受理')
  await reply(/不予受理/)
  await says(/状态已变化/)
  await expect.element(cardOf(feedback.content)).not.toBeInTheDocument()
  expect(feedback.status).toBe(3)
})

test('what was written to others is read, and nobody else accepts, answers or ends it', async () => {
  const feedback = write({ classId: '2', content: '汤太咸', img: '', userIds: `${office}` }, acting(keeper))
  const { id: ids } = feedback
  await openApp(path, {}, 'worker')
  // The worker neither wrote this nor is among its readers, so both calls are turned down whatever
  // the page would offer her.
  for (const refused of [feedbackaccept({ isAccept: 0, ids: `${ids}` }), feedbackfinish({ status: 1, ids: `${ids}` })])
    await expect(refused).rejects.toBe('只能处理反馈给自己的内容')
  // With this status a reader would be offered 处理, so its absence below is due to who is looking.
  feedback.status = 3
  await press('筛选')
  await front.getByRole('checkbox', { name: '所有反馈' }).click()
  await press('查询')
  await expect.element(cardOf('汤太咸')).toBeVisible()
  expect(cardOf('汤太咸').getByRole('button', { name: '处理' }).query()).toBeNull()
  expect(feedback).toMatchObject({ status: 3, answers: [] })
})
