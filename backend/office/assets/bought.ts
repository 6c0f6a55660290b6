// What was bought is entered into the ledger bit by bit: the to-do names what is left, and ends with the last of it.
import { applicationType } from '@/domain/approvals/application'
import type { AssetLine } from '@/domain/approvals/kinds/assetPurchase'
import { sumBy } from '@/domain/arithmetic'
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

/** The first purchase that still waits for such a thing is meant. */
export function enterBought(asset: StoredAsset, quantity: number, caller: Caller) {
  const isIt = (line: { assetName: string; assetType: string; quantity: number }) =>
    line.quantity > 0 && line.assetName === asset.name && Number(line.assetType) === asset.type
  const bought = applications
    .inOrder(({ id, type }) => type === applicationType.assets && openTurns(stations.newAssets, id).length > 0)
    .find((each) => leftOf(each).some(isIt))
  if (!bought) return
  const { id: applicationId, fields } = bought
  entries.add({ applicationId, place: leftOf(bought).findIndex(isIt), quantity: isFixed(asset) ? 1 : quantity })
  const assetBuyList = leftOf(bought).filter((line) => line.quantity > 0)
  if (!assetBuyList.length) return endTurn(stations.newAssets, applicationId, caller)
  const content1 = kinds[applicationType.assets]!.summary!({ ...fields, assetBuyList }).join('\n')
  openTurns(stations.newAssets, applicationId).forEach((toDo) => Object.assign(toDo, { content1 }))
}
