/*
 * Calls the functions of the client's API as a signed-in member and compares the answers with what
 * the records hold. The tests share two helpers that fetch a style's steps and a factory's
 * outsourced prices, and they change roles, prices and orders directly in the records where no
 * call would do it. For that reason records and member are set again before each test. Refused
 * calls reject, often with the very text that the user reads, so the texts here must match those
 * in the backend.
 */
import { beforeEach, expect, test } from 'vitest'
import { feiDetail } from '@/api/production/feiApi'
import { personlOrderBatchDetail } from '@/api/production/outBatchApi'
import * as productionApi from '@/api/production/productionApi'
import { tailSelfList } from '@/api/production/productionTaskApi'
import * as api from '@/api/styles/styleMaterialApi'
import { as } from '../../../tests/member'
import { memberIds, members } from '../../people/accounts'
import { roles } from '../../people/roles'
import { tickets } from '../../production/cutting/tickets'
import { orderLines } from '../../production/orders/orderLines'
import { isCraftOrder, orders } from '../../production/orders/orders'
import { orderSteps } from '../../production/orders/orderSteps'
import { handovers } from '../../production/pieceWork/handovers'
import { outBatches } from '../../production/puttingOut/outBatches'
import { recordedPrices } from '../../production/puttingOut/recordedPrices'
import { startAfresh } from '../../records'
import { librarySteps } from '../steps/stepLibrary'
import { ratesOf, stepsOf } from '../steps/styleSteps'

const { administrator, worker } = memberIds
const everything = { currentPage: 1, pageSize: 99 }

// The tests edit live records and some sign in as the worker, so neither may carry over into the
// next one.
beforeEach(() => {
  startAfresh()
  as(administrator)
})

/**
 * Takes the first style found, so the number given has to single out one style.
 */
const stepStyle = async (num: string) => (await productionApi.categoryStepList({ ...everything, num }))[0]

// With these codes the member sees prices of steps of type 1 only; the others arrive as an empty
// text.
test('a style keeps the prices of steps that whoever saves them may not see', async () => {
  const { id, steps } = await stepStyle('JY2031-C')
  const role = roles.get(members.get(administrator).roleIds[0])
  const all = role.codes
  role.codes = ['categoryPriceManage', 'categoryStepList', 'categoryStepSave', 'carCategoryStep']
  const seen = (await stepStyle('JY2031-C')).steps
  expect(seen.map(({ price }) => price !== '')).toEqual(steps.map(({ type }) => type === 1))
  // Plays a page that sends 0 for the prices it could not see, and leaves out the last step to
  // delete it.
  const changed = seen.slice(0, -1).map((step) => ({ ...step, price: step.type === 1 ? 0.6 : 0 }))
  await productionApi.saveCategoryStep({ steps: JSON.stringify(changed), stepTypeId: '' })
  // The full rights have to be back before the last comparison, or the hidden prices would come
  // back empty there.
  role.codes = all
  // Visible steps take 0.6, hidden ones keep their old price despite the 0 that was sent, and the
  // step left out is gone.
  const expected = steps.slice(0, -1).map((step) => ({ ...step, price: step.type === 1 ? 0.6 : step.price }))
  expect((await stepStyle('JY2031-C')).steps).toEqual(expected)
  expect(await productionApi.priceIsZero({ categoryId: id })).toBe(0)
})

test('steps follow the prices of the library, where it has one', async () => {
  // These are the stored steps themselves, so the prices read after the call show what it did to
  // them.
  const [first, second] = stepsOf(1)
  first.price = second.price = 9
  // Without a price in the library the first step must keep its 9, while the second goes from 9 to
  // the library's 0.35.
  librarySteps.get(Number(first.templateStepId)).price = ''
  await productionApi.synchronousPrice({})
  expect([first.price, second.price]).toEqual([9, 0.35])
})

test('reviewed piece rates are fixed', async () => {
  const { id, num, wagesStatus, steps, craftSteps, ...rates } = await stepStyle('JY2031-C')
  expect(wagesStatus).toBe(1)
  // One function for both attempts, so that only the review status differs between the refusal and
  // the success. The comma in '1,200.5' has to be read as a thousands separator, giving 1200.5.
  const save = () => productionApi.updateWages({ ...rates, wages: '1,200.5', id, num })
  await expect(save()).rejects.toBe('工价已审核，请先取消审核')
  await productionApi.updateWagesStatus({ id, num, wagesStatus: 0 })
  await save()
  expect(await productionApi.categoryWages({ id })).toMatchObject({ wages: 1200.5, wagesStatus: 0 })
})

/**
 * Called without an argument it lists the prices whatever their status; with 1 only those in
 * force.
 */
const outsourced = async (isEnable?: 1) =>
  (await api.categoryPriceList({ ...everything, categoryId: 2, factoryId: 2, isEnable }))[0].detail

test('a factory has one outsourced price for a colour, and none in force while it is switched off', async () => {
  const [any, khaki] = await outsourced()
  // The list gives pictures in another form than the save takes, so the field is emptied before
  // the row is sent back.
  const asSent = { ...khaki, img: '' }
  const save = (changes: object) => api.categoryPriceSave({ price: JSON.stringify([{ ...asSent, ...changes }]) })
  // Without its id the khaki row counts as a new price and collides with itself as stored. Sent
  // with its id further down, it is accepted.
  await expect(save({ id: '' })).rejects.toBe('卡其的价格已存在')
  await expect(save({ commonPrice: '' })).rejects.toBe('日常原价/日常含税价 必须输入其中一个')
  await save({ commonPrice: 30.5 })
  expect(await outsourced(1)).toMatchObject([{ color: '-1' }, { color: '卡其', commonPrice: 30.5 }])
  // Only the factory's switch changes here; the prices' own status stays in force, yet the list of
  // those in force must be empty.
  await api.enableFactory({ ids: `${any.id},${khaki.id}`, enableFactory: 0 })
  expect(await outsourced(1)).toEqual([])
})

test('step prices are kept for each colour of a factory', async () => {
  const sets = () => productionApi.categoryFactoryPriceList({ ...everything, categoryId: 3, factoryId: 2 })
  const [{ factoryId, price }] = await sets()
  // Turns shown rows into the form that the save takes: the steps become JSON text, each at 0.3,
  // and style and factory are put back because the answer holds them only once for the whole set.
  const [any, black] = price.map(({ stepPirce, ...each }) => ({
    ...each,
    factoryId,
    categoryId: 3,
    step: JSON.stringify(stepPirce.map((step) => ({ ...step, price: 0.3 }))),
  }))
  // The row for any colour keeps its id and is changed, while the grey one, a copy of black
  // without an id, is added.
  const changed = [any, { ...black, id: '', color: '灰色' }]
  const save = (deleteIds: string, lines = changed) =>
    productionApi.categoryFactoryPriceSave({ categoryId: 3, deleteIds, factoryPrice: JSON.stringify(lines) })
  // Deletes black in the same request that adds grey.
  await save(String(black.id))
  // The same lines again: grey is stored by now, and the line still has no id, so it counts as a
  // second price for that colour. The refusal must leave the rows of the first save in place.
  await expect(save('')).rejects.toBe('该加工厂的工价已存在，请刷新后重试')
  expect((await sets())[0].price).toMatchObject([
    { color: '-1', stepPirce: expect.arrayContaining([expect.objectContaining({ stepName: '裁剪', price: 0.3 })]) },
    { color: '灰色', commonPrice: black.commonPrice },
  ])
})

test('a step or class has its name once in a type; what was copied from the library stays', async () => {
  const step = { stepTypeId: -2, id: '', type: 1, time: '', technical: '', commonCodeId: '', isDefault: 0 } as const
  await expect(productionApi.stepCustomAdd({ ...step, name: '锁边', price: 1 })).rejects.toBe('已有相同名称的工序')
  expect(await productionApi.stepClassAdd({ type: 1, name: '平车' })).toMatchObject({ code: 10000 })
  const { data } = await productionApi.stepListByPage({
    ...everything,
    type: 1,
    name: '锁边',
    commonCodeId: '',
    id: '',
  })
  // Only the library's step is deleted; the style has its own copy, which must still carry the
  // name.
  await productionApi.stepCustomDelete({ id: data[0].id })
  expect((await stepStyle('JY2031-C')).steps.map(({ name }) => name)).toContain('锁边')
})

test('past orders show what they paid for each step beside what was agreed', async () => {
  const { data } = await productionApi.historyOrderPrice({ ...everything, num: 'JY2058-Q', factoryId: 2 })
  // Several entries can share this name, one paid and one agreed, so the test looks for the
  // expected one among them and not at a fixed place.
  const cutting = data[0].stepList.filter(({ name }) => name === '裁剪')
  expect(cutting).toContainEqual({ name: '裁剪', price: 0.2, businessType: 2 })
})

test('a price that nobody can mean is refused, and nothing changes', async () => {
  const { id, num, steps, craftSteps } = await stepStyle('JY2063-C')
  // Valid values for everything else, so that a refusal can only come from the one field that is
  // typed over.
  const rates = { wages: 15, bedWages: 2, carTailWages: 13, carWages: 12, bedCarWages: 14, priceMemo: '', id, num }
  const [{ factoryId, price }] = await productionApi.categoryFactoryPriceList({
    ...everything,
    categoryId: 3,
    factoryId: 2,
  })
  const [orderStep] = await productionApi.productionStepList({ productionOrder: 1, type: 0, businessType: 2 })
  const limits = { categoryId: id, numDigit: '', id: '', timeLimit: 90, sumQuantityLimit: 500, userIds: '1' } as const
  // Each entry puts the typed text into one price or limit of an otherwise valid request, and its
  // key names what is being saved.
  const sending: Record<string, (typed: string) => Promise<unknown>> = {
    rates: (typed) => productionApi.updateWages({ ...rates, wages: typed }),
    steps: (typed) =>
      productionApi.saveCategoryStep({
        steps: JSON.stringify(steps.map((step) => ({ ...step, price: typed }))),
        stepTypeId: '',
      }),
    'a factory': (typed) =>
      productionApi.categoryFactoryPriceSave({
        factoryPrice: JSON.stringify([{ ...price[0], factoryId, commonPrice: typed, step: '[]' }]),
        deleteIds: '',
        categoryId: 3,
      }),
    'a craft': (typed) =>
      productionApi.saveExaminePrice({
        categoryStepId: craftSteps[0].id,
        examinePrice: typed,
        examineUnit: 6,
        isPriceIncluded: 0,
      }),
    'an order': (typed) =>
      productionApi.saveProductionStep({ steps: JSON.stringify([{ ...orderStep, price: typed }]) }),
    'the past': (typed) => api.updatePrice({ price: JSON.stringify([{ id: 1, price: typed, taxedPrice: '' }]) }),
    'a reminder': (typed) => api.categoryRemindSave({ ...limits, quantityLimit: typed }),
  }
  // Seven ways of saving with two bad texts each make 14 calls, sent one after another. Each has
  // to reject with a text for the user and not with an error object.
  for (const send of Object.values(sending))
    for (const typed of ['-5', 'abc']) await expect(send(typed)).rejects.toEqual(expect.any(String))
  // Three decimals are one too many, although the number itself is neither negative nor
  // unreadable.
  await expect(sending['the past']('0.005')).rejects.toBe('请输入最多两位小数的工价')
  // Compared with what was read at the start, so a request that stored part of its data before
  // refusing would show up here.
  expect(await stepStyle('JY2063-C')).toMatchObject({ wages: 15, steps, craftSteps })
  expect(await productionApi.productionStepList({ productionOrder: 1, type: 0, businessType: 2 })).toEqual([orderStep])
})

test('factories that work on the same garments share their pieces and their piece rate', async () => {
  // Picks a recorded price whose order is no craft order and whose style has a piece rate, since
  // the sums below need that rate.
  const [own] = recordedPrices.all(({ orderId }) => {
    const order = orders.get(orderId)
    return !isCraftOrder(order) && !!ratesOf(order.categoryId)?.wages
  })
  const order = orders.get(own.orderId)
  const { id: shared, ...fields } = order
  // A twin of the order with the other factory, 3 if the first has 2 and otherwise 2, and with the
  // same lines, so both stand for the same garments.
  const other = orders.add({ ...fields, factoryId: order.factoryId === 2 ? 3 : 2 })
  for (const line of orderLines.all(({ orderId }) => orderId === shared)) orderLines.add({ ...line, orderId: other.id })
  const anything = { numDigit: '', factoryId: '', outBatchStartTime: '', outBatchEndTime: '' }
  const pieces = await api.outNumberSum(anything)
  // The twin gets what the first factory leaves of the rate, so the two prices together come to
  // exactly the style's wages. The total of pieces must not grow, because the garments are the
  // same.
  recordedPrices.add({ ...own, orderId: other.id, price: ratesOf(order.categoryId)!.wages - own.price })
  expect(await api.outNumberSum(anything)).toBe(pieces)
  // Rounded to two decimals, because sums such as price plus 0.01 can carry stray digits that the
  // save would refuse.
  const correct = (price: number) =>
    api.updatePrice({ price: JSON.stringify([{ id: own.id, price: price.toFixed(2), taxedPrice: '' }]) })
  // The prices already use up the whole rate, so one hundredth more is too much and one hundredth
  // less is accepted.
  await expect(correct(own.price + 0.01)).rejects.toMatch(/外发工价之和.*不能大于总工价/)
  await correct(own.price - 0.01)
  // Correcting a recorded price has to reach the wages of its order as well.
  expect(order.wages).toBe(recordedPrices.get(own.id).price)
})

test('workers learn what a step pays only while its price is open', async () => {
  as(worker)
  const step = async () => (await productionApi.productionStepList({ productionOrder: 1, type: 1, businessType: 2 }))[0]
  // Mind the values: at isOpen 0 the worker sees the price, and at 1 it is withheld.
  expect(await step()).toMatchObject({ isOpen: 0, price: 0.35 })
  for (const each of orderSteps.all()) each.isOpen = 1
  // Collects the other answers that could carry a step's price, so that hiding it in one place
  // only is noticed.
  const answers = await Promise.all([
    step(),
    productionApi.historyOrderStep({ ...everything, num: '', orderId: '', createTimeStart: '', createTimeEnd: '' }),
    feiDetail({ num: tickets.find(({ num }) => !!num)!.num }),
    ...handovers.all(({ to }) => to === 2).map(({ id: flowId }) => tailSelfList({ flowId, type: 2 })),
  ])
  // Finds price or miPrice followed by a digit or a point, quoted or not. An empty text or null
  // passes, so the field itself may stay.
  expect(JSON.stringify(answers)).not.toMatch(/"(miP|p)rice":"?[\d.]/)
})

test('whoever puts orders out gets the prices that his phone sends, though it may not show them', async () => {
  const role = roles.get(members.get(administrator).roleIds[0])
  const all = role.codes
  // These two codes are enough for outsourced prices, wages and factory prices to be sent, while
  // the steps in the style list must still come with empty prices.
  role.codes = ['productionPuttingList', 'notOutgoing']
  expect(await outsourced(1)).toMatchObject([{ firstPrice: 32 }, { firstPrice: 33 }])
  expect(await productionApi.categoryWages({ id: 3 })).toMatchObject({ wages: 18 })
  expect(await productionApi.categoryFactoryPriceList({ ...everything, categoryId: 3, factoryId: 2 })).toHaveLength(1)
  expect((await stepStyle('JY2058-Q')).steps.every(({ price }) => price === '')).toBe(true)
  role.codes = all
})

test('whoever may not see prices finds none in any answer', async () => {
  as(worker)
  // Reads as the worker over all orders and the lists that normally carry prices; these calls must
  // succeed and merely leave the amounts out.
  const answers = await Promise.all([
    ...orders.all().map(({ id }) => productionApi.findByProductionOrder({ productionOrderId: id })),
    api.categoryPriceList({ ...everything, categoryId: 2 }),
    api.craftList({ categoryId: 3 }),
    productionApi.categoryStepList(everything),
    productionApi.categoryWages({ id: 3 }),
    productionApi.categoryFactoryPriceList({ ...everything, categoryId: 3, factoryId: '' }),
    productionApi.stepeList({ stepTypeId: -2, type: '' }),
    productionApi.stepListByPage({ ...everything, type: 1, name: '', commonCodeId: '', id: '' }),
  ])
  // Matches any key that ends in price or wages, in either case, with an amount other than zero.
  // The first half catches values starting with 1 to 9 or a point, the second those like 0.35; 0,
  // '0.00' and an empty text pass.
  expect(JSON.stringify(answers)).not.toMatch(/"\w*(price|wages)":"?[1-9.]|"\w*(price|wages)":"?0\.\d*[1-9]/i)
  const past = { ...everything, numDigit: '', factoryId: '', outBatchStartTime: '', outBatchEndTime: '' }
  // From here on the whole call has to be refused, not answered with blanks; the reason does not
  // matter.
  await expect(api.outBatchPriceHistory(past)).rejects.toBeDefined()
  const [{ id: outBatchId }] = outBatches.all()
  await expect(personlOrderBatchDetail({ outBatchId })).rejects.toBeDefined()
  await expect(productionApi.personlOrderBatchDetailCraft({ outBatchId })).rejects.toBeDefined()
  await expect(api.outAppointList({ ...everything, num: '', factoryId: '' })).rejects.toBeDefined()
})
