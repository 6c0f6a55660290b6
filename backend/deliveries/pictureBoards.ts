// What went wrong, in pictures: problems that were filed, and what spot checks have found.
import { problemClassImgList, productionSpotCheckImgList } from '@/api/productionOrderApi'
import { picturesIn } from '../formFields'
import { numberOf, problems } from '../office/problems'
import { pageOf } from '../records'
import { containing, isAmong } from '../search'
import { answer } from '../server'
import { skus, styles } from '../styles/styles'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { deliveries, inspections, orderOf } from './deliveries'
import { spotChecks, type SpotCheck } from './inspection/spotChecks'

const isOfClass = (categoryId: number, classId = '') =>
  !classId || styles.get(categoryId).classes.some((each) => isAmong(classId, each))

function factoryOf({ flowId, inspectionId }: SpotCheck) {
  const id = flowId ?? (inspectionId && inspections.get(inspectionId).flowId)
  return id ? orderOf(deliveries.get(id)).factoryId : 0
}

answer(
  productionSpotCheckImgList,
  (sent) => {
    const found = spotChecks
      .all(({ problems }) => !sent.resultIds || problems.includes(Number(sent.resultIds)))
      .filter((check) => !sent.factoryId || factoryOf(check) === Number(sent.factoryId))
      .filter(({ skuId }) => isOfClass(skus.get(skuId).categoryId, sent.classId))
      .flatMap(({ img, skuId, purchaseOrderId }) =>
        picturesIn(img).map(({ url }) => ({
          img: url,
          orderId: purchaseOrders.get(purchaseOrderId).orderId,
          categoryNum: styles.get(skus.get(skuId).categoryId).categoryNum,
        })),
      )
      .filter(containing(sent, 'orderId', 'categoryNum'))
    return pageOf(found, sent)
  },
  'productionSpotCheckImgList',
)

answer(
  problemClassImgList,
  (sent) => {
    const found = problems
      .all(({ bizType, classId }) => isAmong(sent.bizType, bizType) && isAmong(sent.ids, classId))
      .flatMap((problem) => {
        const [first] = problem.goods
        return problem.img.map(({ url }) => ({
          img: url,
          problemNum: numberOf(problem),
          categoryNum: first?.code ?? '',
          goods: problem.goods,
        }))
      })
      .filter(containing(sent, 'categoryNum'))
    return pageOf(found, sent).map(({ goods: _goods, ...row }) => row)
  },
  'problemClassImgList',
)
