/*
 * Walks one loan and its returns at random through the application and warehouse API and checks
 * after each accepted act that the follow-up to-dos fit every application's status. The helpers
 * switch the acting member, file or review an application and hand back the stored record, which
 * the walk goes on using. Acts that the API refuses are skipped, so the walk needs no notion of
 * which move is allowed when. The draws come from a seeded generator, which makes a failure
 * repeatable, and the path taken is part of the failure message.
 */
import { beforeEach, expect, test } from 'vitest'
import * as api from '@/api/approvals/applicationApi'
import { reimbursementReview } from '@/api/approvals/reviewApi'
import { cancelReimbursement, relaunch } from '@/api/finance/reimbursementApi'
import { outOrderDelete, toDoOutOrderNotify } from '@/api/production/productionApi'
import { sampleClothesRecordAdd, sampleClothesSelfListCount } from '@/api/sampleApi'
import { categoryNumUpdate } from '@/api/styles/styleApi'
import { outOrderRevoke, outProductConfirmOut, outProductSave } from '@/api/warehouse/depotApi'
import { applicationType } from '@/domain/approvals/application'
import type { Borrowing } from '@/domain/samples/lending/borrowing'
import { anyKept } from '@/domain/samples/lending/statistics'
import { as } from '../../../tests/member'
import { applications, processIdOf, sortOf, type StoredApplication } from '../../approvals/applications'
import { templates } from '../../approvals/templates'
import { toDos } from '../../approvals/toDos'
import { acting } from '../../people/acting'
import { startAfresh } from '../../records'
import { skus } from '../../styles/styles'
import { linesOf, lotsFor } from '../../warehouse/outOrders/outOrders'
import { book, goodsOf, portion } from '../../warehouse/stock/stock'
import { garments } from '../garments'
import { issues } from './pieces'

const [boss, worker, otherCompany, keeper, merchandiser, designer] = [1, 2, 5, 9, 11, 17]
const shirt = 'JY2044-Q卡其M'
const ofAll = { num: '', sampleClothesNum: '', brandId: '', backStatus: '', currentPage: 1, pageSize: 99 }

beforeEach(startAfresh)

/**
 * Gives what was just filed only because the records are searched newest first; file relies on it.
 */
const newest = (type: StoredApplication['type']) => applications.find((each) => each.type === type)!
const lent = () => garments.all(({ source, size }) => source === '2' && size === 'M').length

/**
 * Fields in own come after the defaults and win over them, even over type or applyReason; the
 * lines travel as a JSON string in details.
 */
async function file(type: 6 | 8, own: object, ...lines: object[]) {
  const templateId = templates.find((each) => each.type === type)!.id
  const filing = { templateId, version: '1', wfExamineVos: '[]', sendMessage: 1, oldId: '', img: '[]' } as const
  await api.reimbursementCreate({ ...filing, type, applyReason: '外拍', ...own, details: JSON.stringify(lines) })
  return newest(type)
}

const asks = (applyNumber: number, applySkuCode = shirt) => ({ applySkuCode, applyNumber })
const handsOut = (extNumber: number, extSkuCode = shirt) => ({ extSkuCode, extNumber })
const borrow = (quantity: number, ...others: object[]) => fileLoan(asks(quantity), ...others)
const fileLoan = (...lines: object[]) => file(6, { brandId: 2, returnDate: '2030-01-01' }, ...lines)

async function review(application: StoredApplication, memberId: number, examineResult: 0 | 2 = 0) {
  as(memberId)
  const { at } = application
  // The application must still be at a step: without one, reading nodeId throws a TypeError, which
  // the walk takes for an impossible move.
  const place = { nodeId: at!.nodeId, sort: sortOf(application, at!) }
  return reimbursementReview({ processId: processIdOf(application), ...place, examineResult, opinion: '' })
}

/** Lent and in the hands of the merchandiser. */
async function lend(quantity: number, sku = shirt) {
  as(merchandiser)
  const borrowing = await fileLoan(asks(quantity, sku), handsOut(quantity, sku))
  as(boss)
  await api.generate({ id: borrowing.id })
  await review(borrowing, boss)
  await review(borrowing, keeper)
  return borrowing
}

const outOrderOf = ({ id }: StoredApplication) => issues.find(({ loanId }) => loanId === id)!.outOrderId

/** The keeper has found so many of them. */
async function issue(borrowing: StoredApplication, quantity: number) {
  const [line] = linesOf(outOrderOf(borrowing))
  as(keeper)
  await outProductConfirmOut({
    details: JSON.stringify([{ id: line.id, numberStr: portion(lotsFor(line), quantity) }]),
  })
  return String(line.id)
}

const lineOf = async ({ id }: { id: number }) => ((await api.reimbursementApplyDetail({ id })) as Borrowing).extList[0]


let drawn = 99
/**
 * Multiplies and takes the remainder by a prime, so the state never becomes 0, and the product
 * stays below 2^53 and therefore exact. From 99 the first state is 1663893, the second 47762240;
 * the latter modulo 13 is 6. Even a draw from one item moves the state on.
 */
const below = (n: number) => (drawn = (drawn * 16807) % 2147483647) % n
const oneOf = <T>(items: T[]) => items[below(items.length)]
import { isFollowUp } from '@/domain/approvals/toDoCard'
import { isToIssue } from './pieces'
import { outOrders } from '../../warehouse/outOrders/outOrders'
import { saveOrUpdate } from '@/api/approvals/applicationApi'
test('explore', async () => {
  const done: Record<string, number> = {}
  for (let run = 0; run < 60; run++) {
    // beforeEach runs once for the whole test, so each run clears the records itself. The
    // generator is not reset, which is why the runs differ.
    startAfresh()
    as(merchandiser)
    const loan = await fileLoan(asks(2), handsOut(2))
    const all = [loan]
    const road: string[] = []
    const acts: Record<string, (l: StoredApplication) => unknown> = {
      async agree(l) { as(l.at!.people[0]); await api.generate({ id: l.id }); return review(l, l.at!.people[0]) },
      refuse: (l) => review(l, l.at!.people[0], 2),
      revoke: (l) => { as(oneOf([merchandiser, boss, keeper])); return cancelReimbursement({ id: l.id }) },
      again: (l) => { as(oneOf([merchandiser, boss, keeper])); return relaunch({ id: l.id }) },
      issue: (l) => issue(l, oneOf([1, 2])),
      undo: (l) => { as(keeper); return outOrderRevoke({ ids: String(linesOf(outOrderOf(l))[0].id), type: '10' }) },
      drop: (l) => { as(keeper); return outOrderDelete({ id: outOrderOf(l), type: '10' }) },
      async back(l) { as(merchandiser); all.push(await file(8, { refId: l.id, brandId: 2 }, asks(1))) },
      async count(l) { as(keeper); await api.batchForceCheck({ id: l.id }) },
    }
    for (let step = 0; step < 40; step++) {
      const l = oneOf(all)
      // 13 entries: agree stands there four times and issue twice, so that more walks get past
      // approval. In the very first step the draw is 6, which is drop.
      const act = oneOf([...Object.keys(acts), 'agree', 'agree', 'agree', 'issue'])
      // A refusal comes either as an answer with a nonzero code or as a thrown string; a TypeError
      // means that a helper found no step or out order. Any other error fails the test.
      try { const r: any = await acts[act](l); if (r?.code) continue } catch (e) { if (typeof e === 'string' || e instanceof TypeError) continue; throw e }
      done[act + l.type] = (done[act + l.type] ?? 0) + 1
      road.push(`${act} ${l.id}`)
      // An act on a return can change the loan's to-dos as well, so all applications are looked
      // at, not just the one acted on.
      for (const each of all) {
        const told = toDos.all((t) => !t.status && t.refId === processIdOf(each) && isFollowUp(t)).map((t) => `${t.toUserId} ${t.title.split('，').at(-1)}`)
        const where = `${each.id} ${each.type} ${each.status} ${told}: ${road}`
        // An approved loan has exactly one follow-up while it waits to be issued, and none once it
        // is issued.
        if (each.type === 6 && each.status === 1) expect(told, where).toEqual(isToIssue(each) ? [`${keeper} 请出库并发放样衣`] : [])
        if (each.status === 0) expect(told, where).toEqual([])
        // No act here books goods in, so this to-do has to stay open for the rest of the run.
        if (each.type === 8 && each.status === 1) expect(told, where).toEqual([`${keeper} 请入库`])
        if (each.status > 1) expect(told.length, where).toBeLessThan(2)
      }
    }
  }
  console.log(done)
})
