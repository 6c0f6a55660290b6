// The codes that are printed before anything has come, and stuck on strips later.
import { printSequence } from '@/api/production/productionApi'
import { isPositiveWhole } from '@/domain/numberRules'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { now } from '../../time'

const most = 1000

const codes = new Records()

answer(
  printSequence,
  ({ quantity }) => {
    if (!isPositiveWhole(quantity)) throw new Refusal('请输入正整数')
    if (Number(quantity) > most) throw new Refusal(`每次最多打印${most}个序列号`)
    const year = now().slice(0, 4)
    return Array.from({ length: Number(quantity) }, () => year + String(codes.add({}).id).padStart(8, '0'))
  },
  'printGenerateSequence',
)
