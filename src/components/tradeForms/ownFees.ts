import { problemDetail } from '@/api/office/problemApi'
import { followList, inferiorExtraFee } from '@/api/production/productionApi'
import { openFees, type FlowFee, type NewExtraFee } from '@/domain/production/extraFee'
import { store } from '@/store'
import { existence } from '@/utils/permission'

interface OwnFee {
  extraFeeId?: number
  createTime: string
}

/** Whether the user may put right what `ownFees` finds. */
export const mayCorrect = () => existence('extraFeeFollow') && existence('productionExtraFeeUpdate')

const isOwn = ({ username }: FlowFee) => username === store.user!.username

/**
 * The user's fees for the same delivery, problem or order, in the words in which they are sent, as far as he may see them.
 * Those of a problem don't tell for which of its orders they are.
 */
export async function ownFees(
  { deliveryFlowId, problemId, productionId, name }: NewExtraFee,
  hasOneOrder = true,
): Promise<OwnFee[]> {
  const latest = { createUser: store.user!.userId ?? '', currentPage: 1, pageSize: 100 }
  const { data: followed } = await followList({ ...openFees, name, ...latest })
  const withId = (fee: FlowFee) => ({
    ...fee,
    extraFeeId: followed.find(({ createTime, amount }) => createTime === fee.createTime && amount === fee.amount)
      ?.extraFeeId,
  })
  if (deliveryFlowId) {
    const fees = existence('inferiorExtraFeeDetail') ? await inferiorExtraFee({ deliveryFlowId }) : []
    return fees.filter(isOwn).map((fee) => ({ ...withId(fee), deliveryFlowId, productionId }))
  }
  if (problemId) {
    const { extraFeeList } = await problemDetail({ id: problemId })
    return (extraFeeList ?? [])
      .filter(isOwn)
      .map((fee) => ({ ...withId(fee), problemId, ...(hasOneOrder && { productionId }) }))
  }
  return followed.map(({ type: _sign, productionOrderId, ...fee }) => ({ ...fee, productionId: productionOrderId }))
}

/** Nothing tells for which step a fee is. */
export async function ownFeesIn({ jsonStr }: { jsonStr: string }) {
  const [former] = JSON.parse(jsonStr) as NewExtraFee[]
  return former.productionStepId ? [] : (await ownFees(former)).map((fee) => ({ ...fee, jsonStr: [fee] }))
}
