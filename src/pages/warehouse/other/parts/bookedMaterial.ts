// A fabric or trim that comes in without a document.
import { accAdd, type Quantity } from '@/domain/arithmetic'
import type { Id } from '@/domain/id'
import type { CodeOf } from '@/domain/options'
import { receiveWays } from '@/domain/styles/materials/material'
import { isKilograms, isLength } from '@/domain/warehouse/units'
import type { BookedGoods } from './useBooking'

/** A strip as the receiver measures or counts it. */
export interface TypedStrip {
  width: string
  weight: string
  meter: string
  quantity: string
}

export interface BookedMaterial extends BookedGoods {
  supplier: Id
  supplierName: string
  templateId: Id
  templateName: string
  color: string
  unit: number
  receiveWay: CodeOf<typeof receiveWays>
  /** What really comes in. */
  inNumber: Quantity
  stripData: TypedStrip[]
}

export const blankMaterial = (): BookedMaterial => ({
  supplier: '',
  supplierName: '',
  templateId: '',
  templateName: '',
  color: '',
  unit: -1,
  receiveWay: receiveWays.quantity,
  number: 0,
  inNumber: 0,
  stripData: [],
  opeDesc: '',
  check: true,
})

/** Where a strip tells how much it is. */
export const measureField = (unit: number) => (isKilograms(unit) ? 'weight' : isLength(unit) ? 'meter' : 'quantity')

/** Takes the strips that were typed; rows that stayed blank are none. */
export function takeStrips(material: BookedMaterial, typed: TypedStrip[]) {
  const stripData = typed.filter((strip) => Object.values(strip).some(Boolean))
  const sum = stripData.reduce((total, strip) => accAdd(total, strip[measureField(material.unit)]), 0)
  Object.assign(material, { stripData, number: sum, inNumber: sum })
}

/** As it is sent. */
export function stockEntry({ templateId: id, inNumber, unit, opeDesc, receiveWay, stripData }: BookedMaterial) {
  const strips = receiveWay === receiveWays.strips ? stripData : []
  const stripList = strips.map((strip) => ({
    ...strip,
    majorsId: id,
    purchaseDetailId: -1,
    quantity: strip[measureField(unit)],
    type: 2,
  }))
  return { id, number: Number(inNumber), unit, opeDesc, stripList }
}
