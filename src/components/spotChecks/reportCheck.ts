import { productionSpotCheckAdd, productionSpotCheckList } from '@/api/production/productionOrderApi'
import type { SpotCheckFields } from '@/domain/deliveries/inspection/spotCheck'
import type { Id } from '@/domain/id'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

interface Named {
  /** Among these is the checked one. */
  skus: readonly { skuId: Id; code: string }[]
  /** What is checked; missing where that is no delivery, or only its id is known. */
  deliveryNum?: string
}

/** Tells of a spot check once, also when the answer got lost. The records name goods and deliveries by number. */
export const reportCheck = (check: SpotCheckFields, { skus, deliveryNum }: Named) =>
  sendOnce(
    productionSpotCheckAdd,
    check,
    async ({ orderId }) => {
      const { data } = await productionSpotCheckList({ orderId, currentPage: 1, pageSize: 20 })
      const { deliveryFlowId, qualityFlowId } = check
      return data
        .filter(({ username }) => username === store.user!.username)
        .map((found) => ({
          ...found,
          skuId: skus.find(({ code }) => code === found.code)?.skuId,
          ...((!deliveryNum || found.deliveryNum === deliveryNum) && { deliveryFlowId, qualityFlowId }),
          resultIds: found.resultIds || -1,
          resultDetail: found.resultName,
          img: found.problemImg,
        }))
    },
    // An order's number and a SKU say the others, too.
    { untold: ['purchaseOrderId', 'categoryId', 'isSend', 'notifyUser', 'notifyWay', 'dingNotifyWay'] },
  )
