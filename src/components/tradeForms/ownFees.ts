import { problemDetail } from '@/api/office/problemApi'
import { followList, inferiorExtraFee } from '@/api/production/productionApi'
import { openFees, type FlowFee, type NewExtraFee } from '@/domain/production/extraFee'
import { store } from '@/store'
import { existence } from '@/utils/permission'

const isOwn = ({ username }: FlowFee) => username === store.user!.username

/** The user's fees for the same delivery, problem or order, in the words in which they are sent, as far as he may see them. */
export async function ownFees({
  deliveryFlowId,
  problemId,
  productionId,
  name,
}: NewExtraFee): Promise<{ createTime: string }[]> {
  if (deliveryFlowId) {
    const fees = existence('inferiorExtraFeeDetail') ? await inferiorExtraFee({ deliveryFlowId }) : []
    return fees.filter(isOwn).map((fee) => ({ ...fee, deliveryFlowId, productionId }))
  }
  const latest = { createUser: store.user!.userId ?? '', currentPage: 1, pageSize: 100 }
  const { data } = await followList({ ...openFees, name, ...latest })
  const listed = data.map(({ type: _sign, productionOrderId, ...fee }) => ({ ...fee, productionId: productionOrderId }))
  if (!problemId) return listed
  const { extraFeeList } = await problemDetail({ id: problemId })
  const isOfProblem = ({ createTime, amount }: (typeof listed)[number]) =>
    extraFeeList?.some((fee) => isOwn(fee) && fee.createTime === createTime && fee.amount === amount)
  return listed.filter(isOfProblem).map((fee) => ({ ...fee, problemId }))
}

/** Nothing tells for which step a fee is. */
export async function ownFeesIn({ jsonStr }: { jsonStr: string }) {
  const [former] = JSON.parse(jsonStr) as NewExtraFee[]
  return former.productionStepId ? [] : (await ownFees(former)).map((fee) => ({ ...fee, jsonStr: [fee] }))
}
