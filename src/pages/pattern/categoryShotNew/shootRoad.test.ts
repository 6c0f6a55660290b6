/*
 * Drives the shoot pages in a browser and compares them with the backend's records, which the
 * tests also change directly to play a colleague. The first test follows one term from planning to
 * reminder, so its steps build on each other; the others start from records already there. Answers
 * are refused, lost or held back on purpose to see what the page makes of them.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { termName } from '@/domain/samples/shoots/newTerm'
import { toDos } from '../../../../backend/approvals/toDos'
import { newTerms } from '../../../../backend/samples/shoots/newTerms'
import { matches, shots } from '../../../../backend/samples/shoots/shots'
import { styles } from '../../../../backend/styles/styles'
import {
  cardOf,
  choose,
  fill,
  front,
  holdAnswer,
  loseAnswer,
  openApp,
  photo,
  press,
  refuse,
  reply,
  says,
  shows,
} from '../../../../tests/app'

const room = 'pages/pattern/categoryShotNew/'

/**
 * Leaves out the first picture, so index 0 is the one that a dragged picture lands before.
 */
const shown = () => [...front.element().querySelectorAll<HTMLElement>('.picture')].slice(1)

/** Drags the last picture before the second one, which is the first of the matches. */
async function dragToFront() {
  const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time))
  const first = shown()[0].getBoundingClientRect()
  const last = shown().at(-1)!.querySelector('img')!
  const point = (kind: string, { x, width, y, height }: DOMRect, share: number, target: EventTarget = document) =>
    target.dispatchEvent(
      new PointerEvent(kind, {
        clientX: x + width * share,
        clientY: y + height / 2,
        pointerType: 'touch',
        bubbles: true,
        cancelable: true,
      }),
    )
  // Sortable marks its list element with a property that begins with its name. A drag before that
  // would go unheard.
  await expect.poll(() => Object.keys(shown()[0].parentElement!).join()).toContain('Sortable')
  point('pointerdown', last.getBoundingClientRect(), 0.5, last)
  await pause(700)
  // Moves leftwards across the first match: at x 200 and width 100 the points are 270, 240 and
  // 210, so the last one lies in its left part.
  for (const share of [0.7, 0.4, 0.1]) {
    point('pointermove', first, share)
    await pause(60)
  }
  point('pointerup', first, 0.1)
}

async function pickDay(label: string) {
  await front.getByRole('combobox', { name: label }).click()
  await front.getByRole('gridcell', { name: '15', exact: true }).click()
}

test('a term is planned, a style entered with its matches, and colleagues are reminded', async () => {
  await openApp(room + 'storeNewTerm', { id: 3 }, 'designer')
  await press('新增一期拍摄')
  await pickDay('开始时间')
  await pickDay('结束时间')
  await fill('模特', '小雨')
  await fill('地点', '外滩')
  await press('确定')
  await says('请选择期数类型')
  await press('初定')
  await press('确定')
  await says('新增成功')
  const term = newTerms.find(({ brandId }) => brandId === 3)!
  // Both days are the 15th, which makes 1天 in the name put together from date, model, place and
  // length.
  expect(term.name).toMatch(/^\d\d\.15小雨外滩1天拍摄$/)

  await cardOf(term.name).click()
  await says('还没有款式')
  await choose('新增款')
  await shows(room + 'shotEdit')
  await front.getByRole('combobox', { name: '款式编号' }).click()
  await front.getByPlaceholder('输入款式编号查询').fill('2058')
  await front.getByRole('option', { name: 'JY2058-Q' }).click()
  const colour = (name: string, field: string) =>
    front.getByRole('group', { name: field, exact: true }).getByRole('button', { name, exact: true })
  await colour('深蓝', '本次已拍颜色').click()
  await colour('酒红', '颜色').click()
  const chooser = front.getByLabelText('选择图片').last()
  await userEvent.upload(chooser, ['a.png', 'b.png', 'c.png'].map(photo))
  await says('3个搭配')
  await dragToFront()
  await front.getByText('设置搭配信息').click()
  await press('暂不加图') // of the last one
  await press('确定')
  await choose('保存')
  await says('新增成功')

  const shot = shots.find(({ termId }) => termId === term.id)!
  expect(shot).toMatchObject({ sort: 1, shotedKsys: '深蓝' })
  // Neither 深蓝, marked as shot, nor 酒红, tapped among the colours, is left to be shot.
  expect(shot.shotingKsys).toBe('浅蓝,牛仔蓝,黑色,灰色,白色,军绿')
  const stored = () => matches.inOrder(({ shotId }) => shotId === shot.id).sort((one, other) => one.sort - other.sort)
  // Numbered 1, 2, 3 as uploaded, then the third was dragged to the front. The status set on the
  // last one therefore belongs to 搭配2.
  expect(stored().map(({ name, matchStatus }) => [name, matchStatus])).toEqual([
    ['搭配3', ''],
    ['搭配1', ''],
    ['搭配2', 4],
  ])

  await press('编辑')
  await says('3个搭配')
  await front.getByRole('button', { name: '删除图片' }).nth(1).click()
  await reply('确认删除该图片?', '删除')
  await says('删除成功')
  // Gone from the records before the shot itself is saved; the save below must neither bring it
  // back nor remove another.
  expect(stored().map(({ name }) => name)).toEqual(['搭配1', '搭配2'])
  await choose('保存')
  await says('保存成功')
  expect(stored()).toHaveLength(2)

  await shows(room + 'shotList')
  await front.getByRole('checkbox').first().click()
  await choose('消息提醒')
  await expect.element(front.getByLabelText('标题')).toHaveValue(term.name)
  await front.getByRole('combobox', { name: '提醒人' }).click()
  await front.getByPlaceholder('按输入搜索').fill('林晓梅')
  await front.getByRole('checkbox', { name: '林晓梅' }).click()
  await press('确定')
  await front.getByRole('checkbox', { name: '个人待办列表' }).click()
  // The reminder's answer gets lost, and the page still has to end with 通知成功.
  loseAnswer('toDoNewItemInform')
  await choose('确认')
  await says('通知成功')
  expect(toDos.all()[0]).toMatchObject({ title: term.name, content1: expect.stringMatching(/^JY2058-Q\n/) })
})

test('who changes a term while a colleague does is not asked about a name that neither has typed', async () => {
  const term = newTerms.get(2)
  // The name is worked out before the assignment runs, so the new values have to be spread in for
  // it.
  const change = (told: object) => Object.assign(term, told, { name: termName({ ...term, ...told }) })
  // Gives the term the name that its own fields make, so that it counts as not typed.
  change({})
  await openApp(room + 'storeNewTerm', { id: 1 }, 'designer')
  await cardOf(term.name).getByRole('button', { name: '编辑' }).click()
  await fill('模特', '阿琳')
  // Changes the place, and with it the stored name, while the form is open. The final name has to
  // hold both changes.
  change({ location: '外滩' })
  await press('确定')
  await says('修改成功')
  expect(term.name).toMatch(/^\d\d\.\d\d阿琳外滩2天拍摄$/)
})

test('shots are put in order; one that is refused in another term keeps its place', async () => {
  await openApp(room + 'shotList', { id: 1, brandId: 1 }, 'designer')
  const order = () =>
    shots
      .all(({ termId }) => termId === 1)
      .sort((one, other) => one.sort - other.sort)
      .map(({ categoryId }) => categoryId)
  const more = (card: string, action: string) =>
    cardOf(card)
      .getByRole('button', { name: '更多' })
      .click()
      .then(() => front.getByRole('menuitem', { name: action }).click())

  await expect.element(cardOf('补一张侧面图')).toBeVisible()
  const { id } = shots.add({ ...shots.get(1), categoryId: 3, sort: 9 }) // by a colleague
  await more('补一张侧面图', '上移')
  await says('保存排序成功')
  // The colleague's shot, added after the list was shown, gets a place as well.
  expect(order()).toEqual([3, 2, 1])
  await expect.element(cardOf(/^JY2058-Q/)).toBeVisible()
  await choose('调整顺序')
  await dragToFront()
  await press('X')
  await reply(/确定离开吗/, '取消')
  // Would put style 3 last. As the user's own order wins, 3, 2, 1 with its last dragged before the
  // second ends as 3, 1, 2.
  shots.get(id).sort = 99 // by a colleague
  await press('确定')
  await reply(/同事刚才也修改过/, '以我的为准')
  await says('保存排序成功')
  expect(order()).toEqual([3, 1, 2])
  shots.remove(id)

  refuse('categoryShotUpdateTerm', '该期数已结束')
  await more('补一张侧面图', '转移期数')
  await front.getByRole('option', { name: '锦云秋季第2期' }).click()
  await says('该期数已结束')
  await expect.poll(order).toEqual([1, 2])

  await choose('新增款（首行）')
  await shows(room + 'shotEdit')
  // The new shot is stored on top, without a style, before anything is entered on the edit page.
  expect(order()).toEqual(['', 1, 2])
})

test('another style comes with its own colours and picture, however soon it is saved', async () => {
  // Without a picture of its own, the style must not keep the one that came with its predecessor.
  styles.get(1).img = ''
  const shot = shots.find(({ termId }) => termId === 2)!
  await openApp(room + 'shotEdit', { id: 2, shotRow: { id: shot.id } }, 'designer')
  await front.getByRole('combobox', { name: '款式编号' }).click()
  await front.getByPlaceholder('输入款式编号查询').fill('2031')
  // Holds back the style's details until 保存 has been pressed, so the save has to wait for them.
  const read = holdAnswer('categoryListSimpleDetail')
  await front.getByRole('option', { name: 'JY2031-C' }).click()
  await choose('保存')
  read()
  await says('保存成功')
  expect(shot).toMatchObject({ categoryId: 1, ksxxKsys: '米白,黑色', size: 'S,M,L,XL', img: '' })
})

test('the album goes from one style to the next', async () => {
  await openApp(room + 'shotList', { id: 1, brandId: 1 }, 'designer')
  await front.getByRole('img', { name: '搭配2' }).click()
  await expect.element(page.getByText('3 / 3')).toBeVisible()
  await expect.element(page.getByText(/锦云秋季第1期\s*-JY2031-C\s*\(搭配2\)/)).toBeVisible()
})
