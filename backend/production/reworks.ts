// Rework that the workshop orders on its bundles.
import { reworkBatchAdd } from '@/api/productionApi'
import { faultInRework, type ReworkLine } from '@/domain/production/rework'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { tickets } from './floor'

export const workshopReworks = new Records<{ id: number; feiId: number; lines: ReworkLine[] }>()

answer(
  reworkBatchAdd,
  ({ feiId, step }) => {
    const lines = JSON.parse(step) as ReworkLine[]
    const fault = lines.length ? faultInRework(lines) : '请选择返工工序'
    if (fault) throw new Refusal(fault)
    workshopReworks.add({ feiId: tickets.get(feiId).id, lines })
    return null
  },
  'reworkBatchCarAdd',
)
