// Registered work that is paid by the settlements of wages: none of it twice.
import { applicationType } from '@/domain/approvals/application'
import { idsOf } from '@/domain/approvals/process'
import { sumBy } from '@/domain/arithmetic'
import type { WageSettlement } from '@/domain/finance/wages'
import { applications, isPaid, isRunning, processIdOf, type StoredApplication } from '../approvals/applications'
import { keepTurn, nobody, stations } from '../approvals/next'
import { nameOf } from '../people/accounts'
import { feiSteps } from '../production/pieceWork/feiSteps'
import { hearTakenBack, registers, settledBy, takenBackSince } from '../production/pieceWork/registers'
import { Refusal } from '../refusal'

const linesOf = ({ fields }: Pick<StoredApplication, 'fields'>) => (fields as WageSettlement).settlementList
const registersOf = ({ registerIds = '' }: { registerIds?: string }) => idsOf(registerIds).map(Number)
const registersIn = (application: StoredApplication) => linesOf(application).flatMap(registersOf)
const piecesOf = (ids: number[]) => sumBy(ids, (id) => registers.get(id).quantity)

const isWages = ({ type }: StoredApplication) => type === applicationType.wages

/** The ids of all that running and paid settlements pay. */
const settledRegisters = (except?: StoredApplication) =>
  new Set(applications.all((each) => each !== except && isWages(each) && isRunning(each)).flatMap(registersIn))

settledBy(settledRegisters)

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
  if (twice.length) throw new Refusal(`其中${piecesOf(twice)}件尾部登记已结算，请重新查询`)
  const fault = faultInCounts(application)
  if (fault) throw new Refusal(`${fault}，请重新查询`)
}

/** What isn't paid by it could never be settled, and nobody is paid for what has been taken back meanwhile. */
export function faultInCounts(application: StoredApplication) {
  for (const line of linesOf(application)) {
    const ids = registersOf(line)
    const pieces = piecesOf([...ids, ...takenBackSince(ids)])
    if (ids.length && pieces !== Number(line.settlementNumber)) return `件数与尾部登记的${pieces}件不一致`
  }
}

/** Whoever has settled somebody's wages hears how many paid pieces were taken back, until other wages take them off. */
export function tellOverpaid(employee: number) {
  const isPaidTo = (each: StoredApplication) => each.fields.employUserId === employee && isPaid(each)
  const told = new Set<number>()
  for (const wages of applications.all((each) => isWages(each) && isPaidTo(each))) {
    const takenBack = takenBackSince(registersIn(wages)).filter((id) => !told.has(id))
    takenBack.forEach((id) => told.add(id))
    const pieces = `${nameOf(employee)} ${-piecesOf(takenBack)}件`
    keepTurn(stations.overpaid, processIdOf(wages), takenBack.length > 0, pieces, nobody, [wages.userId])
  }
}

hearTakenBack(tellOverpaid)
