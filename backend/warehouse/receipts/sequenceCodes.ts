// The codes that are printed before anything has come, and stuck on strips later.
import { printSequence } from '@/api/production/productionApi'
import * as depot from '@/api/warehouse/depotApi'
import * as stock from '@/api/warehouse/stockApi'
import { isSequenceCode } from '@/domain/codes/garmentCodes'
import { isPositiveWhole } from '@/domain/numberRules'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { now } from '../../time'
import { strips } from '../purchases/strips'

/**
 * The most codes for one request; exactly this many are still allowed.
 */
const most = 1000

/**
 * Kept only for its running ids, which make the codes unique.
 */
const codes = new Records()

answer(
  printSequence,
  ({ quantity }) => {
    // Both checks come before the first id is used up.
    if (!isPositiveWhole(quantity)) throw new Refusal('请输入正整数')
    if (Number(quantity) > most) throw new Refusal(`每次最多打印${most}个序列号`)
    const year = now().slice(0, 4)
    // Id 42 becomes the four digits of the year followed by 00000042, twelve digits in all.
    return Array.from({ length: Number(quantity) }, () => year + String(codes.add({}).id).padStart(8, '0'))
  },
  'printGenerateSequence',
)

const bindSequence = ({ num, refId }: { num: string; refId: string }) => {
  if (!isSequenceCode(num)) throw new Refusal('请扫正确的序列号二维码')
  const holder = strips.find((each) => each.sequenceNum === num)
  // A code belongs to one strip at most. Scanning it again for the same strip passes.
  if (holder && holder.id !== Number(refId)) throw new Refusal(`该序列号已绑定条数 ${holder.num}`)
  // A strip that had another code loses it to the new one.
  strips.get(refId).sequenceNum = num
}

answer(depot.bindingSequence, bindSequence, ['majorsEntry', 'majorsStock'])
answer(stock.bindingSequence, bindSequence, ['majorsEntry', 'majorsStock'])
