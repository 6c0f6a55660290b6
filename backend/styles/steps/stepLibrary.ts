// The company's steps and crafts, from which styles and orders take theirs.
import * as productionApi from '@/api/production/productionApi'
import { craftSave, customDelete } from '@/api/styles/styleMaterialApi'
import { isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { stepTypes } from '@/domain/production/order'
import {
  faultInLibraryStep,
  isCraft,
  stepRights,
  usualStep,
  type LibraryStep,
  type SentLibraryStep,
  type StepClass,
} from '@/domain/styles/steps'
import { numberBy, numberIn } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { pageOf, Records } from '../../records'
import { Refusal } from '../../refusal'
import { isAmong } from '../../search'
import { answer, answerPartners, byRecord, demand, type Sent } from '../../server'
import { seesStepPrices } from '../rights'

/**
 * Steps point to these classes by id in commonCodeId, and an empty commonCodeId means that a step
 * is in no class.
 */
export const stepClasses = new Records<StepClass>(() => [
  { type: stepTypes.workshop, name: '平车' },
  { type: stepTypes.tail, name: '后道' },
])

/**
 * Gives a complete step from the few fields that are known. The extra fields are spread last, so
 * they replace the defaults; without them a step has no prices and is not among the usual ones.
 */
const newStep = (type: number, name: string, more: Partial<LibraryStep> = {}): Omit<LibraryStep, 'id'> => ({
  type,
  name,
  price: '',
  miPrice: '',
  time: '',
  technical: '',
  commonCodeId: '',
  isDefault: 0,
  isOpen: 0,
  isCount: 0,
  stepTypeId: -2,
  ...more,
})

/**
 * Marks a step as one that usualSteps in styleSteps.ts copies into a style. The two crafts at the
 * end of the library go without it, so no style gets them by itself.
 */
const usual = { isDefault: usualStep } as const

export const librarySteps = new Records<LibraryStep>(() => [
  newStep(stepTypes.cutting, '裁剪', { ...usual, price: 0.2, miPrice: 0.15, time: 40, technical: '刀口齐，不偏位' }),
  newStep(stepTypes.workshop, '合肩缝', { ...usual, price: 0.35, time: 55, technical: '加衬条', commonCodeId: 1 }),
  newStep(stepTypes.workshop, '上领', { ...usual, price: 0.5, time: 80, technical: '领口不起浪', commonCodeId: 1 }),
  newStep(stepTypes.workshop, '锁边', { ...usual, price: 0.4, time: 60 }),
  newStep(stepTypes.tail, '剪线头', { ...usual, price: 0.15, time: 30, commonCodeId: 2 }),
  newStep(stepTypes.tail, '整烫', { ...usual, price: 0.25, time: 45, technical: '中温', commonCodeId: 2 }),
  newStep(stepTypes.inspection, '查货', { ...usual, price: 0.2, time: 30 }),
  newStep(stepTypes.inspection, '包装', { ...usual, price: 0.18, time: 25 }),
  newStep(stepTypes.pieceCraft, '绣花'),
  newStep(stepTypes.garmentCraft, '水洗'),
])

/**
 * Whoever may see prices gets the stored step itself, anybody else a copy with blanks. Blanking
 * the step in place would wipe the price from the library.
 */
const priced = (step: LibraryStep, caller: Caller): LibraryStep =>
  seesStepPrices(caller) ? step : { ...step, price: '', miPrice: '' }

answerPartners(
  productionApi.stepeList,
  ({ type }, caller) => librarySteps.inOrder((step) => isAmong(type, step.type)).map((step) => priced(step, caller)),
  byRecord,
)

answer(
  productionApi.stepListByPage,
  (sent, caller) => {
    const { type, name = '', commonCodeId } = sent
    // An absent name becomes empty text, which every name includes, and an absent class skips the
    // second filter. So only the type is needed to get a list.
    const found = librarySteps
      .all((step) => step.type === Number(type) && step.name.includes(name))
      .filter((step) => !commonCodeId || step.commonCodeId === Number(commonCodeId))
    // The page is cut from what was found, not from the whole library, and prices are hidden only
    // on the steps of that page.
    return pageOf(found, sent).map((step) => priced(step, caller))
  },
  byRecord,
)

/**
 * Which right is needed to manage a step or a class depends on its type, and stepClasses.ts asks
 * here, too. A type without an entry in stepRights is refused first, since there would be no right
 * to ask for.
 */
export function demandType(caller: Caller, type: string | number) {
  const rights = stepRights[Number(type)]
  if (!rights) throw new Refusal('工序类型不存在')
  demand(caller, rights.manage)
}

/**
 * A name has to be unique within its type only. When a step is updated, its own id is passed as
 * the exception; without that, saving it under an unchanged name would be refused. The code goes
 * along with the refusal of a taken name, not with that of an empty one.
 */
function demandNewName(type: number, name: string, code?: number, except?: number) {
  if (!name) throw new Refusal('请输入工序名称')
  const taken = librarySteps.find((step) => step.type === type && step.name === name && step.id !== except)
  if (taken) throw new Refusal('已有相同名称的工序', code)
}

/**
 * Checks and converts what the form of a step sends, for adding as well as updating. It leaves out
 * miPrice: a new step then has the blank of newStep, while an updated one keeps what it had.
 */
function fieldsOf({ name, price, time, technical, commonCodeId, isDefault }: Sent<SentLibraryStep>) {
  const fault = faultInLibraryStep({ name, price, time })
  if (fault) throw new Refusal(fault)
  return {
    name,
    price: numberIn(price),
    time: numberIn(time),
    technical: technical ?? '',
    commonCodeId: commonCodeId ? stepClasses.get(commonCodeId).id : ('' as const),
    isDefault: isSameCode(isDefault, usualStep) ? usualStep : 0,
  } as const
}

answer(
  productionApi.stepCustomAdd,
  (sent, caller) => {
    demandType(caller, sent.type)
    // The checks and fieldsOf all run before the step is added, so a refusal leaves nothing half
    // done in the library.
    demandNewName(Number(sent.type), sent.name)
    librarySteps.add(newStep(Number(sent.type), sent.name, fieldsOf(sent)))
  },
  'productionStepManage',
)

answer(
  productionApi.stepCustomUpdate,
  (sent, caller) => {
    const step = librarySteps.get(sent.id)
    // The type is that of the stored step, and fieldsOf returns none, so an update cannot move a
    // step to another type.
    demandType(caller, step.type)
    demandNewName(step.type, sent.name, undefined, step.id)
    Object.assign(step, fieldsOf(sent))
  },
  byRecord,
)

/** Styles and orders keep their copies. */
answer(
  productionApi.stepCustomDelete,
  ({ id }, caller) => {
    // The step is read for its type while it still exists, for the right to remove it hangs on
    // that type.
    demandType(caller, librarySteps.get(id).type)
    librarySteps.remove(id)
  },
  byRecord,
)

/** Whoever sets up an order's steps adds what is missing. */
answer(
  productionApi.customAdd,
  ({ type, name, price, miPrice, isDefault }) => {
    demandNewName(Number(type), name, 10000)
    // Unlike the form of the library, this one sends miPrice as well, so both prices are checked
    // here and fieldsOf is not used.
    const prices = { price: numberBy(isUnsigned, price), miPrice: numberBy(isUnsigned, miPrice) }
    librarySteps.add(
      newStep(Number(type), name, { ...prices, isDefault: isSameCode(isDefault, usualStep) ? usualStep : 0 }),
    )
  },
  'productionStepSave',
)

answer(
  craftSave,
  ({ type, name }) => {
    // Only crafts can be added this way. They start without a price, and each style sets its own
    // when saveCrafts records them.
    if (!isCraft(type)) throw new Refusal('请选择工艺工序类别')
    demandNewName(Number(type), name, 10000)
    librarySteps.add(newStep(Number(type), name))
  },
  'categoryDraftEdit',
)

answer(
  customDelete,
  ({ id }) => {
    // The counterpart of craftSave: the stored type decides, so an ordinary step cannot be removed
    // with the right to edit drafts.
    if (!isCraft(librarySteps.get(id).type)) throw new Refusal('只能删除工艺工序')
    librarySteps.remove(id)
  },
  'categoryDraftEdit',
)
