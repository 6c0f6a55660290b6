// An application is sent another way than its template says. After a lost answer its process tells whether that was done.
import { addExamineUser, returnReimbursement, transferUser } from '@/api/approvals/reviewApi'
import { examineDetail } from '@/api/finance/reimbursementApi'
import { idsOf, passing, type Passing, type ProcessNode } from '@/domain/approvals/process'
import type { AddedSigners, NodeAction, Return, Transfer } from '@/domain/approvals/review'
import { store } from '@/store'
import { sendOnce } from '@/utils/sending/sendOnce'

const isFor = ({ nodePerson }: ProcessNode, people: string) =>
  idsOf(people).every((id) => idsOf(nodePerson).includes(id))

/** For `sendOnce`: a node has kept that the application came back, or was handed on. */
const whenPassed =
  <Sent extends NodeAction>(isIt: (passing: Passing, sent: Sent, node: ProcessNode) => boolean) =>
  async (sent: Sent) =>
    (await examineDetail(sent)).flatMap((node) =>
      (node.processNodeRecordList ?? [])
        .filter((each) => isIt(each, sent, node))
        .map(({ createTime }) => ({ ...sent, createTime })),
    )

export const sendBack = (sent: Return) =>
  sendOnce(
    returnReimbursement,
    sent,
    whenPassed<Return>(({ type, content }, { opinion }) => type === passing.returned && content === opinion),
  )

export const handOn = (sent: Transfer) =>
  sendOnce(
    transferUser,
    sent,
    whenPassed<Transfer>(
      ({ type, transferFromUserName }, { transferUser: to }, node) =>
        type === passing.handedOn && transferFromUserName === store.user!.username && isFor(node, to),
    ),
  )

/** Their node waits for them. */
export const addSigners = (sent: AddedSigners) =>
  sendOnce(addExamineUser, sent, async ({ processId, addUsers }) => {
    const nodes = await examineDetail({ processId })
    return nodes.some((node) => node.isAddSign && !node.log?.length && isFor(node, addUsers)) ? [sent] : []
  })
