// How styles sell, as the shops tell.
import * as productionApi from '@/api/production/productionApi'
import * as styleMaterialApi from '@/api/styles/styleMaterialApi'
import { accDiv, keepTwoDecimal, Mul } from '@/domain/arithmetic'
import { Records } from '../records'
import { answer } from '../server'
import { styles } from './styles'

/** Pieces that were sent to customers, and came back. */
export const sales = new Records<{ id: number; categoryId: number; shipQuantity: number; cancelQuantity: number }>(
  () => [
    { categoryId: 1, shipQuantity: 420, cancelQuantity: 63 },
    { categoryId: 2, shipQuantity: 80, cancelQuantity: 5 },
  ],
)

/**
 * Gives the sales of the styles whose numbers are asked for, in the order of the records and not
 * of the request. The rate is a percentage: 63 back out of 420 sent is 0.15, told as 15, and 5 out
 * of 80 is told as 6.25. Numbers are compared whole after the split at commas, so a space beside a
 * comma prevents a match, and a style without a sales record is simply absent.
 */
const soldOf = ({ nums }: { nums: string }) =>
  sales
    .all()
    .map(({ categoryId, shipQuantity, cancelQuantity }) => ({
      categoryNum: styles.get(categoryId).categoryNum,
      shipQuantity,
      cancelQuantity,
      cancelRate: keepTwoDecimal(Mul(accDiv(cancelQuantity, shipQuantity), 100)),
    }))
    .filter(({ categoryNum }) => nums.split(',').includes(categoryNum))

answer(styleMaterialApi.goodsSellRecordCategory, soldOf, ['categoryList', 'purchasedCategoryList'])
answer(productionApi.goodsSellRecordCategory, soldOf, 'orderNotice')
