/*
 * Plays the road of a sample run through the real pages and compares the screen with the backend's
 * records, which the tests read and also change directly. Helpers open the tab of a step in the
 * role that works there and press the buttons on the card of a colour; the long test chains them
 * in the order the steps demand. The shorter tests let an answer get lost or a colleague act
 * first, and check that a run moves, scores or starts once. The last one hands in and deletes
 * drafts.
 */
import { expect, test } from 'vitest'
import { sampleCode } from '@/domain/codes/linkCodes'
import { runNodes } from '@/domain/samples/runs/run'
import { garmentOf, runs, scores } from '../../../backend/samples/runs/runs'
import { styles } from '../../../backend/styles/styles'
import {
  cardOf,
  choose,
  front,
  loseAnswer,
  openApp,
  type people,
  press,
  reply,
  says,
  scanNext,
  tab,
} from '../../../tests/app'

const progress = 'pages/categoryManagement/categoryProgressList'
/**
 * The runs started here share this size, so the helpers can name a run by its colour alone.
 */
const size = 'L'

const runIn = (color: string) => runs.find((run) => run.color === color && run.size === size)!
/**
 * Looks the run up at each call, so it tells the node after the latest step and not the one at the
 * start.
 */
const nodeOf = (color: string) => runIn(color).progressNode
/**
 * Colour and size must stand one after the other on the card, so a run of the same colour in
 * another size is not taken for this one.
 */
const card = (color: string) => cardOf(new RegExp(`起版颜色\\s*${color}\\s*起版尺寸\\s*${size}`))

async function openTab(name: string, as: keyof typeof people) {
  await openApp(progress, {}, as)
  const tabs = front.getByRole('tab', { name })
  // The page may show cards without tabs, so the wait ends with either. query() does not wait:
  // without this line a page still loading would look like one without tabs, and the click would
  // be skipped.
  await expect.poll(() => tabs.query() ?? document.querySelector('.card')).toBeTruthy()
  if (tabs.query()) await tabs.click()
}

/** Presses a button of a run's card. */
async function does(color: string, action: string) {
  await card(color).getByRole('button', { name: action, exact: true }).click()
}

async function submit(color: string, as: keyof typeof people, name: string) {
  await openTab(name, as)
  // Two presses are needed: this one on the card, the next on what it opens.
  await does(color, '提交')
  await press('提交')
  await says(/已提交/)
}

async function give(color: string, name: string, person: string) {
  await openTab(name, 'patternMaker')
  await card(color).getByRole('checkbox').click()
  // For the pattern step the run must be signed for first. The attempt before that is made on
  // purpose, to see it refused.
  if (name === '起版分配纸样') {
    await choose('分配')
    await says('请先签收版单')
    await choose('签收')
    await reply('是否确认签收?')
    await says(/签收成功/)
    // Signing for the run has cleared the tick. It is set again, as the assignment works on ticked
    // cards.
    await card(color).getByRole('checkbox').click()
  }
  await choose('分配')
  await front.getByRole('checkbox', { name: person }).click()
  await press('确定')
  await says(/分配成功/)
}

async function start(color: string, node = '设计') {
  await choose('起版')
  await front.getByRole('combobox', { name: '起版款式' }).click()
  await front.getByPlaceholder('输入款式编号查询').fill('2063')
  await front.getByRole('option', { name: 'JY2063-C' }).click()
  // Colour, size and starting node are pressed as plain choices. The node defaults to 设计; a later
  // test starts at 纸样.
  for (const choice of [color, size, node]) await press(choice)
  await press('确定')
}

async function sendBack(problem: string) {
  await front.getByRole('combobox', { name: '打回问题' }).click()
  // Anchored, so that a longer text containing these words does not match too.
  await front.getByText(/^车版师减项$/).click()
  await front.getByRole('checkbox', { name: problem }).click()
  // 确定 takes over the chosen problem and closes the choice; 确认 sends the run back.
  await press('确定')
  await press('确认')
}

test('two colours go from the designer to the reviews, one of them twice, and become garments of the sample room', async () => {
  await openApp('pages/pattern/madeVersion/index', {}, 'designer')
  for (const color of ['雾霾蓝', '燕麦色']) {
    await start(color)
    await says(/起版成功/)
  }
  // Each colour is taken from the designer to the end of the pattern step, so both wait for the
  // sewer's assignment when one is sent back.
  for (const color of ['雾霾蓝', '燕麦色']) {
    await submit(color, 'designer', '设计师')
    await give(color, '起版分配纸样', '梁志强')
    await submit(color, 'patternMaker', '纸样师')
  }

  await openTab('起版分配车版', 'administrator')
  await does('燕麦色', '打回')
  // Sent without a problem on purpose: the page has to ask for one, and the run must stay where it
  // is.
  await press('确认')
  await says('请选择打回问题')
  await front.getByRole('combobox', { name: '打回问题' }).click()
  await front.getByText('纸样师减项').click()
  await front.getByRole('checkbox', { name: '纸样尺寸不准' }).click()
  await press('确定')
  await press('确认')
  await says(/打回成功/)
  // The return from the sewer's assignment leads to the pattern step itself, not to its
  // assignment. That is why the pattern maker can submit below without being assigned again.
  expect(nodeOf('燕麦色')).toBe(runNodes.pattern)
  // One entry of -5 for this run: the refused attempt without a problem has left no score.
  expect(scores.all(({ runId }) => runId === runIn('燕麦色').id).map(({ score }) => score)).toEqual([-5])
  await submit('燕麦色', 'patternMaker', '纸样师')

  for (const color of ['雾霾蓝', '燕麦色']) {
    await give(color, '起版分配车版', '李秀英')
    await submit(color, 'worker', '车版师')
    await openTab('起版初审', 'administrator')
    await does(color, '提交')
    await reply('确定提交到终审?')
    await says(/已终审/)
    // Passing the first review moves the run to the next tab of the same page, so the
    // administrator switches tabs without opening the app again.
    await tab('起版终审')
    await does(color, '审核')
    await reply('确定通过审核?')
    await says(/已通过审核/)
  }

  // Looked up after the final review, since the garment comes into being with it.
  const garment = garmentOf(runIn('燕麦色'))!
  await openApp('pages/categoryManagement/sampleInformation')
  await scanNext(sampleCode(garment.id))
  await expect.element(cardOf('燕麦色')).toHaveTextContent(/JY2063-C.*起版/)

  await openApp('pages/pattern/workStatistics/index', {}, 'patternMaker')
  // The base of 10, plus 0, minus the 5 for the returned pattern gives 5. The run passed the
  // pattern step twice but earns the base once.
  await expect.element(cardOf('JY2063-C 燕麦色 L')).toHaveTextContent(/5分.*基础分=10 加分=0 减分=-5/)
})

test('after a lost answer a run has moved once, and is not returned a second time', async () => {
  await openTab('起版终审', 'administrator')
  // Chosen before the click and kept as the live record, so the node can be read from it after the
  // return.
  const run = runs.find(({ progressNode, status }) => progressNode === runNodes.finalReview && !status)!
  loseAnswer('categoryProgressNodeReturn')
  await cardOf('JY2063-C').getByRole('button', { name: '打回', exact: true }).click()
  await sendBack('车线不直')
  await says(/打回成功/)
  await expect.element(cardOf('JY2063-C')).not.toBeInTheDocument()
  // The heading of the dialog must be gone too, or the user could send the same return again.
  await expect.element(front.getByText('起版打回')).not.toBeInTheDocument()
  expect(run.progressNode).toBe(runNodes.firstReview)
  // Counted after the return, so it includes the run that came back. The tab's name must carry
  // exactly this number.
  const waiting = runs.all(({ progressNode }) => progressNode === runNodes.firstReview).length
  await expect.element(front.getByRole('tab', { name: `起版初审 ${waiting}`, exact: true })).toBeVisible()
  // A repeated request would have left a second score.
  expect(scores.all(({ runId }) => runId === run.id)).toHaveLength(1)
})

test('what a colleague has passed meanwhile is not returned from the first review', async () => {
  await openTab('起版初审', 'administrator')
  const run = runs.find(({ progressNode }) => progressNode === runNodes.firstReview)!
  const num = styles.get(run.categoryId).categoryNum
  const points = scores.all().length
  await cardOf(num).getByRole('button', { name: '打回', exact: true }).click()
  // Changed behind the open dialog: the page still believes that the run waits for its first
  // review.
  run.progressNode = runNodes.finalReview
  await sendBack('车线不直')
  await says('该版已被其他人处理')
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  expect(run.progressNode).toBe(runNodes.finalReview)
  // The refused return must cost nobody points, so the number of scores is as before.
  expect(scores.all()).toHaveLength(points)
})

test('after a lost answer a run is started once, at whatever node', async () => {
  await openApp('pages/pattern/madeVersion/index', {}, 'designer')
  const count = runs.all().length
  loseAnswer('categoryProgressAdd')
  await start('燕麦色', '纸样')
  await says(/起版成功/)
  // Counted against the number before: a request sent twice would make it count + 2.
  expect(runs.all()).toHaveLength(count + 1)
})

test('who has not handed in his draft finds it, and does', async () => {
  const draft = styles.find(({ categoryNum }) => categoryNum === 'JY2066-D')!
  await openApp('pages/categoryManagement/categoryMyselfDraft', {}, 'designer')
  await cardOf('JY2066-D').getByRole('button', { name: '提交初稿' }).click()
  await reply('是否提交初稿?')
  await expect.element(cardOf('JY2066-D')).toHaveTextContent('已提交')
  // Read from the record itself, which shows that the backend, and not just the card, has changed.
  expect(draft.isDraft).toBe(1)

  await openApp('pages/categoryManagement/purchasedCategoryMyselfDraftList', {}, 'purchaser')
  await cardOf('MS3011-A').getByRole('button', { name: '删除' }).click()
  await reply('删除冰丝防晒衬衫?', '删除')
  // The deleted draft stays in the list and tells its state, unlike a returned run, whose card
  // disappears.
  await expect.element(cardOf('MS3011-A')).toHaveTextContent('已删除')
})
