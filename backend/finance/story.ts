// What the company's people have noted in their books before the demonstration starts, and claimed of it.
import { applicationType } from '@/domain/approvals/application'
import { linesText } from '@/domain/approvals/kinds/moneyRequest'
import { copyNode, verdict } from '@/domain/approvals/process'
import { claimOf, trade } from '@/domain/finance/bookkeeping'
import { accountOwner, byDefault, usable } from '@/domain/people/payeeAccount'
import { applications } from '../approvals/applications'
import { tellDoers } from '../approvals/approvedWork'
import { fileForm } from '../approvals/filing'
import '../approvals/kinds/moneyRequests'
import { decide } from '../approvals/process'
import '../approvals/story'
import { templates } from '../approvals/templates'
import '../partners/partnerAccounts'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { account, payeeAccounts } from '../people/payeeAccounts'
import { story } from '../records'
import { day, daysAgo, now } from '../time'
import { asListed, entries, type StoredEntry } from './entries'
import { expenseClasses } from './expenseClasses'
import { note } from './noting'

const { administrator, office, merchandiser, accountant } = memberIds

/**
 * The id as text, like the other values of a form. The name has to be among the expense classes;
 * an unknown one throws here.
 */
const classNamed = (name: string) => String(expenseClasses.find((each) => each.name === name)!.id)

function spend(memberId: number, className: string, amount: string, detail: string, time: string, more = {}) {
  // The member needs a personal account by now, or this throws; so the story adds the accounts
  // before anything is spent.
  const accountId = payeeAccounts.find(({ type, refId }) => type === accountOwner.person && refId === memberId)!.id
  const fields = {
    tradeType: `${trade.spent}`,
    consumeTime: time,
    amount,
    reimbursementClassId: classNamed(className),
    detail,
    accountId: String(accountId),
    delayProofTime: '',
    necessaryProof: '',
    assistItemDetailStr: '',
  }
  // What is in more comes last and replaces the defaults, as when a returned deposit turns
  // trade.spent into trade.earned.
  return note({ ...fields, ...more }, acting(memberId))
}

/**
 * Files a reimbursement through fileForm, with its lists as JSON text as a form sends them, and
 * answers the stored application so that the story can decide on it.
 */
function claim(memberId: number, belongTitle: string, claimed: StoredEntry[]) {
  const { id, copied } = templates.find(({ type }) => type === applicationType.reimbursement)!
  // The payee comes from the first entry's account alone, so claimed must not be empty and its
  // entries should share one account.
  const { payUserName: payee, bank, payAccount } = payeeAccounts.get(claimed[0].accountId)
  const filing = {
    templateId: String(id),
    wfExamineVos: JSON.stringify(copied.map((examineUserId) => ({ nodeId: copyNode, examineUserId }))),
    details: linesText(applicationType.reimbursement, claimed.map(asListed).map(claimOf)),
  }
  fileForm(
    applicationType.reimbursement,
    { belongTitle, payee, bank, account: payAccount, ...filing },
    acting(memberId),
  )
  // The application is read back as the first of the list, which has to be the one just filed;
  // nothing else may be filed in between.
  return applications.all()[0]
}

story([entries], () => {
  payeeAccounts.add(
    account(accountOwner.person, administrator, ['周敏', '旧工资卡', '工商银行广州海珠支行', '6222020000100001'], {
      isDefault: byDefault.no,
      isEnable: usable.no,
    }),
  )
  payeeAccounts.add(
    account(accountOwner.person, administrator, ['周敏', '工资卡', '招商银行广州分行', '6225880000100002']),
  )
  payeeAccounts.add(
    account(accountOwner.person, merchandiser, ['林晓梅', '工资卡', '工商银行广州海珠支行', '6222023602001002003']),
  )

  daysAgo(8, () => {
    const late = { delayProofTime: day(5) }
    const taxi = spend(administrator, '出租车', '86.4', '去佛山看工厂', `${day(-8)} 09:12:00`, late)
    const parcel = spend(administrator, '快递费', '23', '寄样衣给客户', `${day(-8)} 15:40:00`)
    const paid = claim(administrator, '佛山看厂', [taxi, parcel])
    decide(paid, paid.at!, office, verdict.agreed)
    // The payment is written straight into the application here, without a finance bill.
    paid.actualPayTime = now()
    tellDoers(paid, accountant)
    const meal = spend(administrator, '其他', '320', '请工厂吃饭', `${day(-8)} 12:30:00`)
    const refused = claim(administrator, '工厂招待', [meal])
    decide(refused, refused.at!, office, verdict.refused, { opinion: '请写明招待对象' })
  })
  // No claim follows for these entries, so unlike the taxi, the parcel and the meal above they
  // belong to no application.
  daysAgo(1, () => {
    spend(administrator, '快递费', '12.5', '色卡寄绍兴', `${day(-1)} 10:05:00`)
    spend(administrator, '快递费', '18', '样衣寄杭州', `${day(-1)} 11:20:00`)
    spend(administrator, '其他', '3', '退回押金', `${day(-1)} 14:00:00`, { tradeType: `${trade.earned}` })
    spend(administrator, '出租车', '45.8', '面料市场来回', `${day(-1)} 16:30:00`, { delayProofTime: day(6) })
    spend(merchandiser, '快递费', '15', '寄大货样', `${day(-1)} 17:00:00`)
  })
  // place counts from 0: the first entry, 655.56, is a 快递费 numbered 1 at 08:10, and the seventh,
  // 66, is a 其他 numbered 7 at 08:16. Starting at 10 keeps the minutes two digits long.
  for (const [place, amount] of ['655.56', '20.04', '8', '36', '9.9', '120', '66'].entries())
    spend(administrator, place ? '其他' : '快递费', amount, `样衣间杂项${place + 1}`, `${day()} 08:${10 + place}:00`)
})
