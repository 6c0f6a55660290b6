// What went wrong, in pictures: problems that were filed, and what spot checks have found.
import { problemClassImgList, productionSpotCheckImgList } from '@/api/production/productionOrderApi'
import { picturesIn } from '../formFields'
import { findProblems } from '../office/problemSearch'
import { pageOf } from '../records'
import { containing } from '../search'
import { answer } from '../server'
import { skus, styles } from '../styles/styles'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { deliveries, orderOf } from './deliveries'
import { namesProblem, spotChecks } from './inspection/spotChecks'

answer(
  productionSpotCheckImgList,
  (sent) => {
    // A spot check may belong to no delivery. It is shown as long as no factory is asked for, and
    // drops out as soon as one is.
    const isMadeBy = (flowId?: number) =>
      !sent.factoryId || (!!flowId && orderOf(deliveries.get(flowId)).factoryId === Number(sent.factoryId))
    // Each picture becomes a row of its own: a check with three gives three rows, one without
    // gives none. The order number and style number are searched last because they exist only on
    // these rows.
    const found = spotChecks
      .all(namesProblem(sent.resultIds))
      .filter(({ flowId }) => isMadeBy(flowId))
      .map((check) => ({ ...check, style: styles.get(skus.get(check.skuId).categoryId) }))
      .filter(({ style }) => !sent.classId || style.classes.includes(Number(sent.classId)))
      .flatMap(({ img, purchaseOrderId, style }) =>
        picturesIn(img).map(({ url }) => ({
          img: url,
          orderId: purchaseOrders.get(purchaseOrderId).orderId,
          categoryNum: style.categoryNum,
        })),
      )
      .filter(containing(sent, 'orderId', 'categoryNum'))
    // Pages are therefore counted in pictures, not in checks.
    return pageOf(found, sent)
  },
  'productionSpotCheckImgList',
)

answer(
  problemClassImgList,
  ({ categoryNum = '', bizType, ids: problemClassIds, factoryId, classIds: classId, ...paging }) => {
    const found = findProblems({ code: categoryNum, bizType, problemClassIds, factoryId, classId })
    const pictures = found.flatMap(({ img, num, problemCategory }) => {
      // A problem can name several styles; its pictures carry the first whose code contains the
      // text sought. With nothing sought every code matches, so the first one is taken, and
      // without any style the number stays empty.
      const sought = problemCategory.find(({ code }) => code.includes(categoryNum))
      return img.map(({ url }) => ({ img: url, problemNum: num, categoryNum: sought?.code ?? '' }))
    })
    return pageOf(pictures, paging)
  },
  'problemClassImgList',
)
