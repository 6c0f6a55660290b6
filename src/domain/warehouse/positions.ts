// Depots, their positions, and what lies there.
import type { Id } from '../id'
import type { receiveWays } from '../styles/materials/material'
import type { CodeOf } from '../options'
import { goodsFamilies, type GoodsFamily, type GoodsKind, type StockedThing } from './goods'

export interface Depot {
  id: number
  name: string
  depotType: GoodsFamily
}

export interface Position {
  id: number
  depotId: number
  position: string
  /** The garment parts whose materials it is kept for, joined by ","; for all when empty. */
  part: string
  /** Which zone of the receiving area it belongs to. */
  zone?: number
}

/** As it is offered. */
export type PositionChoice = Pick<Position, 'id' | 'position'>

/** Where goods lie, as lists tell it: on a position, or in incoming stock, which is depot and position -1. */
export interface Place {
  depotId: number
  depotName: string
  depotDetailId: number
  position: string
}

export const incomingStock: Place = { depotId: -1, depotName: '进货仓', depotDetailId: -1, position: '暂存位' }

/** Ids as pages send them: incoming stock is position 0, under whatever name it comes. */
export const positionNamed = ({ depotId, depotDetailId }: { depotId?: Id; depotDetailId?: Id | null }) =>
  Number(depotId) === -1 ? 0 : Math.max(Number(depotDetailId) || 0, 0)

/** All that lies of something at one place. */
export interface PlacedGoods extends StockedThing, Place {
  number: number
  stripNumber: number
  createTime: string
  updateTime: string
}

/** What stations are told of goods on a position. */
export interface ToldGoods extends Place {
  goodsStockId: number
  code: string
  number: number
  /** Each family tells the id of its own goods. */
  skuId?: number
  templateId?: number
  materialId?: number
  unit?: number
  receiveWay?: CodeOf<typeof receiveWays>
  /** Where they are kept by strips, one of them. */
  majorStripId?: number
  majorsStripId?: number
  stripNum?: string
  orderId?: string
}

/** The same with what the station knows of them. */
export interface PlacedStrip extends ToldGoods {
  depotType: GoodsFamily
  receiveWay: CodeOf<typeof receiveWays>
  /** Of garments. */
  type?: GoodsKind
}

/** Empty fields let everything through; each list offers some of them. */
export interface PlacedGoodsFilter {
  code?: string
  categoryNum?: string
  /** The purchase order's number. */
  orderId?: string
  position?: string
  depotName?: string
  /** One of `materialTypes`. */
  majorType?: Id
  /** Joined by ",". */
  part?: string
  materialType?: Id
  classId?: Id
  createTimeStart?: string
  /** The day after the last one. */
  createTimeEnd?: string
  /** 1: only what is there. Three lists call it differently. */
  notIncludeZero?: Id
  notIncludeZeroCheck?: Id
  isZero?: Id
}

/** A strip where it lies. */
export interface StoredStrip {
  id: number
  majorStripId: number
  num: string
  number: number
  orderId: string
}

/** The depots that some receipts book into, where the company has set one. */
export interface DepotConfig {
  purchaseProduct: number | ''
  inferiorWeibu: number | ''
  inferiorSample: number | ''
}

/** What the user reads when a scanned position is not for his goods. */
export const foreignPosition = {
  [goodsFamilies.garments]: '请扫描成品仓位二维码',
  [goodsFamilies.materials]: '请扫描物料仓位二维码',
  [goodsFamilies.packaging]: '请扫描包材仓位二维码',
} satisfies Record<GoodsFamily, string>

/** Where goods lie already. */
export interface StoredAt {
  id: number
  position: string
  storedNum: number
}
