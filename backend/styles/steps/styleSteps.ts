// The production steps of each style, and what they cost in the company's own workshop.
import * as api from '@/api/production/productionApi'
import { isGroupedAmount, isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { stpeType } from '@/domain/production/options'
import { stepTypes } from '@/domain/production/order'
import type { StepStyle, StepStyleFilter } from '@/domain/styles/prices/pricedStyle'
import { stepRights, usualStep, type PieceRates, type SentStyleStep, type StyleStep } from '@/domain/styles/steps'
import type { Style } from '@/domain/styles/style'
import { numberBy, numberIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { pageOf, Records, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, demand, type Sent } from '../../server'
import { fitsPricing, pricedStyle } from '../prices/pricedStyles'
import { seesRates, seesStepPrices } from '../rights'
import { styles } from '../styles'
import { craftsFor, craftsOf } from './crafts'
import { librarySteps } from './stepLibrary'

/** The steps that every style has, as they are copied from the library. */
const usualSteps = (categoryId: number) =>
  librarySteps
    .inOrder(({ isDefault }) => isDefault === usualStep)
    .map(({ id, name, type, price, time, technical, isOpen, isCount }, place, steps): Omit<StyleStep, 'id'> => {
      // Counts the steps of the same type up to and including this one, so each type is numbered
      // from 1. If 裁剪, 合肩缝 and 上领 follow each other, they get 1, 1 and 2, as the first is of
      // another type.
      const sort = steps.slice(0, place + 1).filter((step) => step.type === type).length
      return { categoryId, name, type, price, time, technical, isOpen, isCount, sort, memo: '', templateStepId: id }
    })

/**
 * These are copies taken when the records are made. Later changes in the library do not reach
 * them, except for prices through synchronousPrice, which finds the source by templateStepId.
 */
export const styleSteps = new Records<StyleStep>(() => [1, 2, 3, 4, 5].flatMap(usualSteps))

/** So a new style begins. */
export const giveUsualSteps = (style: number) => usualSteps(style).forEach((step) => styleSteps.add(step))

/**
 * The place of a type in this list is its place in the work. A type missing from it would have
 * index -1 and come before all others.
 */
const typeOrder: number[] = stpeType().map(({ value }) => value)

/** In the order of the work. */
export const stepsOf = (style: number) =>
  styleSteps
    .all(({ categoryId }) => categoryId === style)
    .sort((one, other) => typeOrder.indexOf(one.type) - typeOrder.indexOf(other.type) || one.sort - other.sort)

type Rates = PieceRates & { id: number; categoryId: number }

/**
 * Derives the combined rates from the whole and the part for bed. With 6 and 1, carTailWages is 5,
 * carWages is 4 and bedCarWages is 5. The last two each leave out a fixed 1.
 */
const rates = (categoryId: number, wages: number, bedWages: number, wagesStatus: 0 | 1 = 1) => ({
  categoryId,
  wages,
  bedWages,
  carTailWages: wages - bedWages,
  carWages: wages - bedWages - 1,
  bedCarWages: wages - 1,
  priceMemo: '',
  wagesStatus,
})

const pieceRates = new Records<Rates>(() => [
  rates(1, 6, 1),
  rates(2, 12, 2),
  rates(3, 18, 3),
  rates(4, 15, 2, 0),
  rates(5, 16, 2),
])

/**
 * Undefined for a style whose rates were never saved. Callers have to decide what that means:
 * stepStyle shows zeros, categoryWages answers null.
 */
export const ratesOf = (style: number) => pieceRates.find(({ categoryId }) => categoryId === style)

/** Which styles get which steps is told by their class. */
const stepTemplates = new Records<{ id: number; name: string; classId: number }>(() => [
  { name: 'T恤标准工序', classId: 2 },
  { name: '衬衫标准工序', classId: 3 },
  { name: '外套标准工序', classId: 4 },
])

answer(api.typeList, () => stepTemplates.inOrder(), 'categoryPriceManage')

/**
 * Zeros stand for rates that nobody has saved, the blanks of unpriced for rates that the caller
 * may not see.
 */
const noRates: PieceRates = {
  wages: 0,
  bedWages: 0,
  carTailWages: 0,
  carWages: 0,
  bedCarWages: 0,
  priceMemo: '',
  wagesStatus: 0,
}

const unpriced = { wages: '', bedWages: '', carTailWages: '', carWages: '', bedCarWages: '' } as const

/**
 * Seeing is decided type by type, so one caller may see the price of one step of a style and not
 * of the next.
 */
const seesStep = (caller: Caller, type: number) => caller.may(stepRights[type].see) || caller.may('outOrderLookPrice')

function stepStyle(style: Style, caller: Caller): StepStyle {
  // The order of the spreads matters. The rates record has an id of its own, so the fields of the
  // style come after it, and the blanks come last to cover the rates. The memo and wagesStatus are
  // not among the blanks and stay visible.
  return {
    ...(ratesOf(style.id) ?? noRates),
    ...pricedStyle(style),
    ...(!seesStepPrices(caller) && unpriced),
    steps: stepsOf(style.id).map((step) => (seesStep(caller, step.type) ? step : { ...step, price: '' })),
    craftSteps: craftsFor(caller, style.id),
  }
}

/** Has one of these crafts of the library. */
const hasCraft = (style: Style, stepIds: string) =>
  stepIds.split(',').some((id) => {
    // A style's craft keeps no id of the library step, so the two are matched by name and type
    // together. One match among the ids is enough.
    const { name, type } = librarySteps.get(id)
    return craftsOf(style.id).some((craft) => craft.name === name && craft.type === type)
  })

answer(
  api.categoryStepList,
  (sent: Partial<Sent<StepStyleFilter>> & Paging, caller) => {
    const { id, stepTypeId, stepIds } = sent
    // An absent filter lets every style through. stepTypeId is the id of a template, not of a step
    // type: it is exchanged for the template's class, which has to be among the classes of the
    // style.
    const found = styles
      .all((style) => (!id || style.id === Number(id)) && fitsPricing(sent, style))
      .filter(({ classes }) => !stepTypeId || classes.includes(stepTemplates.get(stepTypeId).classId))
      .filter((style) => !stepIds || hasCraft(style, stepIds))
    return pageOf(found, sent).map((style) => stepStyle(style, caller))
  },
  byRecord,
)

/** The whole list of a style. Prices that the sender may not see stay as they were. */
answer(
  api.saveCategoryStep,
  ({ steps }, caller) => {
    // The whole list is parsed and its prices are checked before any record changes, so a bad
    // price in the last step leaves the style untouched.
    const sent = (JSON.parse(steps) as SentStyleStep[]).map((step) => ({
      ...step,
      price: numberBy(isUnsigned, step.price),
    }))
    if (!sent.length) throw new Refusal('请添加工序')
    if (sent.some(({ name }) => !name)) throw new Refusal('请输入工序名称')
    // The first step tells which style is meant, and every step is then saved under that style,
    // whatever the others say.
    const style = styles.get(sent[0].categoryId)
    const kept = stepsOf(style.id)
    const isKept = ({ id }: StyleStep) => sent.some((step) => isSameCode(step.id, id))
    // What is no longer in the sent list is removed, so a sender has to send all steps and not
    // only the changed ones.
    kept.filter((step) => !isKept(step)).forEach(({ id }) => styleSteps.remove(id))
    for (const { id, price: typed, ...told } of sent) {
      // Looks only among the steps of this style. A step without an id, or with one that is not
      // found here, is added as new. The id is split off above so that it does not travel into the
      // fields.
      const step = kept.find((each) => isSameCode(each.id, id))
      // A sender who may not see a price got it blank from stepStyle and sends the blank back;
      // taking it would erase the real price. The type tested is the stored one, read before
      // Object.assign may change it. A new step has nothing to keep and takes what was typed.
      const price = step && !seesStep(caller, step.type) ? step.price : typed
      const fields = { ...told, price, categoryId: style.id }
      if (step) Object.assign(step, fields)
      else styleSteps.add(fields)
    }
  },
  'categoryStepSave',
)

/** Prices follow the library again, where the steps came from it and have one there. */
answer(
  api.synchronousPrice,
  ({ categoryId }) => {
    // Without a categoryId this goes through the steps of all styles.
    for (const step of styleSteps.all((each) => !categoryId || each.categoryId === Number(categoryId))) {
      const source = librarySteps.find(({ id }) => id === step.templateStepId)
      // An empty price counts as 0 here, so a library step without a price leaves the style's own
      // alone. A 合肩缝 changed to 0.5 in a style goes back to 0.35 if the library still says so.
      if (source && Number(source.price)) step.price = source.price
    }
  },
  'productionStepSynchronousPrice',
)

answer(
  api.updateWages,
  (sent) => {
    const { id: categoryId } = styles.get(sent.id)
    const amount = (typed: string) => {
      if (!isGroupedAmount(typed)) throw new Refusal('能输入正整数和正小数，不为空格')
      // The separators have to go first, for Number gives NaN on text with commas: 1,200.5 becomes
      // 1200.5.
      return Number(typed.replace(/,/g, ''))
    }
    const typed = {
      wages: amount(sent.wages),
      bedWages: amount(sent.bedWages),
      carTailWages: amount(sent.carTailWages),
      carWages: amount(sent.carWages),
      bedCarWages: amount(sent.bedCarWages),
      priceMemo: sent.priceMemo,
    }
    const kept = ratesOf(categoryId)
    // Approved rates are locked until updateWagesStatus sets them back to 0. Rates saved for the
    // first time start unapproved.
    if (kept?.wagesStatus) throw new Refusal('工价已审核，请先取消审核')
    if (kept) Object.assign(kept, typed)
    else pieceRates.add({ ...typed, categoryId, wagesStatus: 0 })
  },
  'categoryUpdateWages',
)

answer(
  api.updateWagesStatus,
  ({ id, wagesStatus }, caller) => {
    // Approving and taking it back need different rights, so the right depends on what is asked
    // for.
    demand(caller, wagesStatus === '1' ? 'categoryUpdateWagesStatus' : 'categoryCancelWagesStatus')
    const kept = ratesOf(Number(id))
    // Wages of 0 are refused like a missing record, so only rates with an amount can be approved.
    if (!kept?.wages) throw new Refusal('请先保存工价')
    kept.wagesStatus = wagesStatus === '1' ? 1 : 0
  },
  byRecord,
)

answer(
  api.categoryWages,
  ({ id }, caller) => {
    const kept = ratesOf(Number(id))
    if (!kept) return null
    // The blanks are spread after the record in order to cover its amounts, and the memo is taken
    // out for every caller. Whether the rates are approved is still told.
    const { priceMemo: _memo, ...told } = { ...kept, ...(!seesRates(caller) && unpriced) }
    return told
  },
  byRecord,
)

/** How many of its steps have no price yet, whose work is paid by the piece. */
answer(
  api.priceIsZero,
  ({ categoryId }) => {
    const paidTypes: number[] = [stepTypes.cutting, stepTypes.tail, stepTypes.inspection]
    const isPaid = ({ type }: StyleStep) => paidTypes.includes(type)
    // An empty price and a price of 0 both count as missing. Workshop steps are not in paidTypes,
    // so one without a price does not raise the number.
    return stepsOf(Number(categoryId)).filter((step) => isPaid(step) && !numberIn(String(step.price))).length
  },
  'productionPuttingList',
)
