// The strips of a delivery are measured and confirmed before they are booked into stock.
import * as depot from '@/api/warehouse/depotApi'
import { boughtQuantity } from '@/domain/warehouse/purchases/receipt'
import { faultInStrip, type Strip, type StripEntry } from '@/domain/warehouse/purchases/strip'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materials } from '../../styles/materials/materials'
import { purchaseOf } from '../purchases/purchases'
import { addStrip, strips } from '../purchases/strips'
import { hasComeIn } from './receipts'

/** A strip that can still be changed: what is in stock stays as it was received. */
function openStrip(id: string | number) {
  const strip = strips.get(id)
  if (hasComeIn(strip)) throw new Refusal('该条已入库，不能修改')
  return strip
}

function confirm(
  strip: Strip,
  { width, quantity, stockMeter, outMeter }: Omit<StripEntry, 'id' | 'purchaseRecordId' | 'majorsId'>,
) {
  const fault = faultInStrip(quantity, '入库数不能小于等于0', materials.get(strip.templateId).unit)
  if (fault) throw new Refusal(fault)
  const metres = { stockMeter: Number(stockMeter) || ('' as const), outMeter: Number(outMeter) || ('' as const) }
  Object.assign(strip, { stockWidth: width, stockQuantity: Number(quantity), ...metres })
}

/** The label of a strip that came unannounced reads like its neighbours': in the unit of the purchase. */
function unannouncedStrip({ purchaseRecordId, quantity, width }: StripEntry) {
  const { record, material } = purchaseOf(purchaseRecordId)
  const bought = boughtQuantity(quantity, material.unit)
  return addStrip(material.id, bought, { purchaseRecordId: record.id, width, unannounced: true })
}

answer(
  depot.majorsStripRefStorageAdd,
  (sent) => {
    for (const entry of JSON.parse(sent.strips) as StripEntry[]) {
      const strip = entry.id ? openStrip(entry.id) : unannouncedStrip(entry)
      confirm(strip, entry)
      strip.aveOutMeter = Number(entry.aveOutMeter) || ''
    }
  },
  'majorsStripRefStorageUpdate',
)

answer(
  depot.majorsStripRefStorageUpdate,
  ({ id, ...entry }) => confirm(openStrip(id), entry),
  'majorsStripRefStorageUpdate',
)

answer(
  depot.storageUpdateAveOutMeter,
  ({ ids, aveOutMeter }) => {
    for (const id of ids.split(',')) strips.get(id).aveOutMeter = Number(aveOutMeter)
  },
  'majorsStripRefStorageUpdate',
)

/** Without its confirmation a strip is announced as before. */
const unmeasured = { stockWidth: '', stockMeter: '', outMeter: '', aveOutMeter: '', stockQuantity: undefined } as const

answer(
  depot.storageDelete,
  ({ id }) => {
    const strip = openStrip(id)
    if (strip.stockQuantity && !strip.unannounced) Object.assign(strip, unmeasured)
    else strips.remove(strip.id)
  },
  'majorsStripStorageDelete',
)
