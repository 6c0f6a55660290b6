import { followList, inferiorExtraFee } from '@/api/production/productionApi'
import { feeForms, feePlaces, openFees, type FlowFee, type NewExtraFee } from '@/domain/production/extraFee'
import { store } from '@/store'
import { existence } from '@/utils/permission'

const isOwn = ({ username }: FlowFee) => username === store.user!.username

/** What was added to a production order's bill, or taken off it: for a problem, or for whatever else. */
export async function feesOf(batchNum: string, ofProblem: boolean, more: Partial<typeof openFees> = {}) {
  const asked = { ...openFees, status: '' as const, batchNum, ...more, currentPage: 1, pageSize: 100 }
  const { data } = batchNum ? await followList(asked) : { data: [] }
  const isOfProblem = (source: number) => source === feeForms[feePlaces.problem].source
  return data.filter((fee) => fee.batchNum === batchNum && isOfProblem(fee.source) === ofProblem)
}

type StoredFee = Pick<NewExtraFee, 'name' | 'amount' | 'deliveryFlowId' | 'problemId' | 'productionId'> & {
  createTime: string
}

/** The user's fees for the same delivery, problem or order, in the words in which they are sent, as far as he may see them. */
export const ownFees =
  (batchNum: string) =>
  async ({ deliveryFlowId, problemId, productionId, name }: NewExtraFee): Promise<StoredFee[]> => {
    if (deliveryFlowId) {
      const fees = existence('inferiorExtraFeeDetail') ? await inferiorExtraFee({ deliveryFlowId }) : []
      return fees.filter(isOwn).map((fee) => ({ ...fee, deliveryFlowId, productionId }))
    }
    const fees = await feesOf(batchNum, !!problemId, { name, createUser: store.user!.userId ?? '' })
    return fees.map(({ type: _sign, ...fee }) => ({ ...fee, problemId, productionId }))
  }

/** Nothing tells for which step a fee is. */
export const ownFeesIn =
  (batchNum: string) =>
  async ({ jsonStr }: { jsonStr: string }) => {
    const [former] = JSON.parse(jsonStr) as NewExtraFee[]
    return former.productionStepId ? [] : (await ownFees(batchNum)(former)).map((fee) => ({ ...fee, jsonStr: [fee] }))
  }
