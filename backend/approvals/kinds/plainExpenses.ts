// The same applications and processes, as the plain pages read them; and their own short form for an expense.
import type { Contract } from '@/api/action'
import {
  getMenu,
  getProcessStep,
  getReimbursementDetail,
  listExamineNodes,
  processLogs,
  reimbursementList,
  workflowDetail,
  workflowList,
} from '@/api/finance/reimbursementApi'
import { applicationStatus, applicationType } from '@/domain/approvals/application'
import type { MoneySearch } from '@/domain/approvals/kinds/moneyRequest'
import { faultsInExpense, type ExpenseFields, type PlainDetail } from '@/domain/approvals/kinds/plainExpense'
import { applicationNames, applyslot } from '@/domain/approvals/options'
import { idsOf, verdict } from '@/domain/approvals/process'
import { firstFault } from '@/domain/faults'
import { isSameCode } from '@/domain/options'
import { accountOwner, byDefault, usable } from '@/domain/people/payeeAccount'
import { files } from '../../files'
import { nameOf } from '../../people/accounts'
import { accountsOf } from '../../people/payeeAccounts'
import type { Caller } from '../../people/sessions'
import { pageOf, type Paging } from '../../records'
import { Refusal } from '../../refusal'
import { answer, byRecord, type Sent } from '../../server'
import { day } from '../../time'
import { applicationOf, applications, processIdOf, type StoredApplication } from '../applications'
import { file } from '../applying'
import { waitingAt } from '../process'
import { asDetail } from '../shownApplications'
import { nodesOf, templates } from '../templates'
import { filedMoney, nextLineId } from './moneyRequests'

/**
 * Takes the first template for expenses of the caller's tenant, or undefined if there is none.
 */
const templateFor = ({ member }: Caller) =>
  templates.find(({ type, tenantId }) => type === applicationType.reimbursement && tenantId === member?.tenantId)

/**
 * Gives the form its nodes and fileExpense its yardstick, so chosen approvers are checked against
 * the same people that were offered. Without a template the list is empty.
 */
const nodesFor = (caller: Caller) => {
  const template = templateFor(caller)
  return (template ? nodesOf(template) : []).map(({ nodeId, nodeName, nodePerson }) => ({
    nodeId,
    nodeName,
    examinUsers: idsOf(nodePerson).map((id) => ({ id: Number(id), name: nameOf(Number(id)) })),
  }))
}

answer(listExamineNodes, (_none, caller) => nodesFor(caller), 'expense')

/** The money goes to the applicant's own account. */
export function fileExpense(sent: Sent<ExpenseFields>, caller: Caller) {
  const { type, amount, detail = '', img, wfExamineVos } = sent
  const chosen: { nodeId: number; examineUserId: number }[] = JSON.parse(wfExamineVos || '[]')
  // Turns the list into a lookup by node for the fault check: node 4 with approver 9 becomes { 4:
  // 9 }. If a node is sent twice, the later choice wins.
  const approvers = Object.fromEntries(chosen.map(({ nodeId, examineUserId }) => [nodeId, examineUserId]))
  const fault = firstFault(faultsInExpense(sent, nodesFor(caller), approvers))
  if (fault) throw new Refusal(fault)
  const memberId = caller.member!.id
  // Disabled accounts go first, so a default account that is disabled is passed over for the first
  // usable one.
  const accounts = accountsOf(accountOwner.person, memberId).filter(({ isEnable }) => isEnable === usable.yes)
  const account = accounts.find(({ isDefault }) => isDefault === byDefault.yes) ?? accounts[0]
  if (!account) throw new Refusal('请先添加可用的收款账户')
  // A path that belongs to no known file leaves the line without a picture and raises no fault.
  const voucher = files.find(({ path }) => path === img)
  // The short form has one amount and no day of its own, so it becomes a single line, dated the
  // day it is filed.
  const line = {
    id: nextLineId(),
    commonCodeId: '',
    typeName: type,
    amount: Number(amount),
    detail,
    consumeTime: day(),
    img: voucher ? [{ id: voucher.id, path: voucher.path, url: `/files/${voucher.path}` }] : [],
    checkStatus: '',
    checkOpinion: '',
  }
  // The account's details are written out here in place of a reference to it. The total is taken
  // from the line, so the two cannot differ.
  const fields = {
    belongTitle: type,
    memo: '',
    payee: account.payUserName,
    bank: account.bank,
    account: account.payAccount,
    payAccountName: caller.member!.payAccountName,
    totalAmount: line.amount,
    detail: [line],
  }
  file(applicationType.reimbursement, fields, { templateId: String(templateFor(caller)!.id) }, caller)
  return null
}

/**
 * Only under review counts as being dealt with; approved, refused and any other status read as
 * finished.
 */
const statusOf = ({ status }: StoredApplication) => (status === applicationStatus.underReview ? '处理中' : '已办结')
/**
 * Other kinds of application may have no detail lines; the empty object lets callers read typeName
 * or detail as undefined without failing.
 */
const firstLine = (application: StoredApplication) => application.fields.detail?.[0] ?? {}

interface Search {
  startTime?: string
  endTime?: string
}

/**
 * Both ends are included. Cutting createTime to the day matters for the end: with its hours, a
 * time on the last day would sort after the bare day and be lost.
 */
const isWithin = ({ startTime, endTime }: Search, { createTime }: StoredApplication) =>
  (!startTime || createTime.slice(0, 10) >= startTime) && (!endTime || createTime.slice(0, 10) <= endTime)

function plainExpenses(sent: { search?: string } & Paging, { member }: Caller) {
  const sought: { type?: string; status?: 'processing' | 'finish' | '' } & Search = JSON.parse(sent.search || '{}')
  // Shows the caller's own expenses only. The status test compares two booleans, so "processing"
  // wants those under review and "finish" the rest, while an empty status takes both.
  const found = applications.all(
    (each) =>
      each.type === applicationType.reimbursement &&
      each.userId === member?.id &&
      isWithin(sought, each) &&
      (!sought.status || (each.status === applicationStatus.underReview) === (sought.status === 'processing')) &&
      String(firstLine(each).typeName).includes(sought.type ?? ''),
  )
  // The page is cut before the rows are shaped, so only the rows shown are worded.
  const reimbursementVoList = pageOf(found, sent).rows.map((each) => ({
    processId: processIdOf(each),
    type: firstLine(each).typeName,
    detail: firstLine(each).detail,
    createTime: each.createTime,
    statusCn: statusOf(each),
  }))
  return { reimbursementVoList }
}

/** The path of those who follow their requests for money: the plain pages ask it with a search of their own. */
type Asked = Partial<MoneySearch> & Paging & { search?: string }

// Two pages share this path, and a search that is not empty tells them apart. The plain pages
// therefore have to send one even without filters; "{}" will do.
answer(
  reimbursementList as Contract<Asked, any>,
  (sent, caller) => (sent.search ? plainExpenses(sent, caller) : filedMoney(sent, caller)),
  byRecord,
)

// The code is sent as text because workflowList compares it with the type turned into text.
answer(
  getMenu,
  () => applyslot().map(({ value, label }) => ({ menuCode: `${value}`, menuName: label })),
  'examineApprove',
)

answer(
  workflowList,
  (sent, { member }) => {
    const sought = JSON.parse(sent.search || '{}')
    const me = member?.id ?? 0
    // Waiting means that the application is under review and the caller is among those its current
    // node waits for.
    const waits = ({ status, at }: StoredApplication) =>
      status === applicationStatus.underReview && !!at && waitingAt(at).includes(me)
    // hadExamine may arrive as a boolean or as text, hence String. If true, the list holds what
    // the caller has reviewed, whatever became of it; otherwise what waits for him.
    const found = applications.all(
      (each) =>
        (String(sought.hadExamine) === 'true' ? each.reviewers.includes(me) : waits(each)) &&
        (!sought.menuCode || String(each.type) === sought.menuCode) &&
        isWithin(sought, each) &&
        nameOf(each.userId).includes(sought.searchUserId ?? ''),
    )
    // Not each kind has a title; one that gives a reason instead, such as taking garments off the
    // shelf, shows that.
    const reviewVos = pageOf(found, sent).rows.map((each) => ({
      processId: processIdOf(each),
      menuCode: String(each.type),
      reimbursementType: `${nameOf(each.userId)}提交的${applicationNames[each.type]}`,
      type: each.fields.belongTitle ?? each.fields.applyReason ?? '',
      createTime: each.createTime,
      statusCn: statusOf(each),
    }))
    return { reviewVos }
  },
  'examineApprove',
)

function plainDetail({ processId }: { processId: string }, caller: Caller): { data: PlainDetail } {
  const application = applicationOf({ processId }, caller)
  const { belongTitle, totalAmount, detail, img, createTime } = asDetail(application)
  // The application's own pictures come before those of its lines, and the first of them all is
  // the one shown.
  const pictures = [...img, ...detail.flatMap((line) => line.img ?? [])]
  // Lines without text are left out, so no stray separators appear; if none has text, the title
  // stands in.
  const texts = detail.map((line) => line.detail).filter(Boolean)
  const data = {
    type: firstLine(application).typeName ?? applicationNames[application.type],
    amount: totalAmount,
    detail: texts.join('；') || belongTitle,
    img: pictures[0]?.url ?? '',
    createTime,
  }
  return { data }
}

answer(getReimbursementDetail, plainDetail, 'expense')
// The same answer as for applicants, under the approvers' right; applicationOf gets the caller in
// both cases.
answer(workflowDetail, plainDetail, 'examineApprove')

answer(
  getProcessStep,
  ({ processId }, caller) => {
    const { nodes, at, status } = applicationOf({ processId }, caller)
    // With three nodes and the second one current, reached is 1 and the first two are marked. An
    // approved application without a current node marks all of them, and one that ended otherwise
    // marks none.
    const reached = at ? nodes.indexOf(at) : status === applicationStatus.approved ? nodes.length : -1
    return { nodeStepVos: nodes.map(({ name }, index) => ({ nodeName: name, isGoto: index <= reached })) }
  },
  ['examineApprove', 'expense'],
)

answer(
  processLogs,
  ({ processId, ...paging }, caller) => {
    // The entries follow the order of the nodes, and within a node the order of its log; they are
    // not sorted by date.
    const logs = applicationOf({ processId }, caller).nodes.flatMap(({ log }) => log)
    const processLogVoList = pageOf(logs, paging).rows.map(
      ({ examineDate, examineUserName, examineResult, opinion }) => ({
        examineDate,
        examineUserName,
        examineResultCn: isSameCode(examineResult, verdict.agreed) ? '同意' : '拒绝',
        opinion,
      }),
    )
    return { processLogVoList }
  },
  ['examineApprove', 'expense'],
)
