// The lines of out orders are filled, issued, and taken back.
import * as depot from '@/api/depotApi'
import * as api from '@/api/productionApi'
import type { Id } from '@/domain/codes/scannedCode'
import { outTypes, picksIn, returnStatuses, type OutLine } from '@/domain/warehouse/outOrder'
import { outRules } from '@/domain/warehouse/outRules'
import { goodsFamilies, goodsKinds } from '@/domain/warehouse/stock'
import type { Caller } from '../../people/sessions'
import { together } from '../../records'
import { Refusal } from '../../refusal'
import { answer, demand } from '../../server'
import { portion } from '../stock/stock'
import {
  addOutLine,
  isIssued,
  issueAll,
  linesOf,
  lotsFor,
  orderOf,
  outLines,
  outOrders,
  revokeIssues,
  type Choice,
} from './outOrders'
import { takeFeesBack } from './replenishmentFees'

interface SentLine {
  id?: Id
  outOrderId: Id
  refId?: Id
  goodsId?: Id
  materialId?: Id
  quantity?: Id
  outSourceNumber?: Id
  addQuantity?: Id
  memo?: string
  numberStr?: string | []
  status?: Id
}

/** Fields that are not sent stay as they are. */
function fill(line: OutLine, { quantity, addQuantity, memo, numberStr }: SentLine) {
  if (isIssued(line)) return
  if (numberStr !== undefined) line.picks = picksIn(numberStr)
  if (quantity !== undefined) line.quantity = Number(quantity) || 0
  if (addQuantity !== undefined) line.asked = Number(addQuantity) || 0
  if (memo !== undefined) line.memo = memo
}

const sentLines = (json: string) => JSON.parse(json) as SentLine[]

answer(api.returnGoodsUpdate, ({ jsonStr }, caller) => {
  for (const sent of sentLines(jsonStr)) {
    if (!sent.id) continue
    const line = outLines.get(sent.id)
    if (orderOf(line).type === outTypes.garmentReturn) demand(caller, 'outDetailAdd')
    fill(line, sent)
  }
})

/** Of a putting-out: how much of the materials or the packaging goes out, and from where. */
const savePutOut = ({ jsonStr }: { jsonStr: string }) => {
  for (const { outSourceNumber, ...sent } of sentLines(jsonStr)) {
    const line = outLines.get(sent.id!)
    fill(line, orderOf(line).type === outTypes.putOut ? { ...sent, quantity: outSourceNumber } : sent)
  }
}

answer(api.outMajorsUpdate, savePutOut)
answer(api.outMaterialUpdate, savePutOut)

const packaging = { depotType: goodsFamilies.packaging, kind: goodsKinds.sound } as const

/** Known lines are filled, the others are new. */
function saveOrAdd(sent: SentLine, thing: Pick<OutLine, 'depotType' | 'kind'>) {
  const refId = Number(sent.goodsId || sent.materialId || sent.refId)
  if (!refId && !sent.id) throw new Refusal('请选择品名/编码')
  const line = sent.id ? outLines.get(sent.id) : addOutLine(outOrders.get(sent.outOrderId).id, { ...thing, refId })
  if (!isIssued(line)) line.refId = refId || line.refId
  fill(line, sent)
  return line
}

answer(api.returnGoodsAddMajor, ({ details }) => {
  for (const sent of sentLines(details)) saveOrAdd(sent, { depotType: goodsFamilies.materials, kind: goodsKinds.sound })
})

function remove(line: OutLine) {
  if (isIssued(line)) throw new Refusal('已出库的数据不能删除')
  outLines.remove(line.id)
}

answer(api.returnGoodsDelete, ({ ids }) => outLines.named(ids).forEach(remove))

/** Sends all lines: an open one that is missing was deleted. */
answer(
  api.outCommonDetailMaterialSave,
  ({ details }) => {
    const sent = sentLines(details)
    const kept = sent.map((each) => saveOrAdd(each, packaging).id)
    const gone = sent.length ? linesOf(sent[0].outOrderId).filter((line) => !kept.includes(line.id)) : []
    gone.filter((line) => !isIssued(line)).forEach(remove)
  },
  'materialCommonDetailSave',
)

answer(
  api.outMaterialAdd,
  ({ jsonStr }) => {
    for (const { outSourceNumber, refId: _line, ...sent } of sentLines(jsonStr)) {
      if (String(sent.status) !== returnStatuses.deleted)
        saveOrAdd({ ...sent, addQuantity: outSourceNumber }, packaging)
      else if (sent.id) remove(outLines.get(sent.id))
    }
  },
  'materialCommonDetailSave',
)

const kindOf = (outOrderId: Id) => outRules[outOrders.get(outOrderId).type].defects ?? goodsKinds.sound

answer(
  depot.outProductSave,
  ({ details }) => {
    for (const sent of sentLines(details))
      saveOrAdd(sent, { depotType: goodsFamilies.garments, kind: kindOf(sent.outOrderId) })
  },
  'outDetailProductSave',
)

// Issuing and taking back.

interface SentIssue {
  id?: Id
  ids?: Id
  stripIds?: string
  numberStr?: string | []
}

const issue = ({ jsonStr }: { jsonStr: string }, caller: Caller) =>
  issueAll(
    (JSON.parse(jsonStr) as SentIssue[]).map(({ id, ids, stripIds = '', numberStr }): [OutLine, Choice] => [
      outLines.get((id ?? ids)!),
      { picks: picksIn(numberStr), stripIds: stripIds.split(',').filter(Boolean).map(Number) },
    ]),
    caller,
  )

answer(api.outMajorsConfirm, issue)
answer(api.returnGoodsReturnConfirm, issue)
answer(api.returnGoodsApplyUseOut, issue)
answer(api.outMaterialsConfirm, issue, 'outCommonMaterialConfirm')
answer(api.returnGoodsMaterialOutConfirm, issue, 'outCommonMaterialConfirm')
answer(api.outCommonDetailMaterialConfirmOutNew, issue, 'outCommonMaterialConfirm')

const issueProducts = ({ details }: { details: string }, caller: Caller) => issue({ jsonStr: details }, caller)

answer(depot.outProductConfirmOut, issueProducts, 'outDetailProductConfirmOut')
answer(depot.inferiorSampleConfirmOut, issueProducts, 'outDetailProductConfirmOut')
answer(depot.inferiorWeibuConfirmOut, issueProducts, 'outDetailProductConfirmOut')

/** Garments that go back to their supplier are taken wherever they lie. */
answer(
  depot.productOutConfirm,
  ({ ids }, caller) =>
    issueAll(
      ids.split(',').map((id) => {
        const line = outLines.get(id)
        const picks = portion(lotsFor(line), line.quantity).map(({ depotDetailId, quantity }) => ({
          depotDetailId,
          quantity,
        }))
        return [line, { picks, stripIds: [] }]
      }),
      caller,
    ),
  'outDetailConfirm',
)

function revoke({ ids }: { ids: string }) {
  const lines = outLines.named(ids)
  return together(() => {
    takeFeesBack(lines)
    return revokeIssues(lines)
  })
}

answer(api.outOrderRevoke, revoke)
answer(api.outOrderRevokeMaterial, revoke)
answer(depot.outOrderRevoke, revoke, 'outOrderRevokeProduct')
answer(depot.outOrderRevokeProduct, revoke, 'outOrderRevokeProduct')
