/*
 * Keeps the classes of assets as flat rows that name their parent, and answers the class list with
 * the tree built from them.
 */
import { assetClassList } from '@/api/assetApi'
import type { AssetClass } from '@/domain/approvals/assetPurchase'
import { Records } from '../records'
import { answer } from '../server'

interface StoredClass {
  id: number
  name: string
  /** 0 for those at the top. */
  parentId: number
}

/**
 * The parentId values count on ids given in this order, from 1.
 */
export const assetClasses = new Records<StoredClass>(() => [
  { name: '办公设备', parentId: 0 },
  { name: '生产设备', parentId: 0 },
  { name: '低值易耗品', parentId: 0 },
  { name: '打印机', parentId: 1 },
  { name: '电脑', parentId: 1 },
  { name: '缝纫机', parentId: 2 },
  { name: '剪刀', parentId: 3 },
])

/**
 * Calls itself with the id of each row found: below(0) nests 打印机 and 电脑 under 办公设备, and a class
 * without subclasses gets an empty child array, which ends the descent.
 */
const below = (parentId: number): AssetClass[] =>
  assetClasses.inOrder((each) => each.parentId === parentId).map(({ id, name }) => ({ id, name, child: below(id) }))

answer(assetClassList, () => below(0))
