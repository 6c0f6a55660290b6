/*
 * Follows book entries through reimbursement: claimed, cancelled, taken up again and claimed anew,
 * and then checks who may see or touch them. A helper files the claim through the same call as the
 * phone, and the entry's status is read back from the reimbursements that name it. Each test
 * starts from fresh records as the administrator and switches the member where another one's
 * rights matter.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  cancelReimbursement,
  createReimbursement,
  markAccountList,
  markAccountResubmit,
} from '@/api/finance/reimbursementApi'
import * as api from '@/api/styles/styleMaterialApi'
import { linesText, type MoneyLine } from '@/domain/approvals/kinds/moneyRequest'
import { claimOf } from '@/domain/finance/bookkeeping'
import { as } from '../../tests/member'
import { applications } from '../approvals/applications'
import { templates } from '../approvals/templates'
import { memberIds } from '../people/accounts'
import { startAfresh } from '../records'
import { asListed, entries } from './entries'

const { administrator, worker, merchandiser } = memberIds
// The tests file claims and change who is signed in, so neither may carry over to the next one.
beforeEach(() => {
  startAfresh()
  as(administrator)
})

/**
 * Entries are found by their text, which has to be unique in the story; the status is worked out
 * anew at each call.
 */
const noted = (detail: string) => asListed(entries.find((each) => each.detail === detail)!)

/** Files a reimbursement with the entry's line, as the phone sends it. */
async function claim(detail: string, { oldId = '' as number | '', copies = 1, more = {} as Partial<MoneyLine> } = {}) {
  // The entry's id moves to entryId, since a line's own id means something else. The overrides in
  // more come last, so a test can falsify the amount or drop the entry.
  const { id, ...line } = claimOf(noted(detail))
  const lines = Array.from({ length: copies }, () => ({ ...line, entryId: id, ...more }))
  await createReimbursement({
    type: 0,
    oldId,
    payee: '周敏',
    bank: '招商银行',
    account: '6225',
    brandId: 1,
    belongTitle: '杂项',
    memo: '',
    img: '[]',
    attachment: '[]',
    details: linesText(0, lines),
    totalAmount: 0,
    templateId: templates.find(({ type }) => type === 0)!.id,
    version: '1',
    sendMessage: 1,
    wfExamineVos: '[]',
  })
  // The newest application comes first, so this is the one just filed.
  return applications.all()[0]
}

test('an entry is claimed once, for what it is worth', async () => {
  // Both bad claims must leave nothing behind, or the good one below would be refused as a second
  // claim.
  await expect(claim('样衣间杂项2', { copies: 2 })).rejects.toBe('同一笔记账只能报销一次')
  await expect(claim('样衣间杂项2', { more: { amount: 200 } })).rejects.toBe('记账金额已变更，请重新生成报销')
  const first = await claim('样衣间杂项2')
  const { id, status } = noted('样衣间杂项2')
  // 2 is the status of an entry whose reimbursement is running and not yet paid.
  expect(status).toBe(2)
  const claimed = '已报销/已提报/已驳回的数据无法'
  await expect(claim('样衣间杂项2')).rejects.toMatch('不能重复报销')
  await expect(api.markAccountDelete({ ids: String(id) })).rejects.toMatch(claimed)

  await cancelReimbursement({ id: first.id })
  // A cancelled reimbursement no longer runs, but it still is the last claim, so the entry counts
  // as refused (5) and not as free.
  expect(noted('样衣间杂项2').status).toBe(5)
  // Only this step frees the entry from the cancelled claim, after which it can be claimed again.
  await markAccountResubmit({ ids: String(id) })
  await claim('样衣间杂项2')
  await expect(markAccountResubmit({ ids: String(id) })).rejects.toBe('不是已驳回的数据')
  // The first claim is sent again with its old line but without naming the entry. It must still be
  // refused, because the second claim holds that entry by now.
  const line = { id: Number(first.fields.detail[0].id), entryId: undefined }
  await expect(claim('样衣间杂项2', { oldId: first.id, more: line })).rejects.toMatch('不能重复报销')
})

test("nobody reads, claims or deletes what stands in another's book", async () => {
  const { id } = noted('寄大货样')
  // Even the administrator can't delete or claim from the book of the merchandiser, and is told
  // that the data doesn't exist.
  await expect(api.markAccountDelete({ ids: String(id) })).rejects.toBe('数据不存在')
  await expect(api.generateReimbursementApply({ ids: String(id) })).rejects.toBe('数据不存在')
  as(worker)
  await expect(api.markAccountDetail({ id })).rejects.toBe('您没有此操作的权限')
  as(merchandiser)
  const all = { detail: '', isQueryAll: 1, currentPage: 1, pageSize: 50 } as Parameters<typeof markAccountList>[0]
  // Asking for all books without the right is refused outright, not quietly narrowed to one's own.
  await expect(markAccountList(all)).rejects.toBe('您没有此操作的权限')
  const own = await markAccountList({ ...all, isQueryAll: 0 })
  expect(own.markAccountVoList.map(({ detail }) => detail)).toEqual(['寄大货样'])
})
