// How other subjects find styles and SKUs.
import { findByCategoryNum } from '@/api/approvals/applicationApi'
import { findByCodeSku, findSkuByLineNum } from '@/api/production/productionApi'
import { categoryInfoForQa } from '@/api/production/productionTaskApi'
import { listByCategoryId } from '@/api/sampleApi'
import { simpleCategory } from '@/api/styles/styleApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { categorySkuList, getSkuList } from '@/api/warehouse/stockApi'
import { coloursText, draftStatuses, goneStyle, type Style } from '@/domain/styles/style'
import { brands } from '../brands'
import { nameOf } from '../people/accounts'
import { pageOf } from '../records'
import { answer, answerPartners, toAll } from '../server'
import { purchaseSkus } from '../warehouse/purchases/purchases'
import { billOf } from './materials/billsOfMaterials'
import { styleClasses } from './styleClasses'
import { ordersOf } from './styleLists'
import { skus, styles } from './styles'

/** Those that are no drafts any more. */
export const numberedLike = (num = '') =>
  styles.all(
    ({ categoryNum, isDraft, status }) =>
      isDraft === draftStatuses.submitted && status !== goneStyle && categoryNum.includes(num),
  )

/**
 * No condition on drafts or status is added here, unlike numberedLike: whoever sends ids has
 * already chosen the styles.
 */
const chosen = (ids: string) => styles.named(ids)

/**
 * SKUs are made in finalReview, so a style that is submitted but not yet final may give an empty
 * list here.
 */
const skusOf = (style: Style) => skus.inOrder(({ categoryId }) => categoryId === style.id)

// The page number arrives as page, while pageOf reads currentPage, so it is passed on under the
// other name.
answer(
  simpleCategory,
  ({ num, page, pageSize }) =>
    pageOf(numberedLike(num), { currentPage: page, pageSize }).map(({ id, categoryNum }) => ({ id, num: categoryNum })),
  'feiDistribution',
)

// What is sent as name is searched for in the style numbers, and the number goes back as name; the
// style's real name plays no part.
answer(
  styleMaterialApi.categorySimpleList,
  (sent) => pageOf(numberedLike(sent.name), sent).map(({ id, categoryNum, img }) => ({ id, name: categoryNum, img })),
  toAll,
)

// A style can have several classes; the last in its list gives className. With classes 1 and 4,
// the name of 4 is shown.
answer(
  styleMaterialApi.categoryListSimpleDetail,
  ({ ids }) =>
    chosen(ids).map(({ id, categoryNum, img, classes, sizes, colors }) => ({
      id,
      num: categoryNum,
      img,
      className: styleClasses.get(classes[classes.length - 1]).name,
      size: sizes.join(','),
      ksxxKsys: coloursText(colors),
    })),
  'newListing',
)

answer(
  listByCategoryId,
  ({ categoryIds }) =>
    chosen(categoryIds).map((style) => ({
      categoryId: style.id,
      categorySkuList: skusOf(style).map(({ color, size }) => ({ color, size })),
    })),
  'marketProcurement',
)

/** Several numbers are found as they stand, one also by a part of it. */
answer(
  findByCategoryNum,
  (sent) => {
    // A single number gives one part and is searched by inclusion: '206' finds 2067. '2067,2068'
    // gives two parts, and each must equal a whole number. A trailing comma also makes two parts,
    // so '2067,' is matched whole.
    const numbers = sent.num.split(',')
    // numberedLike without an argument returns all submitted styles that aren't gone, so both
    // branches search the same stock of styles.
    const found =
      numbers.length > 1
        ? numberedLike().filter(({ categoryNum }) => numbers.includes(categoryNum))
        : numberedLike(sent.num)
    // Paging comes before the details, so orders, SKUs and purchase lines are looked up just for
    // the styles on the page. An empty designer stays empty and isn't looked up as a person.
    return pageOf(found, sent).map((style) => ({
      categoryId: style.id,
      categoryNum: style.categoryNum,
      brand: brands.get(style.brandId).name,
      designer: style.notes.designer && nameOf(Number(style.notes.designer)),
      purchaseOrderVos: ordersOf(style).map(({ id, orderId }) => ({ id, orderId })),
      skuList: skusOf(style).map(({ id, code }) => ({
        skuId: id,
        code,
        purchaseOrderIds: purchaseSkus
          .all(({ skuId }) => skuId === id)
          .map(({ purchaseOrderId }) => purchaseOrderId)
          .join(','),
      })),
    }))
  },
  toAll,
)

// The id goes out twice, as id and as skuId. A part of the code is enough, so SKUs of voided
// styles turn up too, with the ending that annul gave them.
answer(
  findByCodeSku,
  (sent) => skus.page(sent, ({ code }) => code.includes(sent.code)).map(({ id, code }) => ({ id, skuId: id, code })),
  ['inferiorWeibuOnShelf', 'inferiorSampleOnShelf', 'selfAddRegisterList'],
)

answerPartners(
  findSkuByLineNum,
  ({ lineGoodsNum }) => {
    // The whole code must match. Once annul has added its ending to a code, the bare code no
    // longer finds that SKU.
    const sku = skus.find(({ code }) => code === lineGoodsNum)
    // An unknown code is an ordinary answer, null, and not a refusal.
    return sku ? { skuId: sku.id } : null
  },
  toAll,
)

answer(categorySkuList, ({ ids }) => skus.named(ids), 'otherStockAddProduct')

// Styles are spread into their SKUs before paging, so a page counts SKUs: two styles with six each
// make twelve rows. The number and picture come from the style.
answer(
  getSkuList,
  (sent) =>
    pageOf(
      numberedLike(sent.num).flatMap((style) =>
        skusOf(style).map((sku) => ({ ...sku, num: style.categoryNum, unit: '件', img: style.img })),
      ),
      sent,
    ),
  'otherStockAddProduct',
)

/** What inspectors and the sheets of an order need to know. */
answer(
  categoryInfoForQa,
  ({ id }) => {
    // The id is sent as text and is made a number for the strict comparison. A style that isn't
    // found is answered with null.
    const style = styles.find((each) => each.id === Number(id))
    if (!style) return null
    // These sizes are the text kept in the extension, not the style's own list of sizes. What was
    // never filled in is sent as an empty text.
    const { sizes = '', crafts = '', measureMethodImg = '' } = style.extension
    const { minor, ingredients, packingMethod } = style.notes
    return {
      minor,
      ingredients,
      packingMethod,
      sizes,
      crafts,
      measureMethodImg,
      majorList: billOf(style.id).map((line) => ({
        part: line.part,
        minor: line.minor,
        isMinorPrint: line.isMinorPrint,
        supplierColor: line.supplierColor,
      })),
    }
  },
  toAll,
)
