// Registered work that is paid by the settlements of wages: none of it twice.
import { applicationType } from '@/domain/approvals/application'
import { sumBy } from '@/domain/arithmetic'
import type { WageSettlement } from '@/domain/finance/wages'
import { applications, isRunning, type StoredApplication } from '../approvals/applications'
import { feiSteps } from '../production/pieceWork/feiSteps'
import { registers } from '../production/pieceWork/registers'
import { Refusal } from '../refusal'

const registersIn = ({ fields }: Pick<StoredApplication, 'fields'>) =>
  (fields as WageSettlement).settlementList.flatMap(({ registerIds }) =>
    (registerIds ?? '').split(',').filter(Boolean).map(Number),
  )

const isWages = ({ type }: StoredApplication) => type === applicationType.wages

/** The ids of all that running and paid settlements pay. */
export const settledRegisters = (except?: StoredApplication) =>
  new Set(applications.all((each) => each !== except && isWages(each) && isRunning(each)).flatMap(registersIn))

function workerOf(registerId: number) {
  const { entry, feiStepId } = registers.get(registerId)
  return entry?.userId ?? feiSteps.get(feiStepId).userId
}

/** What somebody else settles, or another line, can't be settled here. */
export function demandUnsettled(application: StoredApplication) {
  if (registersIn(application).some((id) => workerOf(id) !== application.fields.employUserId))
    throw new Refusal('数据不存在')
  const settled = settledRegisters(application)
  const own = registersIn(application)
  const twice = own.filter((id, place) => settled.has(id) || own.indexOf(id) < place)
  const pieces = sumBy(twice, (id) => registers.get(id).quantity)
  if (twice.length) throw new Refusal(`其中${pieces}件尾部登记已结算，请重新查询`)
}
