// What an entry is noted with. Without a network the last answers stand in: receipts are photographed on the road.
import { commonList, personalAccount } from '@/api/finance/reimbursementApi'
import { assistItemCommon, getnecessaryProof } from '@/api/styles/styleMaterialApi'
import { store } from '@/store'

function lastKnown<Given, Answer>(ask: (given: Given) => Promise<Answer>) {
  const known = new Map<string, Answer>()
  return async (given: Given) => {
    const question = `${store.user?.id} ${JSON.stringify(given)}`
    try {
      const answer = await ask(given)
      known.set(question, answer)
      return answer
    } catch (reason) {
      if (!known.has(question)) throw reason
      return known.get(question)!
    }
  }
}

export const classesKnown = lastKnown(commonList)
export const proofsKnown = lastKnown(getnecessaryProof)
export const itemsKnown = lastKnown(assistItemCommon)
export const accountsKnown = lastKnown(personalAccount)
