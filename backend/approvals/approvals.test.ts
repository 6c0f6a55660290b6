/*
 * Sends applications and to-dos through the calls that the app makes, and checks what each member
 * then finds in his lists. `as` sets the member for whom the following calls are made, and
 * `waiting`, `decide` and `purchase` set him too, so the order of lines decides whose rights
 * count. Most tests file a purchase, lead it from approver to approver and compare the review
 * list, the to-dos and the status. Where no call tells enough, they look at the stored records,
 * which are shared and therefore reset before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { reimbursementCreate, reimbursementDetailDelete, saveOrUpdate } from '@/api/approvals/applicationApi'
import * as reviews from '@/api/approvals/reviewApi'
import { cancelReimbursement, examineDetail, pay, relaunch } from '@/api/finance/reimbursementApi'
import { reimbursementCancelOrderAdd } from '@/api/finance/reimbursementCategoryApi'
import { RoleGetMsgUserBatchDeleteUser } from '@/api/people/userAdminApi'
import * as users from '@/api/people/userApi'
import { reimbursementDetailRepeat } from '@/api/production/productionApi'
import { processNodeList } from '@/api/sampleApi'
import { outProductConfirmOut } from '@/api/warehouse/depotApi'
import { applicationType } from '@/domain/approvals/application'
import { blankAssetLine } from '@/domain/approvals/kinds/assetPurchase'
import { boughtOutside } from '@/domain/approvals/kinds/replenishment'
import { verdict } from '@/domain/approvals/process'
import type { Decision } from '@/domain/approvals/review'
import { as } from '../../tests/member'
import '../all'
import { addAsset } from '../office/assets/assets'
import { enterBought } from '../office/assets/bought'
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { startAfresh } from '../records'
import { lotsFor, outLines } from '../warehouse/outOrders/outOrders'
import { purchaseSkus } from '../warehouse/purchases/purchases'
import { portion } from '../warehouse/stock/stock'
import { applications, processIdOf, type StoredApplication } from './applications'
import { openWork } from './approvedWork'
import { decide as agree } from './process'
import { templates } from './templates'
import { toDos, type StoredToDo } from './toDos'

const { administrator, worker, office, keeper, merchandiser, accountant } = memberIds
/**
 * One page that is large enough: on a short one, something missing from a list might just be on
 * the next page.
 */
const everything = { currentPage: 1, pageSize: 99 }

beforeEach(startAfresh)

/** A purchase that the office reviews first, then the administrator; the keeper gets a copy. */
async function purchase(applicant = administrator) {
  // The applicant stays the caller after this function returns, and some tests count on that.
  as(applicant)
  const { id } = templates.find(({ name }) => name === '资产采购审批')!
  await reimbursementCreate({
    type: 5,
    applyReason: '换灯',
    details: JSON.stringify([
      { ...blankAssetLine, assetType: 0, assetClassId: 1, assetName: '灯管', assetModel: 'T8', quantity: '4' },
    ]),
    templateId: id,
    version: '1',
    sendMessage: 1,
    oldId: '',
    img: '',
    // The approvers that a phone names don't count.
    wfExamineVos: JSON.stringify([
      { nodeId: 1, examineUserId: worker, sort: 1 },
      { nodeId: -1, examineUserId: keeper },
    ]),
  })
  // The new application is taken from the top of the applicant's list, so this relies on the
  // newest coming first. Its `nodeId` and `sort` are those of the node where it stands just after
  // filing.
  return (await reviews.reimbursementAboutMeList(everything))[0]
}

/**
 * Tells whether the application waits for this member, who remains the caller afterwards. The
 * review list and the open to-dos must agree: one to-do if it is in the list, none if it isn't.
 * The answer is undefined when it doesn't wait for him.
 */
const waiting = async (memberId: number, processId: number) => {
  as(memberId)
  const inList = (await reviews.examineList(everything)).find((each) => each.processId === processId)
  const toDos = await users.handleList({ ...everything, status: 0 })
  expect(toDos.filter(({ refId }) => refId === processId)).toHaveLength(inList ? 1 : 0)
  return inList
}

/**
 * Reviews the application where it stands now: node and place are read anew, so a test needn't
 * track them. It throws if it isn't this member's turn, which makes a row of calls a check of the
 * order too. 0 agrees and 2 refuses.
 */
async function decide(memberId: number, processId: number, examineResult: Decision = 0) {
  const { nodeId, sort } = (await waiting(memberId, processId))!
  return reviews.reimbursementReview({ processId, nodeId, sort, examineResult, opinion: '' })
}

/**
 * Asks as whoever is the caller at that moment, so he must be allowed to read the application. 1
 * is approved, 2 is refused.
 */
const statusOf = async (processId: number) => (await users.reimbursementReimbursementDetail({ processId })).status

test('an application goes from approver to approver, and each reviews it where he saw it', async () => {
  const { processId, nodeId, sort } = await purchase(merchandiser)
  // What a page opened right after filing would send: it still names the office's node when the
  // administrator uses it below.
  const seen = { processId, nodeId, sort, opinion: '' }
  expect(await waiting(worker, processId)).toBeUndefined()
  // The phone named the worker as approver, but the template doesn't, so he can't even read the
  // application.
  await expect(users.reimbursementReimbursementDetail({ processId })).rejects.toBe('数据不存在')
  await decide(office, processId)
  as(administrator)
  // It is the administrator's turn by now, yet he is refused, because he names the node that the
  // application has left.
  await expect(reviews.reimbursementReview({ ...seen, examineResult: 0 })).rejects.toBe(
    '该申请已流转到其他节点，请刷新后重试',
  )
  await decide(administrator, processId)
  expect(await statusOf(processId)).toBe(1)
  as(keeper)
  expect(await reviews.reimbursementCcList(everything)).toContainEqual(
    expect.objectContaining({ processId, status: 1 }),
  )
})

test('nobody reviews what he applies for himself', async () => {
  const { processId } = await purchase(office)
  expect(await waiting(office, processId)).toBeUndefined()
  // The office's node names only the applicant and is left out, so the administrator's is the only
  // one and a single agreement approves it.
  await decide(administrator, processId)
  expect(await statusOf(processId)).toBe(1)
})

test('whoever gets an application back reviews it again, and the former reviews stay known', async () => {
  const { processId, id: reimbursementId } = await purchase(merchandiser)
  await decide(office, processId)
  as(administrator)
  // The first node listed is the office's, the one to which the application goes back.
  const [target] = await processNodeList({ processId })
  const action = { processId, reimbursementId, templateId: '', version: '' }
  await reviews.returnReimbursement({ ...action, nodeId: target.nodeId, sort: target.sort, opinion: '哪个灯?' })
  expect(await waiting(administrator, processId)).toBeUndefined()
  // The office's former agreement no longer counts at its node: the log is empty and nobody is
  // named as having examined it.
  expect(await waiting(office, processId)).toMatchObject({ nowUserId: String(office), nowNodeLog: [] })
  expect(await users.findByIds({ ids: String(processId) })).toMatchObject([{ examinedUser: [] }])
  expect((await examineDetail({ processId }))[0]).toMatchObject({
    log: [],
    processNodeRecordList: [{ type: 1, content: '哪个灯?', launchProcessNodeName: '总经理审批' }],
  })
  // The office is the caller since `waiting`. Its reviewed list still has the application, because
  // `reviewers` keeps everybody who ever reviewed it, whatever happens to the node's log.
  expect((await reviews.reviewedList(everything)).map((each) => each.processId)).toContain(processId)
})

test('an approver hands his review on, or has others review before or after him', async () => {
  const { processId, id: reimbursementId, nodeId, sort } = await purchase(merchandiser)
  const action = { processId, reimbursementId, templateId: '', version: '', nodeId, sort }
  as(office)
  const applicant = String(merchandiser)
  // Neither road may lead to the applicant, whether he takes over the review or joins it.
  for (const asked of [
    reviews.transferUser({ ...action, transferUser: applicant }),
    reviews.addExamineUser({ ...action, addUsers: applicant }),
  ])
    await expect(asked).rejects.toBe('不能由申请人审批自己的申请')
  await reviews.transferUser({ ...action, transferUser: String(accountant) })
  expect(await waiting(office, processId)).toBeUndefined()
  expect(await waiting(accountant, processId)).toBeDefined()
  // `waiting` has made the accountant the caller, who now holds the office's node. Way 2 puts the
  // worker after him, way 1 the others before him. The worker comes first here because `action`
  // names the accountant's turn, and he loses that turn as soon as somebody reviews before him.
  await reviews.addExamineUser({ ...action, addUsers: String(worker), addExamineWay: 2 })
  await reviews.addExamineUser({ ...action, addUsers: `${keeper},${office}`, addExamineWay: 1 })
  expect(await waiting(accountant, processId)).toBeUndefined()
  // The order expected: those put before the accountant, he himself, the one put after him, then
  // the template's last node. `decide` throws for anybody whose turn hasn't come.
  for (const each of [keeper, office, accountant, worker, administrator]) await decide(each, processId)
  expect(await statusOf(processId)).toBe(1)
})

test('only the applicant hears of a refused application, nobody of a revoked one, which can start again', async () => {
  const refused = await purchase()
  await decide(office, refused.processId, 2)
  expect(await waiting(office, refused.processId)).toBeUndefined()
  expect(await statusOf(refused.processId)).toBe(2)
  as(administrator)
  // The administrator applied here, so the news of the refusal is his; it repeats the reason for
  // the purchase, by which he recognises it.
  const [toDo] = await users.handleList({ ...everything, status: 0 })
  expect(toDo).toMatchObject({ title: '周敏提交的资产购买申请未通过', content1: expect.stringContaining('换灯') })

  const { id, processId } = await purchase()
  as(office)
  await expect(cancelReimbursement({ id })).resolves.toBeNull() // he looks after everybody's
  expect(await waiting(office, processId)).toBeUndefined()
  as(administrator)
  // Starting again keeps the record: the same process id waits for the office once more, from the
  // first node on.
  await relaunch({ id })
  expect(await waiting(office, processId)).toBeDefined()
})

test('whoever takes goods off the shelf reads how many by now', async () => {
  const type = applicationType.offShelf
  // Uses an application that the records hold from the start and that stands at an approver.
  const application = applications.find((each) => each.type === type && !!each.at)!
  const take = (banNumber: number) => {
    // Before anybody has reviewed it, the approver whose turn it is corrects it. Afterwards the
    // first reviewer does, who may still do so once it is approved and `at` is empty.
    as(application.reviewers[0] ?? application.at!.people[0])
    const details = JSON.stringify([{ banOrderId: 'CG1002', banSkuCode: 'JY2044-Q卡其M', banNumber }])
    return saveOrUpdate({ id: application.id, type, details })
  }
  await take(3)
  // `application` is the stored record itself, so `at` moves with each decision and is empty after
  // the last one.
  while (application.at) await decide(application.at.people[0], processIdOf(application))
  await take(2)
  // The line's id is read only now, after the corrections. It is the only line left, so it can't
  // be taken out.
  const [{ id }] = application.fields.banDetailList
  await expect(reimbursementDetailDelete({ id })).rejects.toMatch('至少保留一条')
  // The to-do was made when 3 were approved; the later correction to 2 has to reach both its text
  // and the line that the warehouse sends out.
  expect(openWork(application)[0].content1).toMatch(/ 2件$/)
  const line = outLines.all()[0]
  expect(line.quantity).toBe(2)
  as(openWork(application)[0].toUserId)
  await outProductConfirmOut({
    details: JSON.stringify([{ id: line.id, numberStr: portion(lotsFor(line), 2) }]),
  })
  // Confirming the goods out ends the to-do by itself; nobody has to tick it off.
  expect(openWork(application)).toEqual([])
})

test('who does what was approved ends it, not its applicant; the next one hears of it', async () => {
  // The member's open to-dos about this purchase, found by its reason; he becomes the caller.
  const open = async (memberId: number) => {
    as(memberId)
    const found = await users.handleList({ ...everything, status: 0 })
    return found.filter(({ content1 }) => content1?.includes('换灯'))
  }
  const wanted = applications.get((await purchase()).id)
  while (wanted.at) await decide(wanted.at.people[0], processIdOf(wanted))
  const [task] = openWork(wanted)
  as(administrator)
  // Having applied for it gives the administrator no right to delete the to-do of whoever does the
  // work.
  await expect(users.toDelete({ id: task.id })).rejects.toMatch('不能修改或删除')
  as(task.toUserId)
  await users.toDoBatchHandle({ ids: task.id })
  // Once the goods are bought, the turn passes to the accountant, who enters them in the list of
  // assets.
  expect((await open(accountant)).map(({ title }) => title)).toEqual(['资产已采购，请登记到资产列表'])

  // Adds an asset and counts it against what was bought but isn't entered yet.
  const enter = (name: string, model = 'T8') =>
    enterBought(addAsset({ name, classId: 1, model }, accountant), 1, acting(accountant))
  enter('灯管', 'T5')
  enter('台灯', '')
  // 4 were bought and 3 are left, so only one of the two entries above was counted.
  expect((await open(accountant))[0].content1).toMatch('灯管 3件')
  // Three more entries finish the accountant's to-do, although their name is only similar to the
  // one applied for.
  for (let left = 3; left > 0; left--) enter('LED灯管')
  expect(await open(accountant)).toEqual([])
})

test('who refuses to do what was approved ends it and says why, unless others do a part of it', async () => {
  // Agrees for the first person of each node directly, without a call or a change of caller, and
  // returns the first to-do that the approval has made.
  const approved = (application: StoredApplication) => {
    while (application.at) agree(application, application.at, application.at.people[0], verdict.agreed)
    return openWork(application)[0]
  }
  const refuse = ({ id, toUserId }: StoredToDo) => {
    as(toUserId)
    return users.toDoBatchRefuse({ ids: id, opinion: '本月没有预算' })
  }
  const lamps = applications.get((await purchase(merchandiser)).id)
  await refuse(approved(lamps))
  // The refusal is logged at the node where the application was last approved: the first entry is
  // the approver's agreement, the second that of the member who wouldn't do the work. The status
  // turns from approved to refused.
  expect(lamps).toMatchObject({ status: 2, at: { log: [{}, { opinion: '本月没有预算' }] } })
  // The newest to-do comes first, and it tells the applicant the reason.
  expect(toDos.all()[0]).toMatchObject({ toUserId: merchandiser, content1: expect.stringMatching(/本月没有预算$/) })

  const lack = applications.find(({ type, at }) => type === applicationType.material && !!at)!
  const [line] = lack.fields.batchVos[0].majorsDetailVos
  // A second line, to be bought outside, gives the work to two parties. It has to be there before
  // the approval, because the to-dos are made from the fields at that moment.
  lack.fields.batchVos[0].majorsDetailVos.push({ ...line, access: boughtOutside })
  await refuse(approved(lack))
  // One to-do is refused and the other stays open, so the application remains approved; the
  // applicant still hears the reason.
  expect([lack.status, openWork(lack).length]).toEqual([1, 1])
  expect(toDos.all()[0]).toMatchObject({ toUserId: lack.userId, content1: expect.stringMatching(/本月没有预算$/) })
})

test('what waits for somebody who leaves waits for the administrator, and so does what would come to him later', async () => {
  const first = await purchase(merchandiser)
  const sentBack = await purchase(merchandiser)
  // This one is past the office before the office leaves, the other still waits there.
  await decide(office, sentBack.processId)
  as(administrator)
  await RoleGetMsgUserBatchDeleteUser({ ids: office })
  expect(await waiting(administrator, first.processId)).toMatchObject({ nowUserId: String(administrator) })
  // The administrator decides twice: first in the office's place, then at his own node.
  await decide(administrator, first.processId)
  await decide(administrator, first.processId)
  expect(await statusOf(first.processId)).toBe(1)

  const { processId, id: reimbursementId } = sentBack
  const [{ nodeId, sort }] = await processNodeList({ processId })
  const back = { processId, reimbursementId, templateId: '', version: '', nodeId, sort, opinion: '' }
  // The first node belonged to the member who left, so an application that comes back to it later
  // goes to the administrator too.
  await reviews.returnReimbursement(back)
  expect(await waiting(administrator, processId)).toMatchObject({ nodeId })
  // The same holds for one filed after he left, with the template that used to name him.
  expect(await waiting(administrator, (await purchase(merchandiser)).processId)).toBeDefined()
})

test('an approver who leaves holds nobody up where the administrator has agreed already', async () => {
  const { processId, id: reimbursementId, nodeId, sort } = await purchase(merchandiser)
  as(office)
  const action = { processId, reimbursementId, templateId: '', version: '', nodeId, sort }
  // The keeper is named twice, but `waiting` below allows him only one to-do.
  await reviews.addExamineUser({ ...action, addUsers: `${administrator},${keeper},${keeper}`, addExamineWay: 1 })
  await decide(administrator, processId)
  expect(await waiting(keeper, processId)).toBeDefined()
  as(administrator)
  await RoleGetMsgUserBatchDeleteUser({ ids: keeper })
  // The keeper's turn would fall to the administrator, who has agreed here already, so it passes
  // straight on to the office.
  expect(await waiting(office, processId)).toBeDefined()
})

test('several applications are reviewed together, or none of them', async () => {
  as(administrator)
  // Takes the place of the helper above within this test: all that waits for the administrator,
  // apart from returns.
  const waiting = async () =>
    (await reviews.examineList(everything)).filter(({ type }) => type !== applicationType.returning)
  const pending = await waiting()
  const garments = pending.find(({ type }) => type === 6)!
  const nodes = pending.map(({ nowProcessNodeId }) => nowProcessNodeId).join(',')
  const decision = { examineResult: 0 as const, opinion: '', img: '' }
  // One application that isn't ready stops the whole batch, and the message names what it lacks.
  await expect(users.reimbursementBatchReview({ ...decision, nowProcessNodeIds: nodes })).rejects.toMatch(
    /JY2044-Q.*：请先生成样衣/,
  )
  // As many wait as before, so none of the others was reviewed on the way.
  expect(await waiting()).toHaveLength(pending.length)

  const { processId, nodeId, sort } = garments
  const answer = await reviews.reimbursementReview({ processId, nodeId, sort, examineResult: 0, opinion: '' })
  // Reviewed alone, the same application isn't rejected: the call succeeds with a code, which its
  // caller has to look at.
  expect(answer).toMatchObject({ code: 10001 })
  const others = pending.filter((each) => each !== garments).map((each) => each.processId)
  await users.reimbursementBatchReview({ ...decision, processIds: others.join(',') })
  // Compares nodes, not applications: one that the administrator has just reviewed may wait for
  // him again at its next node, which has another id.
  const left = (await waiting()).map((each) => each.nowProcessNodeId)
  expect(pending.filter((each) => left.includes(each.nowProcessNodeId))).toEqual([garments])
  // These node ids are from before the batch, and most applications have moved on since, so the
  // whole batch is refused again.
  await expect(users.reimbursementBatchReview({ ...decision, nowProcessNodeIds: nodes })).rejects.toMatch(
    /.+：该申请已流转到其他节点/,
  )
})

test('an approver’s to-do goes only with its application, and only he has it', async () => {
  const { id, processId } = await purchase()
  // The administrator is the caller as applicant; he finds the office's to-do in this list but can
  // neither delete nor change it.
  const toDo = (await users.toDoList({ ...everything, status: 0 })).find(({ refId }) => refId === processId)!
  await expect(users.toDelete({ id: toDo.id })).rejects.toMatch('请撤销申请')
  await expect(users.toDoupdate({ id: toDo.id, title: '', content1: '' })).rejects.toMatch('请撤销申请')
  await cancelReimbursement({ id })
  expect(await waiting(office, processId)).toBeUndefined()
})

test('what was paid outside the system is not paid again, and others learn nothing of it', async () => {
  // Matches an expense that the records hold already, by kind and amount.
  const alike = { type: 0, detail: JSON.stringify([{ typeName: '办公用品', amount: 126 }]) }
  as(worker)
  // The worker may not read that application, so he isn't told that a similar one exists.
  expect(await reimbursementDetailRepeat(alike)).toEqual([])
  as(administrator)
  const [{ id }] = await reimbursementDetailRepeat(alike)
  const processId = processIdOf(applications.get(id))
  // The application still waits for the office, so the administrator can't pay yet.
  await expect(pay({ processId })).rejects.toBe('还没有轮到您审批')
  await decide(office, processId)
  as(administrator)
  await pay({ processId })
  await expect(pay({ processId })).rejects.toBe('该申请已支付')
  // Paying doesn't replace the review: the administrator still has to agree, and even then no bill
  // can be made for it.
  await decide(administrator, processId)
  await expect(reviews.generateRequestPayBill({ processId })).rejects.toBe('该申请已支付')
})

test('a to-do for several people is done by one of them, or by each', async () => {
  const toDo = { title: '盘点', content1: 'A区', toUserId: `${worker},${keeper}`, img: '', attachment: '' }
  const ways = { notifyWay: '0', dingDingGroupRobotIds: '' }
  // Only to-dos that somebody wrote himself, which have type 4; the member becomes the caller.
  const open = async (memberId: number) => {
    as(memberId)
    return (await users.handleList({ ...everything, status: 0, title: '盘点' })).filter(({ type }) => type === 4)
  }
  // With type 2 one member does it for all, so the keeper has none left when the worker is done.
  // With type 1 each does his own, so one is left.
  for (const [handleType, left] of [
    [2, 0],
    [1, 1],
  ] as const) {
    // `open` has made the keeper the caller in the round before, so the administrator has to be
    // set again.
    as(administrator)
    await users.addPersonal({ ...toDo, ...ways, handleType })
    const [own] = await open(worker)
    await users.toDoBatchHandle({ ids: own.id })
    expect(await open(keeper)).toHaveLength(left)
  }
  as(administrator)
  // The newest comes first: the one that each has to do is still open, with the worker done and
  // the keeper not, while the other is finished for both.
  expect(await users.toDoList({ ...everything, title: '盘点' })).toMatchObject([
    { status: 0, handlerStatusList: [{ handleStatus: 1 }, { handleStatus: 0 }] },
    { status: 1, toUserNameList: ['李秀英', '黄丽'] },
  ])
})

test('who refuses leaves it to the others; when nobody is left, whoever gave it hears of it', async () => {
  as(administrator)
  const visit = { title: '接待客户', content1: '三点到', toUserId: `${worker},${keeper}`, img: '', attachment: '' }
  await users.addPersonal({ ...visit, notifyWay: '0', dingDingGroupRobotIds: '', handleType: 0 })
  const open = async (memberId: number) => {
    as(memberId)
    return users.handleList({ ...everything, status: 0, content1: '三点到' })
  }
  for (const each of [worker, keeper]) {
    // Checked before anybody refuses and again when only the worker has: as long as the keeper is
    // left, the administrator hears nothing.
    expect(await open(administrator)).toEqual([])
    const [own] = await open(each)
    await users.toDoBatchRefuse({ ids: own.id })
  }
  // The news carries the text of the to-do, so the same search finds it.
  expect(await open(administrator)).toMatchObject([{ title: '待办被拒绝，请另找处理人' }])
})

test('a SKU of an order is cancelled by one application', async () => {
  as(administrator)
  const cancel = (skus: number[]) =>
    reimbursementCancelOrderAdd({
      purchaseOrderId: 2,
      belongTitle: '客户改期',
      details: JSON.stringify(skus.map((id) => ({ id }))),
      templateId: templates.find(({ type }) => type === applicationType.style)!.id,
      wfExamineVos: '[]',
    })
  const [one, other] = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === 2).map(({ skuId }) => skuId)
  // The same SKU twice within one application counts as cancelled twice. Nothing of the refused
  // attempt stays, or the next call would fail.
  await expect(cancel([one, one])).rejects.toMatch('已申请取消')
  await cancel([one])
  // One SKU that is taken already refuses the whole application, and the other stays free, as the
  // last call shows.
  await expect(cancel([other, one])).rejects.toMatch('已申请取消')
  await cancel([other])
})
