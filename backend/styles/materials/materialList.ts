// The list of fabrics and trims, with what styles, purchases and the warehouse know of them.
import { categoryMajorsTemplateList as materialsToBuy } from '@/api/production/productionApi'
import * as api from '@/api/styles/styleMaterialApi'
import { sumBy } from '@/domain/arithmetic'
import { isAmong, isSameCode } from '@/domain/options'
import { ownStock } from '@/domain/partners/supplier'
import { termsOwner } from '@/domain/partners/taxRecipe'
import {
  getTypes,
  isInUse,
  type ListedMaterial,
  type Material,
  type MaterialFilter,
} from '@/domain/styles/materials/material'
import { picturesIn } from '../../formFields'
import { supplierNamed } from '../../partners/suppliers'
import { recipeOf } from '../../partners/taxRecipes'
import { nameOf } from '../../people/accounts'
import type { Caller } from '../../people/sessions'
import type { Paging } from '../../records'
import { answer, type Sent } from '../../server'
import { isWithin } from '../../time'
import { purchaseRecords } from '../../warehouse/purchases/purchases'
import { editsStyles, keepsMaterials, seesMaterialPrices } from '../rights'
import { materialPriceOf, materials } from './materials'
import { testOf } from './materialTests'
import { isUsed, purchasesOf, stockOf, stripQuantityOf, styleNumbersOf, stylesUsing } from './materialUse'

/**
 * Drops two fields by taking the rest. The creator is told by name instead, as createUser in
 * listedMaterial.
 */
const toldOf = ({ creatorId: _creator, deleted: _deleted, ...told }: Material) => told

/**
 * Joins a stored material with what other records know of it. Nothing is cached: use, stock and
 * style numbers are worked out anew on each call, so callers do well to filter and page first
 * where they can.
 */
export function listedMaterial(material: Material, caller: Caller): ListedMaterial {
  // The price is kept apart from the material. Spreading false adds no keys, so a caller without
  // the right gets a result in which price and priceImg are absent, not empty.
  const { price, priceImg } = materialPriceOf(material.id)
  const { replaceableTemplateId, findTemplateUser } = material
  return {
    ...toldOf(material),
    ...(seesMaterialPrices(caller) && { price, priceImg: picturesIn(priceImg) }),
    supplierName: supplierNamed(material.supplier),
    createUser: nameOf(material.creatorId),
    isUsed: isUsed(material.id) ? 1 : 0,
    isMajorTest: testOf(material.id) ? 1 : 0,
    usedCategoryNum: styleNumbersOf(material.id),
    number: stockOf(material.id),
    stripQuality: stripQuantityOf(material.id),
    replaceableTemplateName: replaceableTemplateId ? materials.get(replaceableTemplateId).templateName : '',
    findTemplateUserName: nameOf(findTemplateUser),
    taxRecipeParam: recipeOf(termsOwner.material, material.id) ?? null,
  }
}

type Query = Partial<Sent<MaterialFilter>>

/** Several parts are asked for at once, and many materials serve several. */
export const servesPart = ({ part }: Material, asked?: string) =>
  !asked || asked.split(',').some((each) => part.split(',').includes(each))

/**
 * A material has to meet all the conditions at once; a filter that wasn't sent holds nothing back.
 * Candidates and deleted materials drop out at isInUse, whatever was asked.
 */
function fits(sent: Query, material: Material) {
  const { id, supplier, templateName, color, isEnable, commonStatus, consultPriceStatus } = material
  const { usedCategoryNum, usedClassId, isMajorTest, getType } = sent
  // The company's own stock can be asked for as a getType or as if it were a supplier. Both mean
  // that more than 0 lies in the warehouse, and the material's real supplier is then not compared.
  const fromStock = isSameCode(getType, getTypes.fromStock) || sent.supplier === String(ownStock.id)
  // The style filters pass if one style fits. A usedClassId of "2,5" finds a material used in a
  // style of class 5; the + is needed because the classes are compared as numbers.
  return (
    isInUse(material) &&
    templateName.includes(sent.templateName ?? '') &&
    color.includes(sent.color ?? '') &&
    servesPart(material, sent.part) &&
    (fromStock ? stockOf(id) > 0 : isAmong(sent.supplier, supplier)) &&
    isAmong(sent.type, material.type) &&
    isAmong(sent.unit, material.unit) &&
    isAmong(sent.isEnable, isEnable) &&
    isAmong(sent.commonStatus, commonStatus) &&
    isAmong(sent.consultPriceStatus, consultPriceStatus) &&
    isAmong(sent.createUser, material.creatorId) &&
    isAmong(isMajorTest, testOf(id) ? 1 : 0) &&
    isWithin(material.createTime, sent.createTimeStart, sent.createTimeEnd) &&
    (!usedCategoryNum || stylesUsing(id).some(({ categoryNum }) => categoryNum.includes(usedCategoryNum))) &&
    (!usedClassId ||
      stylesUsing(id).some(({ classes }) => usedClassId.split(',').some((each) => classes.includes(+each))))
  )
}

/**
 * Filters and cuts the page on the stored records and converts just those on the page, which
 * spares the look-ups of listedMaterial for the others.
 */
const found = (sent: Query & Paging, caller: Caller) =>
  materials.page(sent, (material) => fits(sent, material)).map((material) => listedMaterial(material, caller))

answer(api.modelList, found, [...editsStyles, ...keepsMaterials, 'majorsManage'])
// The same answer as modelList, open to fewer rights.
answer(api.categoryMajorsTemplateList, found, keepsMaterials)

/** All that a supplier sells, or the one that was asked for. */
answer(
  materialsToBuy,
  (sent: Query & Paging & { id?: string }, caller) =>
    sent.id ? [listedMaterial(materials.get(sent.id), caller)] : found(sent, caller),
  'otherStockAddMajor',
)

answer(
  api.modelListExtraInfoList,
  ({ ids }) =>
    ids.split(',').map((id) => {
      const lines = purchasesOf(Number(id))
      // Purchase records point to a purchase line by detailId, not to the material, so the lines
      // have to be found first.
      const bought = purchaseRecords.all(({ detailId }) => lines.some((line) => line.id === detailId))
      // Two lines on one order count as one order in purchaseOrderNum. The total quantity adds up
      // the purchase records, not the lines.
      return {
        id: Number(id),
        usedCategoryNum: styleNumbersOf(Number(id)),
        purchaseOrderNum: new Set(lines.map(({ purchaseOrderId }) => purchaseOrderId)).size,
        purchaseTotalQuantity: sumBy(bought, 'quantity'),
      }
    }),
  [...editsStyles, 'majorsManage'],
)

/**
 * Keeps letters and digits of any script, in lower case: "Denim XW-1086" becomes "denimxw1086", so
 * spaces, dashes and case make no difference.
 */
const essence = (name: string) => name.replace(/[^\p{L}\p{N}]/gu, '').toLowerCase()

/** What the same supplier sells under nearly the same name. */
answer(
  api.listSimiliarTemplate,
  ({ id, templateName, supplier }, caller) => {
    // Two names are similar when one contains the other, in either direction: "denimxw10" matches
    // "denimxw1086", but "denimxw1087" doesn't.
    const name = essence(templateName)
    const isSimilar = (other: string) => other.includes(name) || name.includes(other)
    // The material being edited is left out by its id, or it would be reported as similar to
    // itself.
    return materials
      .all((each) => isInUse(each) && !isSameCode(each.id, id) && each.supplier === Number(supplier))
      .filter((each) => isSimilar(essence(each.templateName)))
      .map((each) => listedMaterial(each, caller))
  },
  keepsMaterials,
)
