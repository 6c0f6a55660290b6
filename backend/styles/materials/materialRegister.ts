// The register of problems with fabrics and trims, and the warning before they go into a garment again.
import * as api from '@/api/office/problemApi'
import { isAmong } from '@/domain/options'
import { isInUse, type Material } from '@/domain/styles/materials/material'
import type { anyProblematic, MaterialOption, MaterialWarning } from '@/domain/styles/materials/materialProblem'
import type { PurchaseLine } from '@/domain/warehouse/purchases/purchaseOrder'
import { picturesIn } from '../../formFields'
import { supplierNamed } from '../../partners/suppliers'
import { numbered, pageOf } from '../../records'
import { answer, type Sent } from '../../server'
import { purchaseLines, purchaseOrders } from '../../warehouse/purchases/purchases'
import { editsStyles } from '../rights'
import { servesPart } from './materialList'
import { materialProblems, problemsOf, shownProblem } from './materialProblems'
import { materials } from './materials'
import { failedTests, hasFailed } from './materialTests'
import { orderNumbersOf, styleNumbersOf } from './materialUse'

/**
 * Shared by the register and the summary. A text filter that is missing becomes '', which every
 * text includes. Style and order numbers come as one joined text, so part of a number is enough:
 * "1002" finds "CG1001,CG1002".
 */
const isFound = (material: Material, sent: Partial<Sent<typeof anyProblematic>>) =>
  material.templateName.includes(sent.name ?? '') &&
  servesPart(material, sent.part) &&
  isAmong(sent.supplierId, material.supplier) &&
  isAmong(sent.majorsType, material.type) &&
  styleNumbersOf(material.id).includes(sent.usedCategoryNum ?? '') &&
  orderNumbersOf(material.id).includes(sent.purchaseCode ?? '')

answer(
  api.majorsList,
  (sent) => {
    // isInUse isn't asked here, so problems of a material that was deleted later stay in the
    // register.
    const found = materialProblems.all(({ refId }) => isFound(materials.get(refId), sent))
    const registered = found.map((problem) => {
      // The id taken here is the material's and serves the look-ups below; the id in the answer is
      // the problem's, from shownProblem. Likewise purchaseCode names all orders of the material,
      // while orderId is the one order the problem was noted on, or '' if there was none.
      const { id, templateName: name, part, supplier, unit, img: majorsImg } = materials.get(problem.refId)
      return {
        ...shownProblem(problem),
        name,
        part,
        unit,
        majorsImg,
        code: numbered('WL', problem.id),
        supplier: supplierNamed(supplier),
        usedCategoryNum: styleNumbersOf(id),
        purchaseCode: orderNumbersOf(id),
        orderId: problem.purchaseOrderId ? purchaseOrders.get(problem.purchaseOrderId).orderId : '',
      }
    })
    return pageOf(registered, sent)
  },
  'purchaseProblemRecordMajorsList',
)

/**
 * Gathers what speaks against a material from two sources: its problems and the failed items of
 * its test card. materialItemList is always empty here but belongs to the shape. The result may
 * hold nothing at all, so callers filter it with isProblematic.
 */
function warningOf({ id, templateName, supplier, img }: Material): MaterialWarning {
  // The pictures are read and written again as JSON, so that img is a text here, unlike the
  // imgList of shownProblem.
  const problemList = problemsOf(id).map(({ content, img: pictures }) => ({
    content,
    img: JSON.stringify(picturesIn(pictures)),
  }))
  return {
    templateName,
    problemList,
    supplier: supplierNamed(supplier),
    majorsImg: img,
    designItemList: failedTests(id),
    materialItemList: [],
  }
}

const isProblematic = ({ designItemList, materialItemList, problemList }: MaterialWarning) =>
  [designItemList, materialItemList, problemList].some((list) => list.length > 0)

/** One entry for each material that has something against it. */
answer(
  api.majorsProblemNotifyList,
  ({ templateIds }) =>
    templateIds
      .split(',')
      .filter(Boolean)
      .map((id) => warningOf(materials.get(id)))
      .filter(isProblematic),
  ['categoryList', 'orderNotice', 'purchasedCategoryList'],
)

answer(
  api.majorsSumList,
  (sent) => {
    const { problemType, testItemIds, content } = sent
    // The cheap filters on the record come first. Among several testItemIds one failed item is
    // enough: "1,2" finds a material that failed only item 2.
    const found = materials
      .all((material) => isInUse(material) && isFound(material, sent))
      .filter(({ id }) => !testItemIds || testItemIds.split(',').some((item) => hasFailed(id, Number(item))))
      .filter(({ id }) => !content || problemsOf(id).some((problem) => problem.content.includes(content)))
      .map((material) => ({
        ...warningOf(material),
        part: material.part,
        usedCategoryNum: styleNumbersOf(material.id),
        usedOrderId: orderNumbersOf(material.id),
      }))
      .filter((each) => {
        // problemType is an index into this list: 0 failed tests, 1 materialItemList, 2 problems.
        // It arrives as text, and '0' counts as true, so 0 does select the failed tests; only a
        // missing or empty type falls back to isProblematic.
        const bySource = [each.designItemList, each.materialItemList, each.problemList]
        return problemType ? bySource[Number(problemType)].length > 0 : isProblematic(each)
      })
    return pageOf(found, sent)
  },
  'purchaseProblemRecordMajorsSumList',
)

const optionOf = ({ id, purchaseOrderId, templateId }: PurchaseLine): MaterialOption => ({
  name: materials.get(templateId).templateName,
  purchaseOrderId,
  detailId: id,
  majorsTemplateId: templateId,
})

/** The materials on an order; or those of a name, each as it was bought last. */
answer(
  api.getMajors,
  ({ purchaseCode, name = '' }) => {
    // Without an order number the search goes by name. find gives one line per material, and a
    // material that was never bought yields [], which flatMap drops, since an option needs a
    // purchase line.
    if (!purchaseCode) {
      const found = materials.all((each) => isInUse(each) && each.templateName.includes(name))
      return found.flatMap(({ id }) => purchaseLines.find(({ templateId }) => templateId === id) ?? []).map(optionOf)
    }
    // An unknown order number leaves order undefined; order?.id then keeps the comparison from
    // throwing.
    const order = purchaseOrders.find(({ orderId }) => orderId === purchaseCode)
    // Lines with no positive templateId are skipped, as optionOf looks up each material by it.
    return purchaseLines
      .all(({ purchaseOrderId, templateId }) => purchaseOrderId === order?.id && templateId > 0)
      .map(optionOf)
  },
  [...editsStyles, 'majorsManage', 'materialProblemEntry', 'materialProblem'],
)
