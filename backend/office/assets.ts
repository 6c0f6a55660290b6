/*
 * Holds one sample asset, a scanner already on loan to a member, together with the status codes
 * its record uses.
 */
import type { CodeOf } from '@/domain/options'
import { Records } from '../records'

export const assetState = { idle: 0, inUse: 1, onLoan: 2, disposed: 3 } as const

export interface Asset {
  id: number
  name: string
  assetStatus: CodeOf<typeof assetState>
  /** The member who has it. */
  holderId: number
}

export const assets = new Records<Asset>(() => [{ name: '手持扫描终端', assetStatus: assetState.onLoan, holderId: 7 }])
