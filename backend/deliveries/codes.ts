// What the codes on delivered goods lead to, and what their tags tell.
import { getFlowInfo, getIdByNum, notOutTag } from '@/api/productionApi'
import { packBatchCode, tagCode } from '@/domain/codes/garmentCodes'
import { company, factories } from '../partners/factories'
import { tenants } from '../people/accounts'
import { orderLines, orders } from '../production/floor'
import { numbered } from '../records'
import { offerCodes } from '../scannable'
import { answerPartners } from '../server'
import { brands } from '../styles/brands'
import { skus, styles } from '../styles/styles'
import { booked, deliveries, deliveryLines, inspections, linesOf, orderOf, packBatches, stageOf } from './flows'
import { goodsOf } from './lists'

function lineInfo(id: string | number) {
  const line = deliveryLines.find((each) => each.id === Number(id))
  if (!line) return null
  const { orderId } = goodsOf(orderOf(deliveries.get(line.flowId)))
  return { flowId: line.flowId, deliveryId: line.id, skuId: line.skuId, orderId }
}

answerPartners(getFlowInfo, ({ deliveryId }) => lineInfo(deliveryId))

/** The number of a delivery or its inspection, as people read it, or that of a SKU in a delivery's codes. */
answerPartners(getIdByNum, ({ num }) => {
  const inspected = inspections.find(({ id }) => numbered('ZJ', id) === num)
  const delivery = deliveries.find(({ id }) => numbered('SH', id) === num || id === inspected?.flowId)
  return delivery ? { flowId: delivery.id } : lineInfo(num)
})

/** The tags of a putting-out: one for each SKU. */
answerPartners(notOutTag, ({ outBatchIds }) => {
  const batch = outBatchIds.split(',').map(Number)
  const own = orders.all(({ outBatchId }) => batch.includes(outBatchId))
  const skuIds = new Set(
    own.flatMap(({ id }) => orderLines.all(({ orderId }) => orderId === id).map(({ skuId }) => skuId)),
  )
  const { address, addressDetail } = factories.find(({ factoryId }) => factoryId === company)!
  return [...skuIds]
    .sort((one, other) => one - other)
    .map((skuId) => {
      const { code, color, size, categoryId } = skus.get(skuId)
      const { name, brandId } = styles.get(categoryId)
      return {
        stickerType: 1,
        skuId,
        orderId: goodsOf(own[0]).orderId,
        lineGoodsNum: code,
        lineGoodsName: name,
        lineSize: size,
        lineColor: color,
        classExeStandard: 'FZ/T 81007-2022',
        exeStandard: '',
        securityCategory: 'GB 18401-2010 B类',
        producer: tenants.get(company).name,
        productAddress: address + addressDetail,
        createTime: own[0].createTime,
        batchTime: '',
        identifer: brands.get(brandId).identifer,
      }
    })
})

offerCodes(() => [
  ...booked((delivery) => ![1, 8].includes(stageOf(delivery))).map((delivery) => {
    const [{ flowId, skuId }] = linesOf(delivery.id)
    const { orderId } = goodsOf(orderOf(delivery))
    const { code } = skus.get(skuId)
    return {
      title: `吊牌 ${numbered('SH', flowId)} ${code}`,
      text: tagCode({ stickerType: 1, flowId, skuId, orderId, lineGoodsNum: code }),
    }
  }),
  ...packBatches.all().map(({ id }) => ({ title: `打包批次 ${numbered('DB', id)}`, text: packBatchCode(id) })),
])
