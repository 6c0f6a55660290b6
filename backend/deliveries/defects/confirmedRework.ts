// Rework that the company has counted: it goes back to the factory that made the goods.
import * as api from '@/api/production/productionApi'
import { sumBy } from '@/domain/arithmetic'
import type { ReturnedPieces, ReworkConfirmation } from '@/domain/deliveries/defects/returnNote'
import { isPositiveWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { openOrDone } from '@/domain/states'
import { figureIn, listed } from '../../formFields'
import { factories } from '../../partners/factories'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus, styles } from '../../styles/styles'
import { isWithin } from '../../time'
import {
  faultLines,
  returnable,
  reworkConfirmationOf,
  reworkConfirmations,
  type StoredReworkConfirmation,
} from './faults'
import { unconfirmed } from './foundRework'
import { openOf, recountRework, returnedOf, returnGoods, returnLines } from './returns'
import { asRework, bySku, fits, isAsked, type Query } from './reworkLists'

/**
 * The confirmation's fields come after the spread, so its own quantity replaces any field of the
 * same name taken from the fault line. returnId is the id of the confirmation itself, the key by
 * which api.updateReturnQuantity looks it up again.
 */
function asConfirmation(confirmation: StoredReworkConfirmation): ReworkConfirmation {
  const { id, lineId, quantity, createTime } = confirmation
  return {
    ...asRework(faultLines.get(lineId)),
    returnId: id,
    quantity,
    returnedQuantity: returnedOf(confirmation),
    returnConfirmTime: createTime,
  }
}

/**
 * A confirmation can go back in several return lines and counts as signed once they are all
 * signed. The length check is needed because every() is true for an empty list: without it, rework
 * that was never returned would pass as signed.
 */
const isSigned = ({ id }: StoredReworkConfirmation) => {
  const own = returnLines.all(({ confirmationId }) => confirmationId === id)
  return own.length > 0 && own.every(({ signed }) => signed)
}

/**
 * Status filters compare two booleans, so the done code keeps the confirmations that fit and any
 * other code keeps the rest. With returnStatus done, a confirmation with 0 open pieces gives true
 * === true and stays, while one with 3 open gives true === false and drops out. An empty filter is
 * skipped.
 */
const confirmed = (query: Query) =>
  reworkConfirmations
    .all(({ createTime }) => isWithin(createTime, query.confirmTimeStart, query.confirmTimeEnd))
    .filter((each) => !query.returnStatus || isSameCode(query.returnStatus, openOrDone.done) === !openOf(each))
    .filter((each) => !query.signStatus || isSameCode(query.signStatus, openOrDone.done) === isSigned(each))
    .filter(({ lineId }) => isAsked(query.categoryId, skus.get(faultLines.get(lineId).skuId).categoryId))
    .filter(({ lineId }) => fits(query)(faultLines.get(lineId)))

answer(
  api.reworkConfirmedList,
  (sent) => {
    // openOf serves as the test here: 0 open pieces is falsy, so confirmations that were returned
    // in full drop out whatever the query asks.
    const waiting = confirmed(sent).filter(openOf)
    const rows = waiting.map((each) => {
      const { skuId } = faultLines.get(each.lineId)
      return { skuId, quantity: openOf(each), categoryId: skus.get(skuId).categoryId }
    })
    const found = [...new Set(rows.map(({ categoryId }) => categoryId))].map((categoryId) => ({
      categoryId,
      categoryName: styles.get(categoryId).name,
      skuList: bySku(rows.filter((row) => row.categoryId === categoryId)),
    }))
    // A page counts categories, not SKUs: each category carries its whole skuList.
    return pageOf(found, sent)
  },
  'deliveryRework',
)

answer(api.reworkConfirmedDetail, (sent) => confirmed(sent).map(asConfirmation), 'deliveryRework')

answer(
  api.updateReturnQuantity,
  ({ returnId, returnQuantity }) => {
    if (!isPositiveWhole(returnQuantity)) throw new Refusal('请输入确认数量(正整数)')
    recountRework(reworkConfirmations.get(returnId), Number(returnQuantity))
  },
  'modifyTheNumberOfConfirmations',
)

const confirmationAt = (lineId: string | number) => {
  const confirmation = reworkConfirmationOf(faultLines.get(lineId))
  if (!confirmation) throw new Refusal('数据不存在')
  return confirmation
}

answer(
  api.cancelConfirmRework,
  ({ reworkInferiorId }) => {
    const confirmation = confirmationAt(reworkInferiorId)
    // A single returned piece blocks the withdrawal. Return lines refer to the confirmation by its
    // id, so removing it then would leave them pointing at nothing.
    if (returnedOf(confirmation)) throw new Refusal('已退货的数据不能撤回')
    reworkConfirmations.remove(confirmation.id)
  },
  'cancelConfirmRework',
)

answer(
  api.deliveryReturnAdd,
  ({ factoryId, returnFlow, skuStr }, caller) => {
    // Lines with a typed quantity are resolved and checked before any goods move, so a missing
    // confirmation or a bad figure refuses the whole return.
    const typed = listed<ReturnedPieces>(returnFlow).map(({ reworkInferiorId, returnQuantity }) => ({
      confirmation: confirmationAt(reworkInferiorId),
      quantity: figureIn(returnQuantity, '请输入退货数量(正整数)', isPositiveWhole),
    }))
    // Several queries can find the same confirmation, and the set keeps it once. Typed lines are
    // then taken out, because their quantity takes precedence: with 10 pieces open and 4 typed, 4
    // go back, not 4 and another 10. This works by object identity, so both lookups must yield the
    // same stored object.
    const chosen = new Set(listed<Query>(skuStr).flatMap(confirmed).filter(openOf))
    typed.forEach(({ confirmation }) => chosen.delete(confirmation))
    const whole = [...chosen].map((confirmation) => ({ confirmation, quantity: openOf(confirmation) }))
    returnGoods(Number(factoryId), [...typed, ...whole], caller)
  },
  'deliveryReworkReturn',
)

/**
 * Both sums go through the list queries, whose ids are text, hence String().
 */
const toConfirm = (factoryId: number) => sumBy(unconfirmed({ factoryId: String(factoryId) }), returnable)
const toReturn = (factoryId: number) => sumBy(confirmed({ factoryId: String(factoryId) }), openOf)

answer(
  api.factoryReworkList,
  () =>
    factories.all().map(({ factoryId, name }) => ({
      factoryId,
      factoryName: name,
      quantity: toConfirm(factoryId) + toReturn(factoryId),
    })),
  'deliveryRework',
)

answer(
  api.reworkCount,
  ({ factoryId }) => ({
    notConfirm: toConfirm(Number(factoryId)),
    confirmed: toReturn(Number(factoryId)),
  }),
  'deliveryRework',
)
