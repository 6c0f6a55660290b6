// Who adds to the company's short lists, corrects them and takes away from them.
import * as assets from '@/api/office/assetApi'
import { commonCodeAdd, commonCodeDelete, commonCodeUpdate } from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { codeType, mainFabric, type CommonCode, type NewCommonCode } from '@/domain/styles/commonCode'
import { commonCodes } from './commonCodes'
import { inspections } from './deliveries/deliveries'
import { spotChecks } from './deliveries/inspection/spotChecks'
import type { Caller } from './people/sessions'
import { Refusal } from './refusal'
import { answer, byRecord, demand, type Sent } from './server'
import { billLines } from './styles/materials/billsOfMaterials'
import { materials } from './styles/materials/materials'
import { keepsMaterials } from './styles/rights'
import { positions } from './warehouse/positions'
import { purchaseLines } from './warehouse/purchases/purchases'

/** No list names a thing twice. */
function refuseTwins(type: number, value: string, self?: CommonCode) {
  // An empty name is refused here, for new entries and for corrections alike.
  if (!value) throw new Refusal('请输入名称')
  // `self` is the entry that is being corrected: without it, saving an entry under its unchanged
  // name would be refused as its own twin. The same name may stand in lists of different types.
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
  // `refuseTwins` compares types with `===`, so a type that came as text has to be a number by
  // now, or no twin would be found.
  refuseTwins(Number(type), value)
  const { partType = 1, isEnable = 0, sort = '' } = more
  // An empty `sort` stays empty; `Number('')` would turn it into 0.
  const ofPart = { partType: Number(partType), isEnable: Number(isEnable), sort: sort && Number(sort) } as const
  // For other types the spread gets `false`, which adds no field.
  commonCodes.add({ type: Number(type), value, ...(Number(type) === codeType.part && ofPart) })
}

const isPart = ({ type }: CommonCode) => type === codeType.part

/**
 * The main fabric is known by its name alone. Were it renamed, this would no longer find it and it
 * could be deleted, so the correction below refuses a new name for it.
 */
const isMainFabric = (code: CommonCode) => isPart(code) && code.value === mainFabric

/** Materials, what is made and bought of them, and their shelves name garment parts, several joined by ",". */
const servingPart = (name: string) =>
  [materials, billLines, purchaseLines, positions]
    .flatMap((records): { part: string }[] => records.all())
    .filter(({ part }) => part.split(',').includes(name))

/** Hung inspections and checked goods name the entry itself. */
const isNamed = ({ id }: CommonCode) =>
  inspections.find(({ hangReason }) => hangReason === id) ??
  spotChecks.find(({ bulkResults }) => !!bulkResults?.split(',').includes(String(id)))

function remove({ id }: { id: string }, caller: Caller) {
  // The request names just an id, so the entry is looked up first: its type decides which
  // permissions are demanded. Everything that can refuse comes before the removal.
  const code = commonCodes.get(id)
  demandKeeper(code.type, caller)
  if (isPart(code)) demand(caller, 'majorsDelete')
  if (isMainFabric(code)) throw new Refusal(`${mainFabric}不能删除`)
  // Other records hold a part's name and not its id. A material with the part "口袋布,领口" therefore
  // keeps both entries from being deleted.
  if (isPart(code) && servingPart(code.value).length) throw new Refusal('该部位已在使用，不能删除，可以禁用')
  if (isNamed(code)) throw new Refusal(`“${code.value}”已在使用，不能删除`)
  commonCodes.remove(id)
}

answer(commonCodeAdd, add, byRecord)
answer(commonCodeDelete, remove, byRecord)
answer(assets.commonCodeAdd, add, byRecord)
answer(assets.commonCodeDelete, remove, byRecord)

answer(
  commonCodeUpdate,
  ({ id, value, partType, isEnable, sort }, caller) => {
    const code = commonCodes.get(id)
    demandKeeper(code.type, caller)
    if (isPart(code)) demand(caller, 'majorsUpdate')
    refuseTwins(code.type, value, code)
    if (isMainFabric(code) && value !== mainFabric) throw new Refusal(`${mainFabric}不能改名`)
    const renamed = (name: string) => (name === code.value ? value : name)
    // This has to come before the entry gets its new name, since both `servingPart` and `renamed`
    // look for the old one in `code.value`. Whole names are compared: if 门襟 becomes 里襟, "前门襟,门襟"
    // turns into "前门襟,里襟" and 前门襟 stays as it is.
    if (isPart(code))
      for (const record of servingPart(code.value)) record.part = record.part.split(',').map(renamed).join()
    Object.assign(code, { value, partType, isEnable, sort: sort && Number(sort) })
  },
  byRecord,
)
