/*
 * Plays the task pages in the browser as different people and checks the outcome on the screen as
 * well as in the backend's own tables. A test usually puts a task into the backend with `ask`,
 * opens the app as one of the receivers or as the office, and works through the page as that
 * person would. Opening the app again with another name changes who is acting, so one test can
 * show the same task from several sides. The record that `ask` returns is the live one: changing
 * it stands for a colleague's edit or for time that has passed.
 */
import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { groupUpdate, taskProgressAdd, taskProgressDelete, taskUpdate, wholeList } from '@/api/office/taskApi'
import { cycle, taskType } from '@/domain/office/taskTiming'
import { groups } from '../../../backend/office/groups'
import { report } from '../../../backend/office/tasks/progress'
import { give, reports, tasks } from '../../../backend/office/tasks/tasks'
import { memberIds } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { day } from '../../../backend/time'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  pickNode,
  press,
  refuse,
  reply,
  says,
} from '../../../tests/app'

const { office, keeper, inspector, merchandiser } = memberIds
/**
 * Receivers work on the first page; the second shows everybody's tasks and turns away whoever
 * lacks the right.
 */
const [own, all] = ['pages/taskManagement/taskList2', 'pages/taskManagement/taskWholeList']

/**
 * `exeUser` holds the receivers as one comma-separated text, so two people share a single task
 * here. `more` is spread last and can override the defaults.
 */
const ask = (title: string, people: number[], more = {}) =>
  give({ title, descr: '说明', exeUser: people.join(), ...more }, acting(office))

/**
 * `exact` is needed because 完成 is also part of 取消完成, and a loose match would find both buttons.
 */
const offers = (title: string, action: string) => cardOf(title).getByRole('button', { name: action, exact: true })

test('a task that several people share is through when each of them is', async () => {
  const title = '每天关灯断电'
  // The period reaches from three days ago to thirty days ahead, so that yesterday and today both
  // lie within it.
  const daily = { taskType: taskType.repeated, startDate: day(-3), endDate: day(30), repeatType: cycle.daily }
  const task = ask(title, [keeper, inspector], daily)
  await openApp(own, {}, 'keeper')
  await offers(title, '完成').click()
  await says('任务完成')
  await expect.element(cardOf(title)).toHaveTextContent('已完成')

  // The keeper's own card says finished, yet the office still sees the task open, because the
  // inspector has not finished his part.
  await openApp(all, {}, 'office')
  await expect.element(cardOf(title)).toHaveTextContent('未完成')
  await openApp(own, {}, 'inspector')
  await offers(title, '完成').click()
  await says('任务完成')
  await openApp(all, {}, 'office')
  await expect.element(cardOf(title)).toHaveTextContent('已完成')

  // Moves everybody's finish to yesterday evening instead of changing the clock. A daily task is
  // finished for one day only, so the button has to be offered again.
  task.finishes.forEach((each) => (each.time = `${day(-1)} 18:00:00`))
  await openApp(own, {}, 'keeper')
  await expect.element(offers(title, '完成')).toBeVisible() // it is another day
})

test('a report with a picture arrives once on a bad network', async () => {
  const { id } = ask('拍下破损的货架', [merchandiser])
  await openApp(own, {}, 'merchandiser')
  await offers('拍下破损的货架', '汇报进度').click()
  await press('保存')
  await says('请填写汇报项')
  await fill('汇报项', '三号货架')
  await fill('汇报详情', '横梁弯了')
  // The first upload fails. The retry button then has to send the file that was already picked, as
  // the test does not choose it a second time.
  refuse('file/upload', '网络繁忙')
  await userEvent.upload(front.getByLabelText('选择文件'), new File(['x'], '货架.png', { type: 'image/png' }))
  await press('点击重试')
  // The answer to the saving gets lost, but the user must still be told of success, with the
  // request made only once.
  const asked = loseAnswer('taskProgress/add')
  await press('保存')
  await says('汇报成功')
  expect(asked.times).toBe(1)
  const told = reports.all(({ taskId }) => taskId === id)
  // Matching against an array also compares its length, so a second copy of the report would fail
  // here.
  expect(told).toMatchObject([{ title: '三号货架', atach: expect.stringContaining('货架.png') }])

  await openApp(all, {}, 'office')
  await cardOf('拍下破损的货架').click()
  await says('横梁弯了')
})

test('a report that was begun is there again after the app was closed', async () => {
  ask('量仓库门宽', [merchandiser])
  // Both rounds open the app and the form, but only the first one types. Nothing is saved, so the
  // text found at the end can only come from a draft that outlived the page.
  for (const step of ['begun', 'reopened']) {
    await openApp(own, {}, 'merchandiser')
    await offers('量仓库门宽', '汇报进度').click()
    if (step === 'begun') await fill('汇报详情', '2.4 米')
  }
  await expect.element(front.getByLabelText('汇报详情')).toHaveValue('2.4 米')
})

test('of a shared task everybody changes his own reports only, and all read whose they are', async () => {
  const { id } = ask('每周查灭火器', [keeper, inspector], { taskType: taskType.repeated, repeatType: cycle.daily })
  // The keeper's report goes straight into the backend, so it is already there when the inspector
  // opens the form.
  const theirs = report({ taskId: id, title: '仓库', content: '三只已过期', atach: '' }, acting(keeper))
  await openApp(own, {}, 'inspector')
  await offers('每周查灭火器', '汇报进度').click()
  await says('三只已过期')
  await fill('汇报项', '质检室')
  await fill('汇报详情', '正常')
  await press('保存')
  await says('汇报成功')
  // The order counts: the newest report comes first, so the inspector's stands before the
  // keeper's.
  expect(reports.all(({ taskId }) => taskId === id)).toMatchObject([
    { title: '质检室', userId: inspector },
    { title: '仓库', content: '三只已过期', userId: keeper },
  ])
  // Called past the page, as the inspector who is signed in, to show that the backend itself
  // guards the reports of others.
  await expect(taskProgressDelete({ id: theirs.id })).rejects.toBe('只能修改自己的汇报')

  await openApp(all, {}, 'office')
  await cardOf('每周查灭火器').click()
  await expect.element(cardOf('三只已过期')).toHaveTextContent('黄丽')
})

test('what somebody has to do is copied once on a bad network', async () => {
  ask('贴货架标签', [keeper])
  await openApp(all, {}, 'office')
  await choose('复制任务')
  await pickNode('被复制人', '黄丽')
  await pickNode('复制给', '郑伟')
  await front.getByRole('radio', { name: '全部任务' }).click()
  loseAnswer('copyTask')
  await press('确认')
  await says('复制成功')
  // The original and one copy make 2; a copy request carried out twice would make 3.
  expect(tasks.all(({ title }) => title === '贴货架标签')).toHaveLength(2)
})

test('a group gets a task: everybody in it, and below it, has his own', async () => {
  await openApp(all, {}, 'office')
  await choose('任务')
  await press('选择岗位任务')
  await front.getByRole('option', { name: /清点进货仓/ }).click()
  await press('确定')
  await front.getByRole('radio', { name: '单日' }).click()
  await front.getByRole('combobox', { name: '日期' }).click()
  // A calendar that also shows the last days of the month before has two cells named 28; the last
  // one is the later date.
  await front.getByRole('gridcell', { name: '28', exact: true }).last().click()
  await press(/确定|确认/)
  await front.getByRole('radio', { name: '全天' }).click()
  await front.getByRole('radio', { name: '过期可以完成' }).click()
  await press('确认')
  await says('请选择执行组/人')
  await front.getByRole('radio', { name: '执行组' }).click()
  await front.getByRole('combobox', { name: '执行组' }).click()
  await front.getByRole('checkbox', { name: '仓库组' }).click()
  await press(/确定|确认/)
  await press('确认')
  await says('添加成功')
  const given = tasks.all(({ title }) => title === '清点进货仓')
  // Each member gets a task of his own with a single id in `exeUser`. Sorting both sides' ids as
  // text makes the order of creation irrelevant.
  expect(given.map(({ exeUser }) => exeUser).sort()).toEqual([`${inspector}`, `${keeper}`])
})

test('two people change one task: each one’s part stays', async () => {
  const task = ask('整理样衣间', [keeper])
  await openApp(all, {}, 'office')
  await offers('整理样衣间', '编辑').click()
  // A colleague changes the description while the form is open and still holds the old one. Saving
  // the new title must not write that old text back.
  task.descr = '只整理夏款'
  await fill('标题', '整理样衣间和仓库')
  await press('确认')
  await says('更新成功')
  expect(task).toMatchObject({ title: '整理样衣间和仓库', descr: '只整理夏款', exeUser: `${keeper}` })
})

test('members come and go; a group with others below it stays', async () => {
  const group = groups.find(({ name }) => name === '仓库组')!
  await openApp(all, {}, 'office')
  await choose('任务组')
  await front.getByRole('button', { name: '删除郑伟' }).click()
  await reply('确定删除该成员?', '删除')
  await says('已删除')
  // A plain record does not wait like `expect.element`, so it is polled until the change has
  // arrived.
  await expect.poll(() => group.groupUsers).toBe(`${keeper}`)
  await cardOf('仓库组').getByRole('button', { name: '更多' }).click()
  await front.getByRole('menuitem', { name: '删除' }).click()
  await reply('确定删除该分组?', '删除')
  await says('请先删除下级分组')
})

test('what others have to do is neither seen, changed nor reported on', async () => {
  const { id } = ask('盘点样衣', [keeper])
  await openApp(own, {}, 'worker')
  // Within this test the name hides the imported `report` helper.
  const report = { taskId: id, title: 'x', content: 'x', atach: '' }
  await expect(taskProgressAdd({ addStr: JSON.stringify([report]) })).rejects.toBe('您不是该任务的执行人')
  // All three requests start while the array is built; the loop only awaits their refusals one
  // after another.
  for (const refused of [wholeList({ currentPage: 1, pageSize: 10 }), taskUpdate({ id }), groupUpdate({ id: 2 })])
    await expect(refused).rejects.toBe('您没有此操作的权限')
  await openApp(all, {}, 'worker')
  await says('暂无权限,请联系管理员')
})
