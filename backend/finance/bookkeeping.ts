// The books of the company's people, as they are read: a list, a month, invoices that come later.
import { amountByMonth, delayProofTrackList, markAccountList } from '@/api/finance/reimbursementApi'
import * as api from '@/api/styles/styleMaterialApi'
import { idsOf } from '@/domain/approvals/process'
import { sumsOf, type BookPage, type EntryFilter } from '@/domain/finance/bookkeeping'
import { Page, pageOf } from '../records'
import { Refusal } from '../refusal'
import { answer, demand, type Sent } from '../server'
import { asListed, claimOf, entries, isOwn, statusOf, trackStatusOf, type StoredEntry } from './entries'
import { asNode, expenseClasses, isIn } from './expenseClasses'

/**
 * Both ends are included and an empty bound leaves its side open. Bounds arrive as text: for an
 * amount they are turned into numbers, so 9 lies below "10", while dates are compared as text.
 */
const isWithin = (value: string | number, least: string | undefined, most: string | undefined) =>
  (!least || value >= (typeof value === 'number' ? Number(least) : least)) &&
  (!most || value <= (typeof value === 'number' ? Number(most) : most))

/**
 * A filter that is empty lets everything through. Dates are cut to ten characters, since an entry
 * of the last day would otherwise sort after the bound because of its time. Status and topic
 * aren't stored on the entry but come from the reimbursement that claims it, so an entry without
 * one never matches a topic.
 */
const isSought = (sent: Partial<Sent<EntryFilter>>) => (entry: StoredEntry) =>
  entry.detail.includes(sent.detail ?? '') &&
  (!sent.reimbursementClassId || isIn(entry.reimbursementClassId, sent.reimbursementClassId)) &&
  isWithin(entry.consumeTime.slice(0, 10), sent.consumeTimeStart, sent.consumeTimeEnd) &&
  isWithin(entry.amount, sent.amountMin, sent.amountMax) &&
  (!sent.status || idsOf(sent.status).includes(String(statusOf(entry)))) &&
  (!sent.reimbursementTopic || !!claimOf(entry)?.application.fields.belongTitle?.includes(sent.reimbursementTopic))

const latestFirst = (one: StoredEntry, other: StoredEntry) => other.consumeTime.localeCompare(one.consumeTime)

/**
 * The sums are taken from the very rows that are handed in, so they agree with what is listed.
 */
function asBook(found: StoredEntry[]): BookPage {
  const rows = found.map(asListed)
  const { spent, earned } = sumsOf(rows)
  return { markAccountVoList: rows, totalConsumeAmount: spent, totalIncomeAmount: earned }
}

answer(
  markAccountList,
  (sent, caller) => {
    // What is sent arrives as text, hence '1'. The right is demanded before any entry is read;
    // without the flag the search stays within the caller's own book.
    const seesAll = sent.isQueryAll === '1'
    if (seesAll) demand(caller, 'markAccountIsQueryAll')
    const found = entries
      .all(seesAll ? ({ tenantId }) => tenantId === caller.member?.tenantId : isOwn(caller))
      .filter(isSought(sent))
      .filter(({ tradeType }) => !sent.tradeType || tradeType === Number(sent.tradeType))
      .filter(({ accountId }) => !sent.accountId || accountId === Number(sent.accountId))
      .filter(({ memberId }) => !sent.createUserId || idsOf(sent.createUserId).includes(String(memberId)))
      .filter(({ createTime }) => isWithin(createTime.slice(0, 10), sent.createTimeStart, sent.createTimeEnd))
    // Sorting has to come before the page is cut, or each page would be ordered only within
    // itself. It works in place, but on the array that the filters made.
    return asBook(pageOf(found.sort(latestFirst), sent).rows)
  },
  ['markAccountBook', 'markAccountBookList'],
)

// Only the year and month of the sent time count, its first seven characters, and the whole month
// is returned without paging.
answer(
  amountByMonth,
  ({ consumeTime }, caller) =>
    asBook(
      entries
        .all(isOwn(caller))
        .filter((entry) => entry.consumeTime.startsWith(consumeTime.slice(0, 7)))
        .sort(latestFirst),
    ),
  ['markAccountBook', 'markAccountBookList'],
)

answer(
  delayProofTrackList,
  (sent, caller) => {
    // Only entries whose invoice was to come later are tracked; all others drop out, whatever the
    // filters say.
    const found = entries
      .all(isOwn(caller))
      .filter(isSought(sent))
      .filter(({ isTracked }) => isTracked)
      .filter((entry) => !sent.trackStatus || idsOf(sent.trackStatus).includes(String(trackStatusOf(entry))))
      .filter(({ delayProofTime }) => isWithin(delayProofTime, sent.delayProofTimeStart, sent.delayProofTimeEnd))
    // The total counts all that was found, not just this page, while asListed, which searches the
    // applications for each entry, runs for the rows of the page only.
    const { rows, total } = pageOf(found.sort(latestFirst), sent)
    return new Page(rows.map(asListed), total)
  },
  'markAccountBook',
)

answer(
  api.markAccountDetail,
  ({ id }, caller) => {
    const entry = entries.get(id)
    // Another's entry takes the right to see all books, and even that right ends at the company,
    // as the next check shows.
    if (!isOwn(caller)(entry)) demand(caller, 'markAccountIsQueryAll')
    if (entry.tenantId !== caller.member?.tenantId) throw new Refusal('数据不存在')
    // The list form holds the trade as a word; here the stored code replaces it.
    return { ...asListed(entry), tradeType: entry.tradeType }
  },
  ['markAccountBook', 'markAccountBookList'],
)

answer(
  api.recentReimbursementClass,
  ({ pageSize }, caller) => {
    // A set keeps the order in which classes first appear, and the newest entries come first.
    // Classes 5, 3, 5, 8 with a pageSize of 2 give 5 and 3.
    const used = new Set(entries.all(isOwn(caller)).map(({ reimbursementClassId }) => reimbursementClassId))
    return [...used].slice(0, Number(pageSize)).map((id) => asNode(expenseClasses.get(id)))
  },
  ['markAccountBook', 'markAccountBookList'],
)
