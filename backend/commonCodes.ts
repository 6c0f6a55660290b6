// The company's short lists: colours, garment parts, compositions, reasons and the like.
import * as assets from '@/api/office/assetApi'
import { commonCodeAdd, commonCodeDelete, commonCodeList, commonCodeUpdate } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import {
  codeType,
  mainFabric,
  type CommonCode,
  type CommonCodeSearch,
  type NewCommonCode,
} from '@/domain/styles/commonCode'
import type { Caller } from './people/sessions'
import { Records } from './records'
import { Refusal } from './refusal'
import { answer, byRecord, demand, type Sent } from './server'
import { keepsMaterials } from './styles/rights'

const codes = (type: number, values: string, more: Partial<CommonCode> = {}) =>
  values.split(' ').map((value) => ({ type, value, ...more }))

const part = { isEnable: '0', sort: '' } as const

export const commonCodes = new Records<CommonCode>(() => [
  ...codes(codeType.part, `${mainFabric} 口袋布 领口`, { ...part, partType: '1' }),
  ...codes(codeType.part, '前门襟 门襟 袖口', { ...part, partType: '2' }),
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
  const found = commonCodes.inOrder(
    (each) => (!type || each.type === Number(type)) && (!isEnable || (each.isEnable || '0') === isEnable),
  )
  return sort ? found.sort((one, other) => place(one) - place(other)) : found
}

/** No list names a thing twice. */
function refuseTwins(type: number, value: string, self?: CommonCode) {
  if (!value) throw new Refusal('请输入名称')
  if (commonCodes.find((each) => each !== self && each.type === type && each.value === value))
    throw new Refusal('该名称已经存在', 10000)
}

const ofStyles = ['categoryDraftEdit', 'categoryEdit', 'categoryExtendEdit', 'categoryUpdate'] as const
const ofAssets = ['assetAdd', 'assetUpdate', 'assetProductUpdate'] as const

/** Whoever fills in the forms that a list serves keeps it, too. */
const keepers: Partial<Record<number, readonly PermissionCode[]>> = {
  [codeType.colour]: ofStyles,
  [codeType.part]: ['majorsPartsEdit'],
  [codeType.composition]: [...ofStyles, ...keepsMaterials],
  [codeType.assetProduct]: ofAssets,
  [codeType.priceItem]: ['categoryPriceAdd', 'categoryPriceUpdate'],
  [codeType.zone]: ['deliverySetZone'],
  [codeType.hangReason]: ['deliveryQualityWorkbench'],
  [codeType.bulkResult]: ['productionSpotCheckUpdate'],
}

const demandKeeper = (type: number, caller: Caller) => demand(caller, ...(keepers[type] ?? []))

function add({ type, value, ...more }: Sent<NewCommonCode>, caller: Caller) {
  demandKeeper(Number(type), caller)
  refuseTwins(Number(type), value)
  const { partType = '1', isEnable = '0', sort = '' } = more
  const ofPart = { partType, isEnable, sort: sort && Number(sort) } as const
  commonCodes.add({ type: Number(type), value, ...(Number(type) === codeType.part && ofPart) })
}

const isMainFabric = ({ type, value }: CommonCode) => type === codeType.part && value === mainFabric

function remove({ id }: { id: string }, caller: Caller) {
  const code = commonCodes.get(id)
  demandKeeper(code.type, caller)
  if (code.type === codeType.part) demand(caller, 'majorsDelete')
  if (isMainFabric(code)) throw new Refusal(`${mainFabric}不能删除`)
  commonCodes.remove(id)
}

answer(commonCodeList, list)
answer(commonCodeAdd, add, byRecord)
answer(commonCodeDelete, remove, byRecord)
answer(
  commonCodeUpdate,
  ({ id, value, partType, isEnable, sort }, caller) => {
    const code = commonCodes.get(id)
    demandKeeper(code.type, caller)
    if (code.type === codeType.part) demand(caller, 'majorsUpdate')
    refuseTwins(code.type, value, code)
    if (isMainFabric(code) && value !== mainFabric) throw new Refusal(`${mainFabric}不能改名`)
    Object.assign(code, { value, partType, isEnable, sort: sort && Number(sort) })
  },
  byRecord,
)

answer(assets.commonCodeList, list)
answer(assets.commonCodeAdd, add, byRecord)
answer(assets.commonCodeDelete, remove, byRecord)
