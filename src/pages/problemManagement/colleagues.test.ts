/*
 * Checks what happens when several people work on the same problem, mostly the inspector's one
 * about threads. A page is opened as one person, then the backend records are changed directly as
 * if by another, and the page is used on from its outdated state. Most tests look up the records
 * again through `threads`, and the last one calls the API itself to see that rights are not just a
 * matter of hidden buttons.
 */
import { expect, test } from 'vitest'
import { commentWithdraw, problemDelete, problemUpdateStatus, updateProblem } from '@/api/office/problemApi'
import { blankNotice, newProblem, problemFields } from '@/domain/office/problems/problemForm'
import { comments, say } from '../../../backend/office/problemComments'
import { followUps, setFollowers } from '../../../backend/office/problemFollowing'
import { origins, problems } from '../../../backend/office/problems'
import { regulations } from '../../../backend/office/problemSteps'
import { memberIds, nameOf } from '../../../backend/people/accounts'
import { acting } from '../../../backend/people/acting'
import { cardOf, choose, fill, front, loseAnswer, openApp, pick, pickNode, press, says, tab } from '../../../tests/app'

const [register, entry, talk] = ['index', 'addProblem', 'comment'].map((name) => `pages/problemManagement/${name}`)
const { office, keeper, inspector, merchandiser } = memberIds
const noRight = '您没有此操作的权限'

/** Of the inspector: threads on shirts, followed by himself and the merchandiser. */
const threads = () => problems.find(({ descr }) => descr.includes('线头'))!

test('a comment can be taken back by its author, and only for three minutes', async () => {
  const { id } = threads()
  // The markup has to work as markup, with 急件 in a `b` element, but its handler must not run: it
  // would set the title to 'run'.
  const other = say(id, '<b>急件</b><img src="x" onerror="document.title = \'run\'">', acting(merchandiser))
  await openApp(talk, { id }, 'inspector')
  await expect.element(cardOf('急件')).toBeVisible()
  expect(cardOf('急件').element().querySelector('b')!.textContent).toBe('急件')
  expect(document.title).not.toBe('run')
  await choose('发表评论')
  await press('确认')
  await says('请填写内容')
  await fill('评论内容', '先放行 20 件')
  await press('确认')
  await expect.element(cardOf('先放行')).toBeVisible()
  // The comment is recent, so the button is missing because someone else wrote it.
  await expect.element(cardOf('急件').getByRole('button', { name: '撤回' })).not.toBeInTheDocument()
  await cardOf('先放行').getByRole('button', { name: '撤回' }).click()
  await says(/^已于.*撤回评论$/)

  const late = say(id, '晚了', acting(inspector))
  // Replaces just the leading digits, the year, so the time keeps its format but lies far beyond
  // three minutes ago.
  late.createTime = late.createTime.replace(/^\d+/, '2020')
  // Each breaks one half of the rule: `other` is new but by a colleague, `late` is the inspector's
  // own but too old.
  for (const commentId of [other.id, late.id])
    await expect(commentWithdraw({ commentId, status: 2 })).rejects.toMatch('只能撤回')
  expect(comments.get(late.id).status).toBe(1)
})

test('whoever either of two colleagues adds goes on following; what he has written is not deleted unasked', async () => {
  const { id } = threads()
  const following = () => followUps.inOrder(({ problemId }) => problemId === id)
  const people = () => following().map(({ userId }) => userId)
  // Something written by the merchandiser is what makes his removal a question further down.
  following().find(({ userId }) => userId === merchandiser)!.result = '已联系工厂'
  await openApp(entry, { id }, 'inspector')
  await pickNode('负责跟进人员', nameOf(office))
  // Happens while the form is open, so the form knows nothing of the keeper. Saving must join both
  // changes: office from the form, keeper from the colleague.
  setFollowers(id, `${inspector},${merchandiser},${keeper}`, acting(merchandiser))
  await choose('修改问题')
  await says('修改问题成功')
  // Sorted as numbers, since a plain `sort` compares ids as text.
  expect(people().sort((one, other) => one - other)).toEqual([office, keeper, inspector, merchandiser])

  await openApp(entry, { id }, 'inspector')
  // He already follows, so picking him again takes him off.
  await pickNode('负责跟进人员', nameOf(merchandiser))
  await choose('修改问题')
  await says('已联系工厂')
  // Changed while the question is on screen. Agreeing to delete the old text must not delete the
  // new one, so the page asks again, and 取消 keeps him.
  following().find(({ userId }) => userId === merchandiser)!.result = '已全部返工'
  await press('删除')
  await says('已全部返工')
  await press('取消')
  expect(people()).toContain(merchandiser)
})

test('problems that are handled together are so once on a bad network', async () => {
  const { id } = threads()
  await openApp(register, {}, 'merchandiser')
  await tab('我跟进的')
  await cardOf('线头').getByRole('checkbox').click()
  await choose('批量处理')
  await fill('处理结果', '全检后放行')
  await pickNode('部门', '质检部')
  loseAnswer('problemBatchHandle')
  await press('确认')
  await says('批量处理成功')
  // The answer to the first request was lost, yet the handling must be recorded a single time.
  expect(origins.all(({ problemId, handle }) => problemId === id && handle === '全检后放行')).toHaveLength(1)
})

test('what a colleague has finished meanwhile is not opened again by a late tap', async () => {
  const problem = threads()
  await openApp(register, {}, 'merchandiser')
  await tab('我跟进的')
  const handle = cardOf('线头').getByRole('button', { name: '已处理', exact: true })
  // The button has to be there before the status changes below; otherwise the list might already
  // load without the problem.
  await expect.element(handle).toBeVisible()
  problem.status = 2
  await handle.click()
  await says('该问题的状态已变化，请核对')
  expect(problem.status).toBe(2)
  await expect.element(cardOf('线头')).not.toBeInTheDocument()
  // `problem` is the stored record itself, and the next test opens the same one.
  problem.status = 0
})

test('a step and a rule that are missing are added on the way, and nothing typed is lost', async () => {
  const problem = threads()
  await openApp(entry, { id: problem.id }, 'inspector')
  // Typed before the detours to a new step and a new rule, and expected to be still there when the
  // form is saved.
  await fill('问题描述', '线头，袖口和下摆都有')
  await front.getByRole('button', { name: '新增工序' }).click()
  await front.getByPlaceholder('请输入工序名称').fill('复查')
  await front.getByRole('radio', { name: '固定' }).click()
  await choose('新增工序')
  await pickNode('工序名称', '复查')
  await front.getByRole('button', { name: '新增规章制度' }).click()
  await front.getByRole('textbox', { name: '工序要求准则' }).fill('逐件复查')
  await choose('新增规章制度')
  await says('请选择制度状态')
  await front.getByRole('radio', { name: '实施中' }).click()
  await choose('新增规章制度')
  await pick('本操作违反的要求准则/规章制度', '逐件复查')
  // The form was loaded before this and its loss field is never touched, so saving must leave the
  // 50 alone.
  problem.loss = '50' // a colleague knows by now what it costs
  await choose('修改问题')
  await expect.poll(() => problem.descr).toBe('线头，袖口和下摆都有')
  expect(problem.loss).toBe('50')
  expect(regulations.find(({ requirement }) => requirement.includes('逐件复查'))).toMatchObject({ status: 2 })
  await openApp(register, {}, 'inspector')
  await expect.element(cardOf('下摆都有')).toHaveTextContent('复查')
})

test('the server asks for the rights that the buttons need', async () => {
  const { id } = problems.find(({ createUser }) => createUser !== inspector)!
  await openApp(register, {}, 'inspector')
  // The form is filled in, so that the refusal concerns the person and not a blank description.
  const sent = problemFields({ ...newProblem(7), ...blankNotice, descr: '改', classId: 5 })
  problems.get(id).status = 0
  await expect(updateProblem({ ...sent, id })).rejects.toBe(noRight)
  await expect(problemUpdateStatus({ id, status: 1 })).rejects.toBe(noRight)
  await expect(problemDelete({ id })).rejects.toBe(noRight)
  // Here the page itself turns the worker away, before any request of hers to change something.
  await openApp('pages/problemManagement/fllow', {}, 'worker')
  await says('暂无权限,请联系管理员')
})
