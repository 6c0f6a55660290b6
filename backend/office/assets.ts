import { Records } from '../records'

export interface Asset {
  id: number
  name: string
  /** 0 idle, 1 in use, 2 on loan, 3 disposed of. */
  assetStatus: 0 | 1 | 2 | 3
  /** The member who has it. */
  holderId: number
}

export const assets = new Records<Asset>(() => [{ name: '手持扫描终端', assetStatus: 2, holderId: 7 }])
