/*
 * Runs the style endpoints through their client functions and checks what later calls answer. A
 * test picks the caller with `as`, and that choice holds for the calls after it until the next
 * `as`. Most styles begin as the shared `fields`, pass from draft through first and final check,
 * and are then renamed, handed to buyers or deleted. Refusals are expected as rejected promises
 * that carry the message itself, not an Error. Some tests change roles directly to see which right
 * opens which call.
 */
import { beforeEach, expect, test } from 'vitest'
import { findByCodeSku } from '@/api/production/productionApi'
import { handleList, toDoBatchRefuse } from '@/api/people/userApi'
import * as sampleApi from '@/api/sampleApi'
import * as styleApi from '@/api/styles/styleApi'
import { appModel, categoryGetMaxNum, categoryUsingList, delModel, modelList } from '@/api/styles/styleMaterialApi'
import { otherProductEntrySelf } from '@/api/warehouse/depotApi'
import type { MaterialFields } from '@/domain/styles/materials/material'
import { blankNotes, coloursText } from '@/domain/styles/style'
import type { StyleFields } from '@/domain/styles/styleDetail'
import { as } from '../../tests/member'
import { holdersOf } from '../approvals/next'
import { memberIds, members } from '../people/accounts'
import { roles } from '../people/roles'
import { startAfresh } from '../records'
import { stepsOf } from './steps/styleSteps'

const { administrator, office, designer } = memberIds
/**
 * Spread first into list calls, so that a filter can be added and the whole result fits on one
 * page.
 */
const everything = { currentPage: 1, pageSize: 99 }

// Tests rewrite role codes and add styles without putting them back, so each one relies on this
// reset.
beforeEach(startAfresh)

/**
 * Has no step yet: whoever spreads it adds a stepId or another templateId as the test needs.
 */
const line = { part: '主面料', supplierColor: '白色', templateId: 2, isMinorPrint: 1 }

/**
 * Two colours and two sizes, so four SKUs once the style is final. Classes, steps and materials
 * travel as JSON text, and the material names its step by the step's name, so both must say 磨毛.
 * Tests spread this object with overrides instead of changing it, because it is shared.
 */
const fields: StyleFields = {
  ...blankNotes,
  num: 'JYW2067-C',
  name: '短外套',
  brandId: 1,
  categoryClass: '[1,4]',
  ksxxKsys: coloursText(['白色', '黑色']),
  size: 'S,M',
  img: '',
  steps: JSON.stringify([{ name: '磨毛', type: 4, factoryId: 4, unit: 1, price: 2, technical: '', sort: 1 }]),
  majorsList: JSON.stringify([{ ...line, stepId: '磨毛' }]),
}

/**
 * Gives the first match only, or undefined when the list has none, which the tests read as "not
 * listed".
 */
const find = async (num: string) => (await styleApi.getCategoryList({ ...everything, num }))[0]

test('a draft becomes a style with SKUs, review after review', async () => {
  as(designer)
  const id = await styleApi.categorySave(fields)
  // Without an id the second save counts as a new style, and its number is already taken in store
  // 1 even by a draft.
  await expect(styleApi.categorySave(fields)).rejects.toBe('该店铺已有相同款号')
  // Drafts stay out of the style list until confirmedCategory hands them in.
  expect(await find(fields.num)).toBeUndefined()
  await sampleApi.confirmedCategory({ id })
  as(administrator)
  // The final check needs status 1, which the first check sets; handing in alone leaves the status
  // at 0.
  await expect(styleApi.finalCheckCategory({ id, status: 2 })).rejects.toBe('该款式不是待终审状态，请刷新后重试')
  await styleApi.checkCategory({ id, status: 1 })
  // The first check makes no SKUs yet; they come with the final one.
  expect(await findByCodeSku({ ...everything, code: fields.num })).toEqual([])
  await styleApi.finalCheckCategory({ id, status: 2 })
  // The form only sent 磨毛, so these steps were added on the way. Their order and further steps
  // don't matter here.
  expect(stepsOf(id).map(({ name }) => name)).toEqual(expect.arrayContaining(['裁剪', '合肩缝', '整烫', '包装']))
  expect(await find(fields.num)).toMatchObject({ id, status: 2, templateIds: '2', username: '唐雨欣' })
  await styleApi.categoryNumUpdate({ id, num: 'JYW2068-C', oldNum: fields.num, brandId: 1 })
  // Renaming has to reach the SKU codes as well. Two colours by two sizes give four codes, sorted
  // below so that the order of the answer plays no part.
  const codes = (await findByCodeSku({ ...everything, code: 'JYW2068-C' })).map(({ code }) => code)
  expect(codes.sort()).toEqual(['JYW2068-C白色M', 'JYW2068-C白色S', 'JYW2068-C黑色M', 'JYW2068-C黑色S'])
  await styleApi.verifyPurchased({ id })
  await styleApi.categoryDel({ id })
  expect(await find('JYW2068-C')).toBeUndefined()
})

test('whoever has to review a style, or to buy for it, hears of it; what no buyer takes on is handed over again', async () => {
  // Leaves the administrator as caller, so a test that goes on as somebody else must call `as`
  // again after each use.
  const open = async () => {
    as(administrator)
    return handleList({ ...everything, status: 0, content1: fields.num })
  }
  as(designer)
  const id = await styleApi.categorySave(fields)
  await sampleApi.confirmedCategory({ id })
  expect(await open()).toMatchObject([{ title: '有款式待初审', content2: 'categoryCheck' }])
  // The open to-do carries the style's number: under the old one nothing is found any more, and
  // naming the style back brings it into view again for the checks below.
  await styleApi.categoryNumUpdate({ id, num: 'JYW2099-C', oldNum: fields.num, brandId: 1 })
  expect(await open()).toEqual([])
  await styleApi.categoryNumUpdate({ id, num: fields.num, oldNum: 'JYW2099-C', brandId: 1 })
  expect(await open()).toHaveLength(1)
  as(office)
  await styleApi.checkCategory({ id, status: 1 })
  expect(await open()).toMatchObject([{ title: '有款式待终审' }])
  await styleApi.finalCheckCategory({ id, status: 2 })
  expect(await open()).toEqual([])

  as(office)
  await styleApi.commitPurchase({ categoryId: id })
  // 2 once handed to the buyers. Disabling and enabling the style sets it back to 0, and so does
  // the refusal of the buyers further down.
  expect((await find(fields.num)).designTransfer).toBe(2)
  await styleApi.setUnable({ id })
  await styleApi.setEnable({ id })
  expect((await find(fields.num)).designTransfer, 'it can be handed to the buyers again').toBe(0)
  await styleApi.commitPurchase({ categoryId: id })
  // Everybody who holds this right gets a turn, and those without an open to-do are skipped. The
  // transfer is looked at after the loop, when no buyer is left who could take it on.
  for (const buyer of holdersOf('purchaserOrderList')) {
    as(buyer)
    const [toDo] = await handleList({ ...everything, status: 0, content1: fields.num })
    if (toDo) await toDoBatchRefuse({ ids: String(toDo.id) })
  }
  // The loop left the last buyer as caller.
  as(office)
  expect((await find(fields.num)).designTransfer).toBe(0)
})

test('whoever is offered the form from the list may save it, and review without opening styles', async () => {
  as(administrator)
  // This is the stored role itself, so new codes apply from the next call on. Each assignment
  // replaces the whole list: a right that isn't named is gone.
  const held = roles.get(members.get(administrator).roleIds[0])
  held.codes = ['categoryList', 'categoryEdit']
  const id = await styleApi.categorySave(fields)
  // The right to edit lets the form be saved but not the detail be opened; with the right to the
  // final check it is the other way round.
  await expect(styleApi.categoryGetDetail({ id })).rejects.toBe('您没有此操作的权限')
  held.codes = ['categoryList', 'categoryFinalCheck']
  expect(await styleApi.categoryGetDetail({ id })).toMatchObject({ num: fields.num, status: 0 })
  await expect(styleApi.categorySave(fields)).rejects.toBe('您没有此操作的权限')
})

/**
 * Takes a style from form to final. The caller must be set beforehand and hold the rights to all
 * four calls, whose order is fixed because each check expects the status that the one before left.
 */
async function finished(sent: StyleFields) {
  const id = await styleApi.categorySave(sent)
  await sampleApi.confirmedCategory({ id })
  await styleApi.checkCategory({ id, status: 1 })
  await styleApi.finalCheckCategory({ id, status: 2 })
  return id
}

test('a number is one that codes can hold, and does not shift the next one', async () => {
  as(administrator)
  // Each bad number is tried on both ways in, a new style and the renaming of seeded style 4,
  // since either could let it through.
  for (const [num, refusal] of [
    ['', '请输入款号'],
    ['JY 2067#C', '款号只能包含字母、数字、"-"和"."'],
  ]) {
    await expect(styleApi.categorySave({ ...fields, num })).rejects.toBe(refusal)
    const renamed = styleApi.categoryNumUpdate({ id: 4, num, oldNum: 'JY2063-C', brandId: 1 })
    await expect(renamed).rejects.toBe(refusal)
  }
  const next = async () => Number(await categoryGetMaxNum({}))
  const free = await next()
  // The eight digits lie far above the free number, yet it stays as it was. Only when the free
  // number itself is used does the next one move up by one.
  await styleApi.categorySave({ ...fields, num: 'JYW20260715-C' })
  expect(await next()).toBe(free)
  await styleApi.categorySave({ ...fields, num: `JYW${free}-C` })
  expect(await next()).toBe(free + 1)
})

test('another store has the same number for a style of its own, with codes that nobody mixes up', async () => {
  as(administrator)
  const [ordered] = await styleApi.getCategoryList({ ...everything, num: 'JY2044-Q' })
  // Numbers are unique within a store, so store 2 may use one that store 1 already has.
  const id = await finished({ ...fields, num: 'JY2044-Q', brandId: 2, ksxxKsys: coloursText(['卡其']) })
  const found = await styleApi.getCategoryList({ ...everything, num: 'JY2044-Q' })
  // The newer style comes first and starts without orders; those of the older one aren't counted
  // for it.
  expect(found.map((style) => [style.id, style.orderNum])).toEqual([
    [id, 0],
    [ordered.id, ordered.orderNum],
  ])
  // The seeded style holds the plain code, so the later one gets its store's name in front. The
  // search finds both, as it also matches within a code.
  const codes = (await findByCodeSku({ ...everything, code: 'JY2044-Q卡其S' })).map(({ code }) => code)
  expect(codes).toEqual(['云裳JY2044-Q卡其S', 'JY2044-Q卡其S'])
})

test('a deleted style leaves its materials free', async () => {
  as(administrator)
  // Taking the id out makes the copy a new material rather than a change to the existing one.
  const [{ id, ...material }] = (await modelList({ ...everything, templateName: '斜纹牛仔布XW1086' })).data
  const own = await appModel({ ...material, img: '', priceImg: '', templateName: '抓绒' } as MaterialFields)
  const style = await styleApi.categorySave({
    ...fields,
    majorsList: JSON.stringify([{ ...line, templateId: own }]),
  })
  // A draft is enough to hold a material; this style was never handed in.
  await expect(delModel({ id: own })).rejects.toBe('该物料已在使用，不能删除')
  await styleApi.categoryDel({ id: style })
  await delModel({ id: own })
})

test('a style that moves to another store gets the labels of that store', async () => {
  as(administrator)
  const id = await styleApi.categorySave({ ...fields, logos: '[{"color":"白色","refId":1}]' })
  const labels = async () => (await categoryUsingList({ categoryId: id })).map(({ logoName }) => logoName)
  expect(await labels()).toEqual(['锦云织唛'])
  await styleApi.categoryNumUpdate({ id, num: 'YSW2067-C', oldNum: fields.num, brandId: 2 })
  // The label of the first store is replaced, not kept beside the new ones: one label before, two
  // after.
  expect(await labels()).toEqual(['云裳织唛', '云裳织唛'])
})

test('a style on which others rely keeps its number and stays', async () => {
  as(administrator)
  const { id: ordered, num: oldNum } = await find('JY2058-Q')
  const renamed = styleApi.categoryNumUpdate({ id: ordered, num: 'JY2090-Q', oldNum, brandId: 1 })
  await expect(renamed).rejects.toBe('该款式已有采购单，不能修改款号')
  await expect(styleApi.categoryDel({ id: ordered })).rejects.toBe('该款式已有采购单，不能作废或删除，可以禁用')

  const { id: stocked } = await find('JY2059-Q')
  const [{ id: skuId }] = await findByCodeSku({ ...everything, code: 'JY2059-Q' })
  // Five pieces of one SKU are enough to bar the style from deletion.
  const detail = JSON.stringify([{ skuId, quantity: 5, categoryId: stocked, opeDesc: '' }])
  await otherProductEntrySelf({ detail })
  await expect(styleApi.verifyPurchased({ id: stocked })).rejects.toBe('该款式还有库存，不能作废或删除，可以禁用')
})

test('marks are flipped for whoever sets them, drafts are listed to whoever made them', async () => {
  as(designer)
  const { id } = await find('JY2044-Q')
  await styleApi.categoryFollow({ categoryId: id })
  expect((await find('JY2044-Q')).followStatus).toBe(1)
  const drafts = await sampleApi.myselfDraftList(everything)
  // Two seeds are still drafts, but MS3011-A was made by the purchaser, so only JY2066-D is listed
  // here. The filter drops styles that were already handed in.
  expect(drafts.filter(({ isDraft }) => isDraft === 0)).toMatchObject([{ num: 'JY2066-D', isMine: 1 }])
  as(administrator)
  expect((await find('JY2044-Q')).followStatus).toBe(0)
  expect(await sampleApi.myselfDraftList(everything)).toEqual([])
})

test('who has the drafts of both kinds in one list hands in either', async () => {
  as(administrator)
  const { id } = (await sampleApi.draftListPlusPurchase(everything)).find(({ num }) => num === 'MS3011-A')!
  const held = roles.get(members.get(administrator).roleIds[0])
  // Keeps the full list; the role gets a new array below, so this one stays intact and can be put
  // back.
  const { codes } = held
  held.codes = ['categoryMyselfDraft', 'categoryConfirmed', 'enableEditOthersCategory']
  await expect(sampleApi.confirmedCategory({ id })).rejects.toBe('您没有此操作的权限')
  held.codes = codes
  await sampleApi.confirmedCategory({ id })
  expect(await sampleApi.draftListPlusPurchase(everything)).toContainEqual(expect.objectContaining({ id, isDraft: 1 }))
})

test('whoever may only complete a style sees neither prices nor suppliers of its materials', async () => {
  // Looks at the keys, because a hidden value must be absent altogether and not just blank.
  const known = async () => Object.keys((await styleApi.categoryGetDetail({ id: 3 })).listMajors[0])
  as(administrator)
  expect(await known()).toEqual(expect.arrayContaining(['price', 'supplier', 'priceImg']))
  roles.get(members.get(administrator).roleIds[0]).codes = ['categoryList', 'categoryDetail', 'categoryExtendEdit']
  // Checked one by one: a negated arrayContaining would already pass if a single key were missing.
  for (const hidden of ['price', 'supplier', 'priceImg', 'phone']) expect(await known()).not.toContain(hidden)
})

test('a store has one intention for each colour and size, which tells how far the style is', async () => {
  as(administrator)
  const order = { categoryId: 4, brandId: 2, color: '雾霾蓝', size: 'S', totalQuantity: 50, memo: '' }
  // Both are sent without an id for the same store, colour and size. The second replaces the
  // first, so one entry with 50 remains, not two and not a sum of 90.
  for (const quantity of [40, 50])
    await sampleApi.categoryOrderIntendingAdd({ jsonStr: JSON.stringify([{ ...order, id: '', quantity }]) })
  const { data } = await sampleApi.categoryOrderIntendingList({ categoryId: 4, ...everything })
  expect(data.filter(({ brandName }) => brandName === '云裳')).toMatchObject([{ quantity: 50, refStatus: 1 }])
})
