// What kinds of assets there are, what each wants to know of them, and where they are kept.
import { assetAreaList, assetClassList } from '@/api/office/assetApi'
import type { AssetClass } from '@/domain/approvals/kinds/assetPurchase'
import { inputWay, type AssistItem } from '@/domain/assistItem'
import type { AssetArea } from '@/domain/office/asset'
import { Records } from '../../records'
import { answer, toAll } from '../../server'

interface Branch {
  id: number
  name: string
  /** 0 for those at the top. */
  parentId: number
}

/**
 * A class without items asks nothing extra of its assets; readers get an empty list for it from
 * itemsOfAssetClass.
 */
interface StoredClass extends Branch {
  items?: AssistItem[]
}

/**
 * Both ids get the same number, so a stored answer can be found again by either: the office's
 * entry form matches by assistItemId, the detail view by id.
 */
const item = (id: number, name: string, way: keyof typeof inputWay, must: 0 | 1, chooseItem = ''): AssistItem => ({
  id,
  assistItemId: id,
  name,
  inputWay: inputWay[way],
  must,
  chooseItem,
  content: '',
})

/**
 * The parent numbers count the rows from 1, so their order matters: 打印机 with parentId 1 hangs
 * under 办公设备, the first row. A new row put in between would shift the branches after it.
 */
export const assetClasses = new Records<StoredClass>(() => [
  { name: '办公设备', parentId: 0 },
  { name: '生产设备', parentId: 0 },
  { name: '低值易耗品', parentId: 0 },
  { name: '打印机', parentId: 1 },
  {
    name: '电脑',
    parentId: 1,
    items: [item(1, '序列号', 'text', 1), item(2, '系统', 'choice', 0, 'Windows,macOS'), item(3, '保修卡', 'files', 0)],
  },
  { name: '缝纫机', parentId: 2 },
  { name: '剪刀', parentId: 3 },
  { name: '扫描终端', parentId: 1 },
])

export const assetAreas = new Records<Branch>(() => [
  { name: '办公室', parentId: 0 },
  { name: '车间', parentId: 0 },
  { name: '仓库', parentId: 0 },
])

/**
 * Builds the tree from the flat rows by calling itself with the id of each row found. A row that
 * no other names as parent ends the descent with an empty child list.
 */
const below = (records: Records<Branch>, parentId = 0): (AssetClass & AssetArea)[] =>
  records.inOrder((each) => each.parentId === parentId).map(({ id, name }) => ({ id, name, child: below(records, id) }))

answer(assetClassList, () => below(assetClasses), toAll)
answer(assetAreaList, () => below(assetAreas), toAll)

/** A class with all that lie below it. */
export const classesWithin = (id: number): number[] => [
  id,
  ...assetClasses.all(({ parentId }) => parentId === id).flatMap((each) => classesWithin(each.id)),
]

export const itemsOfAssetClass = (id: number | string) => assetClasses.get(id).items ?? []
