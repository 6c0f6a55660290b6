import { beforeEach, expect, test } from 'vitest'
import { reimbursementCreate, tailRegisterStat, tailRegisterSum } from '@/api/approvals/applicationApi'
import { generateRequestPayBill } from '@/api/approvals/reviewApi'
import { cancelReimbursement, pay, relaunch } from '@/api/finance/reimbursementApi'
import { addProductionRegister } from '@/api/production/productionApi'
import { applicationType } from '@/domain/approvals/application'
import { blankSettlementLine, byPiece } from '@/domain/finance/wages'
import { as } from '../../tests/member'
import '../all'
import { applications, billOf, processIdOf } from '../approvals/applications'
import { decide } from '../approvals/process'
import { templates } from '../approvals/templates'
import { startAfresh } from '../records'
import { day } from '../time'

const [boss, worker, office] = [1, 2, 6]
const sought = { userIds: worker, startTime: day(-1), endTime: day(), orderId: '' }

beforeEach(() => {
  startAfresh()
  as(boss)
})

async function settle(oldId: number | '' = '', settlementPrice = '2') {
  const line = { ...blankSettlementLine, settlementStartTime: day(-1), settlementNumber: '1', settlementPrice }
  await reimbursementCreate({
    type: applicationType.wages,
    employUserId: worker,
    idNo: '440106199003070028',
    phone: '13800000002',
    employOrganId: 4,
    salarySettlementType: '1',
    salaryCalculateType: byPiece,
    payee: '李秀英',
    bank: '建设银行',
    account: '6217',
    details: JSON.stringify([line]),
    templateId: templates.find(({ type }) => type === applicationType.wages)!.id,
    version: '1',
    sendMessage: 0,
    img: '',
    wfExamineVos: '[]',
    oldId,
  })
  return applications.all()[0]
}

const settledPieces = async () => (await tailRegisterSum(sought)).settledQuantity

test('pieces are settled while an application for them runs, and for good once it is paid', async () => {
  const { totalQuantity } = await tailRegisterSum(sought)
  expect(totalQuantity).toBeGreaterThan(0)
  expect(await settledPieces()).toBe(0)
  const refused = await settle()
  expect(await settledPieces()).toBe(totalQuantity)
  expect((await tailRegisterStat({ ...sought, currentPage: 1, pageSize: 10 })).every((row) => row.isSettled)).toBe(true)
  decide(refused, refused.at!, office, 2)
  expect(await settledPieces()).toBe(0)
  const paid = await settle()
  await pay({ processId: processIdOf(paid) })
  decide(paid, paid.at!, office, 2)
  expect(await settledPieces()).toBe(totalQuantity)
})

test('what is typed in for a settled day is still to be paid', async () => {
  const { totalQuantity } = await tailRegisterSum(sought)
  const settlement = await settle()
  settlement.createTime = `${day()} 00:00:00`
  await addProductionRegister({
    registerUser: worker,
    skuId: 1,
    name: '整烫',
    type: '2',
    price: '0.3',
    qualifiedQuantity: '10',
    receiveTime: `${day(-1)} 08:00:00`,
    registerTime: `${day(-1)} 09:00:00`,
  })
  expect(await tailRegisterSum(sought)).toEqual({ totalQuantity: totalQuantity + 10, settledQuantity: totalQuantity })
})

test('finance pays whole cents', async () => {
  const wages = await settle('', '3.335')
  for (const approver of [office, boss]) decide(wages, wages.at!, approver, 0)
  await generateRequestPayBill({ processId: processIdOf(wages) })
  expect(billOf(wages)!.amount).toBe(3.33)
})

test('a revoked settlement is started again once', async () => {
  const { id } = await settle()
  await cancelReimbursement({ id })
  await settle(id)
  await expect(settle(id)).rejects.toBe('该申请已重新发起')
  await expect(relaunch({ id })).rejects.toBe('该申请已重新发起')
})
