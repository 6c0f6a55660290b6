// What was bought is entered into the ledger bit by bit: the to-do names what is left, and ends with the last of it.
import { applicationType } from '@/domain/approvals/application'
import type { AssetLine } from '@/domain/approvals/kinds/assetPurchase'
import { sumBy } from '@/domain/arithmetic'
import { isSameCode } from '@/domain/options'
import { applications, kinds, type StoredApplication } from '../../approvals/applications'
import { endTurn, openTurns, stations } from '../../approvals/next'
import type { Caller } from '../../people/sessions'
import { Records } from '../../records'
import { isFixed, type StoredAsset } from './assets'

/** Of the line at a place in an application. */
const entries = new Records<{ id: number; applicationId: number; place: number; quantity: number }>()

const leftOf = ({ id, fields }: StoredApplication) =>
  (fields.assetBuyList as AssetLine[]).map((line, place) => {
    const entered = entries.all((each) => each.applicationId === id && each.place === place)
    return { ...line, quantity: Number(line.quantity) - sumBy(entered, 'quantity') }
  })

type Left = ReturnType<typeof leftOf>[number]

const isNamed = (line: Left, { name }: StoredAsset) => line.assetName === name

/** Its keeper has put the name right. */
const isLike = ({ assetClassId, assetModel, amount }: Left, { classId, model, price }: StoredAsset) =>
  !!(assetModel || amount) &&
  isSameCode(assetClassId, classId) &&
  assetModel === model &&
  Number(amount) === Number(price)

/** The first purchase that still waits for such a thing is meant. */
export function enterBought(asset: StoredAsset, quantity: number, caller: Caller) {
  const waiting = applications
    .inOrder(({ id, type }) => type === applicationType.assets && openTurns(stations.newAssets, id).length > 0)
    .flatMap((bought) => leftOf(bought).map((line, place) => ({ bought, line, place })))
    .filter(({ line }) => line.quantity > 0 && Number(line.assetType) === asset.type)
  const found = waiting.find(({ line }) => isNamed(line, asset)) ?? waiting.find(({ line }) => isLike(line, asset))
  if (!found) return
  const { bought, place } = found
  const { id: applicationId, fields } = bought
  entries.add({ applicationId, place, quantity: isFixed(asset) ? 1 : quantity })
  const assetBuyList = leftOf(bought).filter((line) => line.quantity > 0)
  if (!assetBuyList.length) return endTurn(stations.newAssets, applicationId, caller)
  const content1 = kinds[applicationType.assets]!.summary!({ ...fields, assetBuyList }).join('\n')
  openTurns(stations.newAssets, applicationId).forEach((toDo) => Object.assign(toDo, { content1 }))
}
