// The company's short lists: colours, garment parts, compositions, reasons and the like.
import * as assets from '@/api/office/assetApi'
import { commonCodeList } from '@/api/styles/styleMaterialApi'
import { isSameCode } from '@/domain/options'
import { codeType, mainFabric, type CommonCode, type CommonCodeSearch } from '@/domain/styles/commonCode'
import { Records } from './records'
import { answer, type Sent, toAll } from './server'

/**
 * Names are parted at spaces, so none can contain one: 'A区 B区' makes two entries of the same type,
 * both with the fields of `more`.
 */
const codes = (type: number, values: string, more: Partial<CommonCode> = {}) =>
  values.split(' ').map((value) => ({ type, value, ...more }))

const part = { isEnable: 0, sort: '' } as const

export const commonCodes = new Records<CommonCode>(() => [
  ...codes(codeType.part, `${mainFabric} 口袋布 领口`, { ...part, partType: 1 }),
  ...codes(codeType.part, '前门襟 门襟 袖口', { ...part, partType: 2 }),
  ...codes(codeType.colour, '雾霾蓝 燕麦色'),
  ...codes(codeType.expenseClass, '差旅费 办公费 运费'),
  ...codes(codeType.composition, '棉 涤纶 亚麻 氨纶 粘纤'),
  ...codes(codeType.assetProduct, '缝纫设备 裁剪设备 办公设备'),
  ...codes(codeType.priceItem, '含线 含辅料 含运费'),
  ...codes(codeType.zone, 'A区 B区'),
  ...codes(codeType.hangReason, '待补辅料 待客户确认 待返修'),
  ...codes(codeType.bulkResult, '正常走货 返工后走货 退回工厂'),
])

/** One of the lists, in its own order. */
export const codesOfType = (type: number) => commonCodes.inOrder((each) => each.type === type)

/** Places go from 1 to 100; who has none comes last. */
const place = ({ sort }: CommonCode) => Number(sort) || 101

function list({ type, isEnable, sort }: Sent<CommonCodeSearch>) {
  // A filter that is missing or empty lets everything through, while the text '0' is truthy and
  // does narrow the list. An entry without `isEnable` counts as 0.
  const found = commonCodes.inOrder(
    (each) => (!type || each.type === Number(type)) && (!isEnable || isSameCode(each.isEnable ?? 0, isEnable)),
  )
  // Entries with the places 3, none and 1 count as 3, 101 and 1 and so come out as 1, 3, none.
  // Equal places keep the list's own order, since sorting is stable.
  return sort ? found.sort((one, other) => place(one) - place(other)) : found
}

answer(commonCodeList, list, toAll)
answer(assets.commonCodeList, list, toAll)
