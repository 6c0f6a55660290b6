/*
 * Plays long random but repeatable sequences of actions on applications, and after each accepted
 * one compares the open to-dos with those that ought to be there. `tried` offers actions by
 * status, `acts` carries them out, `toldOf` reads what people have been given, and `duesOf` works
 * out the same from the application itself. What its state alone does not tell, such as news not
 * yet ticked off, is carried along in `left`. Attempts that are refused count for nothing.
 */
import { expect, test } from 'vitest'
import { generateRequestPayBill } from '@/api/approvals/reviewApi'
import * as finance from '@/api/finance/financeApi'
import { cancelReimbursement, free, pay, relaunch } from '@/api/finance/reimbursementApi'
import { reimbursementBatchReview, toDoBatchHandle } from '@/api/people/userApi'
import { applicationStatus, applicationType, payment, type ProcessStatus } from '@/domain/approvals/application'
import { verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { isApproval, isFollowUp } from '@/domain/approvals/toDoCard'
import { billReview, payStatus } from '@/domain/finance/bill'
import { as } from '../../tests/member'
import '../all'
import { expenseClasses } from '../finance/expenseClasses'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { allOrNothing, startAfresh } from '../records'
import { Refusal } from '../refusal'
import { billOf, billTypes, isPaid, processIdOf, type StoredApplication } from './applications'
import { file } from './applying'
import { holdersOf } from './next'
import { waitingAt } from './process'
import { applyWith } from './story'
import { toDos } from './toDos'

const { administrator, office, keeper, merchandiser, purchaser, accountant } = memberIds
const people = [administrator, office, keeper, merchandiser, purchaser, accountant]

/** The same on each run. */
let drawn = 1
/**
 * Each number follows from the one before: 1, 16807, 282475249. Both leave 1 when divided by the
 * length of their list, so the first run files `filings[1]` for `people[1]`. An added or dropped
 * draw shifts all that follow. The list must not be empty.
 */
const oneOf = <Item>(items: Item[]) => items[(drawn = (drawn * 16807) % 2147483647) % items.length]

function money(type: typeof applicationType.reimbursement | typeof applicationType.payment, by: number) {
  const commonCodeId = expenseClasses.find((each) => each.type === type)!.id
  const payee = { payee: '周敏', bank: '招商银行', account: '6225', belongTitle: '寄样衣' }
  return applyWith(type, by, payee, [{ commonCodeId, amount: '45', consumeTime: '2026-12-01', img: [] }])
}

const lamp = { assetType: 0, assetClassId: 1, assetName: '灯管', quantity: '4' }
const filings = [
  (by: number) => money(applicationType.reimbursement, by),
  (by: number) => money(applicationType.payment, by),
  (by: number) => applyWith(applicationType.assets, by, { applyReason: '换灯' }, [lamp]),
]

/**
 * Only follow-ups and approvals are compared; other to-dos about the same application are left
 * out.
 */
const openToDos = (application: StoredApplication) =>
  toDos.all((toDo) => !toDo.status && toDo.refId === processIdOf(application) && (isFollowUp(toDo) || isApproval(toDo)))

const review = (application: StoredApplication, examineResult: Decision) =>
  reimbursementBatchReview({ processIds: String(processIdOf(application)), examineResult, opinion: '', img: '' })
const billIdOf = (application: StoredApplication) => billOf(application)?.id ?? 0
const transfer = { payUserName: '锦云', payAccount: '1', receiverName: '', receiverAccount: '', actualAmount: 45 }

const acts = {
  agree: (application) => review(application, verdict.agreed),
  refuse: (application) => review(application, verdict.refused),
  revoke: ({ id }) => cancelReimbursement({ id }),
  startAgain: ({ id }) => relaunch({ id }),
  // Calls the backend directly and not through a request, so it has to build its own caller with
  // `acting`. The application that comes back joins `versions` in the test.
  fileAnew: ({ id, type, templateId, fields }, by) =>
    allOrNothing(() => file(type, fields, { templateId: String(templateId), oldId: String(id) }, acting(by))),
  // Takes the first open to-do of whoever acts. If he has none, id 0 is sent.
  tickOff(application, by) {
    const own = openToDos(application).find(({ toUserId }) => toUserId === by)
    return toDoBatchHandle({ ids: own?.id ?? 0 })
  },
  pay: (application) => pay({ processId: processIdOf(application) }),
  payNothing: (application) => free({ processId: processIdOf(application) }),
  payAfterAll: (application) => free({ processId: processIdOf(application), isNeedPay: payment.needed }),
  makeBill: (application) => generateRequestPayBill({ processId: processIdOf(application) }),
  examineBill: (application) =>
    finance.checkFinanceBill({ ids: billIdOf(application), examineStatus: billReview.reviewed }),
  payBill: (application) =>
    finance.confirmPayFinanceBill({ ...transfer, id: billIdOf(application), payStatus: payStatus.paid }),
  takeBack: (application) => finance.rollbackPayFinanceBill({ id: billIdOf(application) }),
  dropBill: (application) => finance.disable({ id: billIdOf(application) }),
} satisfies Record<string, (application: StoredApplication, by: number) => unknown>

/**
 * Repeats the items four times to raise their odds. Under review, 'agree' fills 8 of 12 places, so
 * that many applications get as far as approval.
 */
const often = <Item extends string | number>(...items: Item[]) => [1, 2, 3, 4].flatMap(() => items)
const tried: Record<ProcessStatus, (keyof typeof acts)[]> = {
  [applicationStatus.underReview]: [...often('agree', 'agree'), 'refuse', 'revoke', 'pay', 'payNothing'],
  [applicationStatus.approved]: [
    ...often('makeBill', 'examineBill', 'payBill', 'takeBack'),
    'tickOff',
    'dropBill',
    'pay',
    'payNothing',
    'payAfterAll',
  ],
  [applicationStatus.refused]: ['tickOff'],
  [applicationStatus.revoked]: ['tickOff', 'startAgain', 'fileAnew'],
}

/** Who has what still to do. */
type Dues = [who: number, what: string][]

/** Of what was approved, until it is paid. */
function payersOf(application: StoredApplication) {
  // Follows the rule that nobody pays himself: the accountant pays, unless the application is his
  // own, when the other holders of the right are due. Which right that is changes as soon as there
  // is a bill.
  if (isPaid(application) || application.isNeedPay === payment.free) return []
  const right = billOf(application) ? 'financeBillConfirmPay' : 'financeBillGenerateRequestPayBill'
  return application.userId === accountant ? holdersOf(right).filter((id) => id !== accountant) : [accountant]
}

/** What comes of a decision, until somebody ticks it off. */
function outcome({ status, userId, paidBy }: StoredApplication, by: number): Dues {
  // Matters for purchases only. For types that become bills, `duesOf` works out the payers while
  // they are approved and does not look at this.
  if (status === applicationStatus.approved) return [[purchaser, '请采购']]
  // Whoever decides gets no news of his own decision, so an applicant who revokes hears nothing.
  // If it had been paid, the payer has to get the money back as well.
  const news: Dues = userId === by ? [] : [[userId, status === applicationStatus.refused ? '未通过' : '撤销']]
  return paidBy ? [...news, [paidBy, '请收回']] : news
}

/**
 * Reviewers and payers are worked out from the present state; only otherwise does `left` count,
 * which has to be kept up step by step.
 */
function duesOf(application: StoredApplication, left: Dues = []): Dues {
  const { status, at, type } = application
  if (status === applicationStatus.underReview) return waitingAt(at!).map((id) => [id, '审批'])
  const isToBePaid = status === applicationStatus.approved && !!billTypes[type]
  return isToBePaid ? payersOf(application).map((id) => [id, '请付款']) : left
}

/**
 * Titles are reduced to the one phrase that tells the cases apart. A title with none of them is
 * taken for a review.
 */
const words = ['请收回', '请付款', '请采购', '未通过', '撤销']
const toldOf = (application: StoredApplication): Dues =>
  openToDos(application).map(({ toUserId, title }) => [toUserId, words.find((word) => title.includes(word)) ?? '审批'])

test('whoever has to do the next step has one to-do for it, and nobody else has, whatever was done before', async () => {
  startAfresh()
  let accepted = 0
  for (let run = 0; run < 40; run++) {
    const versions = [oneOf(filings)(oneOf(people))]
    const left = new Map<StoredApplication, Dues>()
    const road: string[] = []
    for (let step = 0; step < 20; step++) {
      const application = oneOf(versions)
      // Kept from before the act, because the application is changed in place and the two are
      // compared afterwards.
      const { status } = application
      const told = toldOf(application)
      // Each open to-do adds its owner four more times. With two owners there are 14 entries, and
      // each of them has 5, so most draws fall on somebody who has something to do.
      const by = oneOf([...people, ...often(...told.map(([who]) => who))])
      const act = oneOf(tried[status])
      as(by)
      try {
        const answer = await acts[act](application, by)
        if (act === 'fileAnew') versions.push(answer as StoredApplication)
      } catch (reason) {
        // A refusal is an expected answer: the step is skipped without being counted. Any other
        // error fails the test.
        if (typeof reason === 'string' || reason instanceof Refusal) continue
        throw reason
      }
      accepted++
      road.push(`${act} ${application.id} by ${by}`)
      // Has to come before the comparison of statuses, since starting again changes the status too
      // but ends old news and leaves none.
      if (act === 'startAgain' || act === 'fileAnew') left.clear()
      else if (application.status !== status) left.set(application, outcome(application, by))
      else if (act === 'tickOff') {
        // Getting the money back settles all that was left for this application. Any other tick
        // removes only the entries of whoever ticked.
        const isBack = told.some(([who, what]) => who === by && what === '请收回')
        left.set(application, isBack ? [] : left.get(application)!.filter(([who]) => who !== by))
      }
      // All versions are compared, not just the one acted on, so that an act which disturbs the
      // to-dos of another is noticed. Sorting makes the order irrelevant.
      for (const each of versions)
        expect(toldOf(each).sort(), `${each.id}: ${road}`).toEqual(duesOf(each, left.get(each)).sort())
    }
  }
  // Of 800 attempts more than 100 must have gone through; otherwise the test could pass merely
  // because nearly everything was refused.
  expect(accepted).toBeGreaterThan(100)
})
