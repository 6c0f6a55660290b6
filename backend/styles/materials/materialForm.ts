// Fabrics and trims are added, changed and switched off; candidates for their replacement are converted into them.
import * as api from '@/api/styles/styleMaterialApi'
import type { PermissionCode } from '@/config/functions'
import { isAmong, isSameCode } from '@/domain/options'
import { enabling } from '@/domain/states'
import {
  isInUse,
  materialTypes,
  replacementStatuses,
  type Material,
  type MaterialFields,
} from '@/domain/styles/materials/material'
import { numberIn, pictureAt } from '../../formFields'
import { suppliers } from '../../partners/suppliers'
import type { Caller } from '../../people/sessions'
import { pageOf } from '../../records'
import { Refusal } from '../../refusal'
import { answer, type Sent } from '../../server'
import { isWithin, now } from '../../time'
import { billLines } from './billsOfMaterials'
import { listedMaterial, servesPart } from './materialList'
import { materials, setMaterialPrice } from './materials'
import { testOf } from './materialTests'
import { isUsed, purchasesOf, stockOf } from './materialUse'

/**
 * Turns the texts of a form into stored values for both add and update. It throws before anything
 * is written: a name is required, and a fabric also needs its composition in minor.
 */
function fieldsOf(sent: Sent<MaterialFields>) {
  if (!sent.templateName) throw new Refusal('请输入品名/编码')
  if (isSameCode(sent.type, materialTypes.fabric) && !sent.minor) throw new Refusal('请选择物料成分')
  const { templateName, part, color, name = '', minor = '', findTemplateUser } = sent
  // An empty id ends the && early and becomes undefined further down. Otherwise the id is read
  // from the record that was found, so a number is stored and not the sent text.
  const replaceable = sent.replaceableTemplateId && materials.get(sent.replaceableTemplateId).id
  return {
    templateName,
    part,
    color,
    name,
    minor,
    consultPriceStatus: numberIn(sent.consultPriceStatus),
    type: Number(sent.type) as 1 | 2,
    supplier: suppliers.get(sent.supplier).id,
    unit: Number(sent.unit),
    receiveWay: Number(sent.receiveWay) as 0 | 1,
    img: pictureAt(sent.img),
    spaceDifference: numberIn(sent.spaceDifference),
    paperTube: numberIn(sent.paperTube),
    outNumber: numberIn(sent.outNumber),
    width: numberIn(sent.width),
    shrinkRate: numberIn(sent.shrinkRate),
    shrinkRateH: numberIn(sent.shrinkRateH),
    steamShrinkRateV: numberIn(sent.steamShrinkRateV),
    steamShrinkRateH: numberIn(sent.steamShrinkRateH),
    replaceableTemplateId: replaceable || undefined,
    findTemplateUser: Number(findTemplateUser) || undefined,
  }
}

/** The form of a replacement doesn't send these. */
const ownFields = ({ consumption, isEnable }: Sent<MaterialFields>) =>
  ({ consumption: numberIn(consumption), isEnable: isSameCode(isEnable, enabling.off) ? 1 : 0 }) as const

/**
 * The price follows the fields because setMaterialPrice needs the new id. What more holds is
 * spread last and wins: majorsReplaceAdd sets status 2 that way. Without it status stays
 * undefined, which marks an ordinary material.
 */
function add(sent: Sent<MaterialFields>, { member }: Caller, more: Partial<Material> = {}) {
  const { id } = materials.add({
    ...fieldsOf(sent),
    ...ownFields(sent),
    commonStatus: 0,
    creatorId: member!.id,
    createTime: now(),
    ...more,
  })
  setMaterialPrice(id, { price: numberIn(sent.price), priceImg: sent.priceImg })
  return id
}

/**
 * The checks compare what was sent with the material as it still stands, so they come before the
 * first write. A refusal leaves the material, its bill lines and its price as they were.
 */
function update(material: Material, sent: Sent<MaterialFields>, { may }: Caller, more: Partial<Material> = {}) {
  // A replacement is updated without ownFields in more; consumption and isEnable are then missing
  // here, and Object.assign leaves the stored ones alone.
  const fields = { ...fieldsOf(sent), ...more }
  const { unit, receiveWay, minor, supplier } = fields
  // Quantities in stock were counted in this unit, so a change would give them another meaning. At
  // a stock of 0 this check passes, but the two below still apply.
  const isCountedElse = unit !== material.unit || receiveWay !== material.receiveWay
  if (isCountedElse && stockOf(material.id) > 0) throw new Refusal('该物料已有库存，不能修改计量单位和收货方式')
  const isBoughtElse = unit !== material.unit || supplier !== material.supplier
  if (isBoughtElse && purchasesOf(material.id).length)
    throw new Refusal('该物料已有采购，不能修改供应商和计量单位，可以复制为新物料')
  // This is the one check that a right can lift. If receiveWay goes from 0 to 1 on a material that
  // a style uses but that has no stock, the first check passes and this one refuses, unless the
  // caller has modifyAfterUse.
  const isFixed = receiveWay !== material.receiveWay || minor !== material.minor
  if (isFixed && isUsed(material.id) && !may('modifyAfterUse'))
    throw new Refusal('该物料已被使用，不能修改收货方式和成分')
  // Must run before Object.assign, as the comparison needs the old supplier. When 1 is replaced by
  // 3, a line naming 1 gets 3, while a line naming 2 keeps its own.
  for (const line of billLines.all(({ templateId }) => templateId === material.id))
    if (line.supplier === material.supplier) line.supplier = supplier
  // Keys holding undefined are copied too, so an empty replaceableTemplateId or findTemplateUser
  // clears the stored one.
  Object.assign(material, fields)
  setMaterialPrice(material.id, { price: numberIn(sent.price), priceImg: sent.priceImg })
}

/**
 * Also refuses a candidate that isn't converted yet, so candidates need replacement or open
 * instead.
 */
function live(id: string | number) {
  const material = materials.get(id)
  if (!isInUse(material)) throw new Refusal('该物料不存在或已删除')
  return material
}

answer(api.appModel, (sent, caller) => add(sent, caller), ['majorsAdd', 'categoryMajorsCopy'])

answer(api.updataModel, (sent, caller) => update(live(sent.id), sent, caller, ownFields(sent)), 'majorsUpdate')

/** All of them, or none. */
const change =
  (changes: Partial<Material>) =>
  ({ ids }: { ids: string }) => {
    // The whole list passes through live before the first change. With ids 1,2,9 and 9 refused, 1
    // and 2 stay unchanged too.
    const chosen = ids.split(',').map(live)
    chosen.forEach((each) => Object.assign(each, changes))
  }

// isEnable runs against its name: 0 is switched on, 1 is switched off.
answer(api.templateSetEnable, change({ isEnable: 0 }), 'majorsSetEnable')
answer(api.templateSetUnable, change({ isEnable: 1 }), 'majorsSetUnable')
answer(api.majorsSetCommon, change({ commonStatus: 1 }), 'majorsSetCommon')
answer(api.majorsSetUnCommon, change({ commonStatus: 0 }), 'majorsSetUnCommon')

answer(
  api.delModel,
  ({ id }) => {
    if (isUsed(Number(id))) throw new Refusal('该物料已在使用，不能删除')
    // Deleting sets a flag and keeps the record, so that whatever refers to its id can still find
    // it.
    return change({ deleted: true })({ ids: id })
  },
  'majorsDelete',
)

/** A candidate that is neither converted nor void. */
function open(id: string) {
  const candidate = replacement(id)
  if (candidate.status !== replacementStatuses.candidate) throw new Refusal('只有未转状态的替换物料才能操作')
  return candidate
}

/**
 * Compares with undefined because a converted one has status 0, which a plain truth test would
 * take for none. Converted ones pass here; open is stricter.
 */
function replacement(id: string | number) {
  const candidate = materials.get(id)
  if (candidate.status === undefined || candidate.deleted) throw new Refusal('该替换物料不存在或已删除')
  return candidate
}

const keepsReplacements: PermissionCode = 'categoryMajorsTemplateReplaceAdd'

answer(
  api.majorsReplaceList,
  (sent, caller) => {
    const { templateName = '', replaceableTemplateName = '' } = sent
    // replaceableTemplateName exists only once listedMaterial has run, so its filter has to come
    // after that step, and the page is cut last.
    const found = materials
      .all((each) => each.status !== undefined && !each.deleted && each.templateName.includes(templateName))
      .filter((each) => isAmong(sent.status, each.status) && isAmong(sent.type, each.type))
      .filter((each) => isAmong(sent.supplier, each.supplier) && isAmong(sent.createUser, each.creatorId))
      .filter((each) => isAmong(sent.findTemplateUserId, each.findTemplateUser) && servesPart(each, sent.part))
      .filter(
        (each) =>
          isAmong(sent.isMajorTest, testOf(each.id) ? 1 : 0) &&
          isWithin(each.createTime, sent.createTimeStart, sent.createTimeEnd),
      )
      .map((each) => listedMaterial(each, caller))
      .filter((each) => each.replaceableTemplateName.includes(replaceableTemplateName))
    return pageOf(found, sent)
  },
  'categoryMajorsTemplateReplaceList',
)

answer(
  api.majorsReplaceAdd,
  (sent, caller) => {
    if (!sent.replaceableTemplateId) throw new Refusal('请选择可替换的原有物料')
    return add(sent, caller, { status: 2 })
  },
  [keepsReplacements, 'relaceMaterialAdd'],
)

answer(api.majorsReplaceUpdate, (sent, caller) => update(replacement(sent.id), sent, caller), keepsReplacements)

/** One that has been converted stays with the company's materials. */
answer(
  api.majorsReplaceDelete,
  ({ id }) => {
    const candidate = replacement(id)
    // Clearing the status takes a converted one off the list of replacements, which asks for a
    // status, and leaves an ordinary material behind.
    Object.assign(candidate, isInUse(candidate) ? { status: undefined } : { deleted: true })
  },
  keepsReplacements,
)

answer(
  api.majorsSetNormal,
  ({ ids }) => {
    // Converting changes the status alone; the record keeps its id and its price.
    const chosen = ids.split(',').map(open)
    chosen.forEach((each) => (each.status = replacementStatuses.converted))
  },
  'categoryMajorsTemplateSetNormal',
)
