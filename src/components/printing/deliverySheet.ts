// What the printed sheet of a factory's deliveries shows.
import { sumBy } from '@/domain/arithmetic'
import { garmentCodes, skuLineCode } from '@/domain/codes/garmentCodes'
import type { TypedCounts } from '@/domain/deliveries/receiving/counting'
import type { DeliverySku } from '@/domain/deliveries/receiving/receivingFlow'
import { createQrCodeImg } from '@/utils/qrCode'

/**
 * Omit takes the counts out first: a plain intersection would narrow each of them to what both
 * types allow, instead of replacing it.
 */
type Sku = Omit<DeliverySku, keyof TypedCounts> & TypedCounts

interface Delivery {
  deliveryNum: string
  categoryNum: string
  orderId: string
  factoryName: string
  skus: Sku[]
}

const sumOf = (skus: readonly Sku[]) => sumBy(skus, 'quantity')

/**
 * Colours stand in the order in which they first appear, as a Set keeps it. Red M 3, blue M 2 and
 * red L 4 give red with M 3 and L 4, blue with M 2, and a total of 9. Rows of the same colour and
 * size are not added up but stay separate entries. The type goes into each QR code, so the same
 * row gets a different code for a different printing party.
 */
const noteOf = ({ skus, ...delivery }: Delivery, type: number) => ({
  ...delivery,
  quantityTotal: sumOf(skus),
  colorSize: [...new Set(skus.map(({ color }) => color))].map((color) => ({
    color,
    sizeList: skus.filter((sku) => sku.color === color).map(({ size, quantity }) => ({ size, quantity })),
  })),
  deliveryList: skus.map((sku) => ({
    ...sku,
    codeImg: createQrCodeImg(skuLineCode({ ...sku, type, orderId: delivery.orderId }), { size: 120 }),
    orderInfo: { deliveryNum: delivery.deliveryNum, orderId: delivery.orderId },
    categoryNum: delivery.categoryNum,
  })),
})

export type SheetNote = ReturnType<typeof noteOf>

/** `type` tells who prints it: one of `garmentCodes`. */
export const deliverySheet = (deliveries: Delivery[], type: number = garmentCodes.delivered) => ({
  allInfo: {
    factoryName: deliveries[0].factoryName,
    categoryNumber: new Set(deliveries.map(({ categoryNum }) => categoryNum)).size,
    quantityAll: sumOf(deliveries.flatMap(({ skus }) => skus)),
  },
  initList: deliveries.map((delivery) => noteOf(delivery, type)),
})

export type DeliverySheet = ReturnType<typeof deliverySheet>
