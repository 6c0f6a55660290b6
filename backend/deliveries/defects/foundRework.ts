// Rework that was found on delivered goods, until the company has counted what of it goes back to the factory.
import * as api from '@/api/production/productionApi'
import { reworkRransferList, reworkTransfer } from '@/api/production/productionTaskApi'
import type { ConfirmedPieces } from '@/domain/deliveries/defects/returnNote'
import { isWhole } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { openOrDone } from '@/domain/states'
import { listed } from '../../formFields'
import { factories } from '../../partners/factories'
import { nameOf } from '../../people/accounts'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { skus } from '../../styles/styles'
import { faultLines, finderOf, returnable } from './faults'
import { confirmRework } from './returns'
import { asRework, bySku, fits, goodsOfLine, isAsked, type Query } from './reworkLists'

/** Rework that nobody has confirmed yet. */
export const unconfirmed = (query: Query) =>
  faultLines
    .all((line) => line.kind === 'rework' && returnable(line) > 0)
    .filter((line) => !query.transferStatus || isSameCode(query.transferStatus, openOrDone.done) === !!line.transferred)
    .filter((line) => isAsked(query.createUser, finderOf(line)))
    .filter(fits(query))

answer(
  api.reworkNotConfirmList,
  (sent) => {
    const lines = unconfirmed(sent)
    // A Set keeps the order of insertion, so people appear in the order of their first matching
    // line. Pieces that the receipt found count for whoever signed for the delivery. The paging
    // below then counts people, not lines.
    const people = [...new Set(lines.map(finderOf))].map((userId) => ({
      userId,
      username: nameOf(userId),
      factoryId: Number(sent.factoryId),
      skuList: bySku(lines.filter((line) => finderOf(line) === userId).map(asRework)),
    }))
    return pageOf(people, sent)
  },
  'deliveryRework',
)

answer(api.reworkNotConfirmDetail, (sent) => unconfirmed(sent).map(asRework), 'deliveryRework')

answer(
  api.reworkNotConfirmFactory,
  (sent) => {
    // Several lines can belong to one factory. Filtering the factories by this set names each of
    // them once, in the order of the factories' own records.
    const ids = new Set(unconfirmed(sent).map((line) => goodsOfLine(line).factoryId))
    return factories
      .all(({ factoryId }) => ids.has(factoryId))
      .map(({ factoryId, name }) => ({ factoryId, factoryName: name }))
  },
  'deliveryRework',
)

answer(
  api.deliveryReturnSave,
  ({ returnStr, skuStr }) => {
    const typed = listed<ConfirmedPieces>(returnStr).map(({ reworkInferiorId, returnQuantity }) => {
      // An empty count is checked as 0, so a line may be sent without a figure.
      if (!isWhole(returnQuantity || 0)) throw new Refusal('请输入确认数量(正整数)')
      return { line: faultLines.get(reworkInferiorId), quantity: Number(returnQuantity) }
    })
    // Each entry of `skuStr` is a query of its own, and the set keeps a line once even if two of
    // them match it. A line with a typed count then leaves the set, or it would be confirmed
    // twice. This compares objects, so `get` and `all` have to hand out the same ones.
    const chosen = new Set(listed<Query>(skuStr).flatMap(unconfirmed))
    typed.forEach(({ line }) => chosen.delete(line))
    // Lines without a typed count are confirmed with all that can go back. If a worker found 5 and
    // then 8 pieces and 6 are still being reworked at home, the first line gives 0 and the second
    // 8 - 1 = 7.
    const asFound = [...chosen].map((line) => ({ line, quantity: returnable(line) }))
    if (!typed.length && !asFound.length) throw new Refusal('没有可确认的数据')
    confirmRework([...typed, ...asFound])
  },
  'deliveryReturnSave',
)

/** Grouped by factory, or by delivery (`type` 1). */
answer(
  reworkRransferList,
  ({ type, transferStatus, ...paging }) => {
    const rows = unconfirmed({ transferStatus }).map((line) => ({
      ...asRework(line),
      factoryName: goodsOfLine(line).factoryName,
      code: skus.get(line.skuId).code,
    }))
    const group = Number(type) === 1 ? 'deliveryNum' : 'factoryName'
    const groups = [...new Set(rows.map((row) => row[group]))].map((name) => {
      const detail = rows.filter((row) => row[group] === name)
      // The heading comes from the first row, so a group by factory shows the delivery number of
      // its first line only.
      return { factoryName: detail[0].factoryName, deliveryNum: detail[0].deliveryNum, detail }
    })
    return pageOf(groups, paging)
  },
  'moveRework',
)

answer(
  reworkTransfer,
  ({ ids }) => {
    const lines = faultLines.named(ids)
    // All lines are checked before the first one is marked, so a refusal leaves every one of them
    // as it was.
    if (lines.some((line) => line.kind !== 'rework' || line.transferred)) throw new Refusal('数据已移交，请刷新')
    lines.forEach((line) => (line.transferred = true))
  },
  'moveRework',
)
