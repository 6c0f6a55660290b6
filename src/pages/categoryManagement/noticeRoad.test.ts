/*
 * These tests drive the pages in a browser and then look into the sample backend's stores, so that
 * both what the user sees and what was kept are checked. Helpers from the shared test app open a
 * page in a role, press, fill and scan, and can make one named call lose its answer or be refused.
 * Several tests change the stores directly, either to play a colleague or to set up a case. Within
 * a test the order counts: faults are provoked first, and a page has to show its data before the
 * store is changed behind it.
 */
import { expect, test } from 'vitest'
import { newTerms } from '../../../backend/samples/shoots/newTerms'
import { shots } from '../../../backend/samples/shoots/shots'
import { orderNotices } from '../../../backend/styles/orderNotices'
import { skus, styles } from '../../../backend/styles/styles'
import {
  cardOf,
  choose,
  fill,
  front,
  loseAnswer,
  openApp,
  press,
  refuse,
  reply,
  says,
  scanNext,
  shows,
  tab,
} from '../../../tests/app'

const pool = 'pages/categoryManagement/categoryListOrderCategory'
const single = 'pages/categoryManagement/noticeOrder'

const numbered = (num: string) => styles.find(({ categoryNum }) => categoryNum === num)!
/**
 * Notices are matched by the id of the style, so those of another style with the same number would
 * not count.
 */
const noticesOf = (num: string) => orderNotices.all(({ categoryId }) => categoryId === numbered(num).id)

const tick = (num: string) => cardOf(num).getByRole('checkbox').click()

/**
 * The search text narrows the list before the person is ticked, and nothing is chosen until 确定 is
 * pressed.
 */
async function pickPerson(field: string, name: string) {
  await front.getByRole('combobox', { name: field, exact: true }).click()
  await front.getByPlaceholder('按输入搜索').fill(name)
  await front.getByRole('checkbox', { name }).click()
  await press('确定')
}

/**
 * Each colour repeats the same labels, such as 可做件数, so a field is sought within the group of its
 * colour.
 */
const colour = (name: string) => front.getByRole('group', { name, exact: true })

test('a reviewed style is told of, ordered by whoever hears of it, and done', async () => {
  await openApp('pages/categoryManagement/categoryList')
  await cardOf('JY2065-Q').getByRole('button', { name: '终审' }).click()
  await press('我已知晓，继续操作')
  await press('终审')
  await expect.element(cardOf('JY2065-Q')).toHaveTextContent('已终审')

  await openApp(pool)
  // Nothing is ticked yet, so the action must stop with a message and not open the next page.
  await choose('通知下单')
  await says('请选择数据')
  await tick('JY2065-Q')
  await choose('通知下单')
  await press('我已知晓，继续操作')
  await shows('pages/categoryManagement/message')
  // The 50 pieces are spread over the sizes as 2:2:1, which gives 20, 20 and 10.
  await colour('深蓝').getByLabelText('可做件数').fill('50')
  for (const [size, pieces] of Object.entries({ S: 20, M: 20, L: 10 }))
    await expect.element(colour('深蓝').getByLabelText(`${size}下单数量`)).toHaveValue(String(pieces))
  // A size can be changed by hand after the spreading: 20 + 20 + 15 makes the total 55.
  await colour('深蓝').getByLabelText('L下单数量').fill('15')
  await expect.element(colour('深蓝')).toHaveTextContent('共 55 件')
  // The angle brackets are there on purpose: the note must come back as text in the to-do further
  // down, not be taken for markup.
  await fill('说明', '先做<M>码')
  await choose('确认')
  await says('请选择处理人')
  await pickPerson('处理人', '林晓梅')
  await choose('确认')
  await says('通知成功')

  await shows(pool)
  await expect.element(cardOf('JY2065-Q')).not.toBeInTheDocument()
  await tab('已通知下单')
  await expect.element(cardOf('JY2065-Q')).toHaveTextContent(/通知数量55.*处理人林晓梅/)
  // The lines of a notice name their skus by id, so the size is looked up to show that each
  // quantity went to the right one.
  expect(noticesOf('JY2065-Q')[0].lines.map(({ skuId, quantity }) => [skus.get(skuId).size, quantity])).toEqual([
    ['S', 20],
    ['M', 20],
    ['L', 15],
  ])

  // From here on the app is used as the merchandiser, who must find the to-do and get rid of it by
  // handling it.
  await openApp('pages/works/index', {}, 'merchandiser')
  const toDo = cardOf('下单款号：JY2065-Q')
  // The `s` flag lets the dot match line breaks between the sizes and the note.
  await expect.element(toDo).toHaveTextContent(/S【20件】、M【20件】、L【15件】.*先做<M>码/s)
  await toDo.getByRole('button', { name: '处理' }).click()
  await expect.element(toDo).not.toBeInTheDocument()
})

test('a notice whose answer got lost is not given twice, and what colleagues did is seen before', async () => {
  await openApp(single)
  await fill('款式编号', 'JY2059-Q')
  await pickPerson('处理人', '林晓梅')
  // The call's answer is lost, yet the user must read of success and the store must hold one
  // notice. A second one would mean that the page had simply sent it again.
  loseAnswer('toDoBatchAdd')
  await choose('确认')
  await says('通知成功')
  expect(noticesOf('JY2059-Q')).toHaveLength(1)

  await fill('款式编号', 'JY2059-Q')
  // Waiting for the status makes sure that the page has read the style before a colleague's notice
  // is slipped in.
  await expect.element(front.getByText('已通知下单')).toBeVisible()
  // The copy goes straight into the store, so the page knows nothing of it until the user
  // confirms. It then has to ask, and 取消 must send nothing.
  orderNotices.add({ ...noticesOf('JY2059-Q')[0] })
  await choose('确认')
  await reply('同事刚刚改过通知状态，确定通知吗?', '取消')
  // With another status in the store, the next question has to name that one and not repeat what
  // the page knew before.
  numbered('JY2059-Q').noticeStatus = 5
  await choose('确认')
  await reply('取消通知下单', '取消')
  // One notice from the start of the test and one added by hand: neither of the two cancelled
  // questions left a third.
  expect(noticesOf('JY2059-Q')).toHaveLength(2)
})

test('nobody is told to order no pieces by mistake', async () => {
  // The count is taken first, as the samples may already hold notices for this style.
  const before = noticesOf('MS3007-A').length
  await openApp(single)
  await fill('款式编号', 'MS3007-A')
  await expect.element(cardOf('MS3007-A')).toBeVisible()
  await choose('确认')
  await reply('还没有填写下单数量，确定通知吗?', '取消')
  expect(noticesOf('MS3007-A')).toHaveLength(before)
  await colour('杏色').getByLabelText('可做件数').fill('10')
  await choose('确认')
  await says('通知成功')
  // Ten pieces over two equal sizes give 5 and 5.
  expect(noticesOf('MS3007-A')[0].lines.map(({ quantity }) => quantity)).toEqual([5, 5])
})

test('what is ticked stays so when more styles come', async () => {
  const style = numbered('JY2059-Q')
  // Thirty copies under one number make the list long enough to need loading in steps.
  const more = Array.from({ length: 30 }, () => styles.add({ ...style, noticeStatus: 0 }))
  await openApp(pool)
  const cards = cardOf(style.categoryNum)
  await cards.first().getByRole('checkbox').click()
  // Each round scrolls the last card of the moment into view, which calls for more, until the list
  // says that it has come to its end.
  await expect
    .poll(() => {
      cards.last().element().scrollIntoView()
      return front.element().textContent
    })
    .toContain('没有更多了')
  await choose('转明年通知')
  await reply('确定转明年通知下单？')
  await says('操作成功')
  // The card was ticked before the rest arrived. Exactly one copy with status 4 shows that the
  // tick was neither lost nor spread to other cards with the same number.
  expect(more.filter(({ noticeStatus }) => noticeStatus === 4)).toHaveLength(1)
  // The copies are removed because a later test looks for a single card with this number.
  more.forEach(({ id }) => styles.remove(id))
})

test('a sample garment finds its style; the code of a shelf finds none', async () => {
  await openApp(single)
  // Both labels carry the id 3001 and differ only in `type`, so the type must decide whether a
  // style is looked up. A bare style number works as well.
  await scanNext('type=SSL&id=3001')
  await says('请扫描款式编号或样衣二维码')
  await scanNext('type=10&id=3001')
  await expect.element(front.getByLabelText('款式编号')).toHaveValue('JY2031-C')
  await scanNext('JY2044-Q')
  await expect.element(cardOf('JY2044-Q')).toBeVisible()
})

test('whoever orders by a number that two stores have, sees whose style it is', async () => {
  // The twin differs in id and brand only, so the number alone no longer tells which style is
  // meant and the card has to name the store.
  const twin = styles.add({ ...numbered('JY2059-Q'), brandId: 2 })
  await openApp(single)
  await fill('款式编号', 'JY2059-Q')
  await expect.element(cardOf('JY2059-Q')).toHaveTextContent(/店铺\s*云裳/)
  styles.remove(twin.id)
})

test('styles are put off only by whoever may, and nobody else opens the pages', async () => {
  await openApp(pool)
  await tab('全部款')
  await tick('JY2044-Q')
  await choose('转明年通知')
  await reply('确定转明年通知下单？')
  await says('操作成功')
  await tab('明年通知下单')
  await expect.element(cardOf('JY2044-Q')).toBeVisible()
  // Opening either page as a worker must end in the message about rights.
  for (const path of [pool, single]) {
    await openApp(path, {}, 'worker')
    await expect.element(front).toHaveTextContent('权限')
  }
})

test('styles go into a new term, which is planned once though they are refused at first', async () => {
  await openApp('pages/categoryManagement/designLook')
  await choose('加入上新表格')
  await says('请勾选数据')
  await tick('JY2063-C')
  await choose('加入上新表格')
  await press('下一步')
  await says('请选择期数')
  await tab('建新的期数')
  // Start, end and warm-up time all fall on the 15th of the month that the calendar opens with.
  // The cell's name is matched exactly.
  const day = async (label: string) => {
    await front.getByRole('combobox', { name: label }).click()
    await front.getByRole('gridcell', { name: '15', exact: true }).click()
  }
  await day('开始时间')
  await day('结束时间')
  await fill('模特', '小雨')
  await fill('地点', '江边')
  await press('确拍')
  await press('下一步')
  await press('确定')
  await says('请选择预热时间')
  await day('JY2063-C')
  // The first attempt is refused and the second is carried out with its answer lost. The user
  // reads of the refusal, then of success.
  refuse('categoryShotAddOrUpdate', '请稍后再试')
  await press('确定')
  await says(/请稍后再试/)
  loseAnswer('categoryShotAddOrUpdate')
  await press('确定')
  await says('保存成功')
  const planned = newTerms.all(({ location }) => location === '江边')
  // One term at this place shows that neither the refusal nor the lost answer led to a second one.
  expect(planned).toHaveLength(1)
  expect(shots.all(({ termId }) => termId === planned[0].id)).toMatchObject([{ categoryId: numbered('JY2063-C').id }])
})

test('a stage tells the colours that are behind', async () => {
  await openApp('pages/categoryManagement/designLook')
  await tab('已下单未拍照款')
  await tab('按颜色')
  // The colours are expected in this order, joined by 、.
  await expect.element(cardOf('JY2058-Q')).toHaveTextContent('未拍照颜色牛仔蓝、灰色、白色、军绿、酒红')
})
