// What was put out before the demonstration starts.
import { stages, stepTypes } from '@/domain/production/order'
import { story } from '../records'
import { day, daysAgo } from '../time'
import { putOut } from './puttingOut/puttingOut'
import { stepsOfStyle } from './puttingOut/stepCopies'

const [linenShirt, jacket] = [2, 3]

/** A factory makes the linen shirts, from the fabric to the ironed garment. */
function wholeOrder() {
  const told = { deliveryDate: day(10), endDate: day(10), wages: 33, cutNums: { 9: 100, 10: 100, 11: 95 } }
  putOut(4, told, [
    {
      factoryId: 2,
      productionType: '0,1,2',
      wages: 33,
      steps: stepsOfStyle(linenShirt, stages),
      lines: [9, 10, 11].map((skuId) => ({ skuId, quantity: 100 })),
      prices: [{ color: '卡其', price: 33, taxedPrice: 0 }],
    },
  ])
}

/** It only sews the denim jackets; the company finishes them itself. */
function sewingOnly() {
  const told = { deliveryDate: day(5), endDate: day(8), wages: 14, cutNums: { 25: 50, 26: 50 } }
  putOut(3, { ...told, stepsAtHome: stepsOfStyle(jacket, [stepTypes.tail]) }, [
    {
      factoryId: 2,
      productionType: '1',
      wages: 14,
      steps: stepsOfStyle(jacket, [stepTypes.workshop]),
      lines: [25, 26].map((skuId) => ({ skuId, quantity: 50 })),
      prices: [{ color: '牛仔蓝', price: 14, taxedPrice: 0 }],
    },
  ])
}

story([], () => {
  daysAgo(12, wholeOrder)
  daysAgo(9, sewingOnly)
})
