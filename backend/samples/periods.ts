// The periods of factory sampling and of market procurement: both kinds are kept alike.
import * as procurement from '@/api/sampleApi'
import * as sampling from '@/api/styles/styleMaterialApi'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { styles } from '../styles/styles'
import { periods, procurements, sampledStyles, type Period } from './outsideSamples'

/**
 * Both kinds share one table and its ids, so the kind is checked too. Otherwise a sampling period
 * could be renamed or deleted by way of the procurement calls.
 */
export function periodOf(id: string | number, kind: Period['kind']) {
  const period = periods.get(id)
  if (period.kind !== kind) throw new Refusal('数据不存在')
  return period
}

/** The style numbers in it. */
const numbersIn = ({ id, kind }: Period) =>
  (kind === 'procurement' ? procurements : sampledStyles)
    .all(({ periodId }) => periodId === id)
    .map(({ categoryId }) => (categoryId ? styles.get(categoryId).categoryNum : ''))

/**
 * The style numbers are gathered only when num is sent, since that means a search through the
 * entries of each period. A period matches if one of its numbers contains num.
 */
const listed =
  (kind: Period['kind']) =>
  ({ title = '', num = '', ...paging }: { title?: string; num?: string }) =>
    periods
      .page(
        paging,
        (period) =>
          period.kind === kind &&
          period.title.includes(title) &&
          (!num || numbersIn(period).some((each) => each.includes(num))),
      )
      .map(({ id, title }) => ({ id, title }))

/**
 * Gives the trimmed title or refuses it. Names must differ within a kind, so sampling and
 * procurement may each have a period of the same name. A rename passes its own id, so that keeping
 * the name is no clash; an addition passes none and is compared with all of its kind.
 */
function titleIn(typed: string, kind: Period['kind'], id?: number) {
  const title = typed.trim()
  if (!title) throw new Refusal('请输入期数名称')
  if (periods.find((each) => each.kind === kind && each.title === title && each.id !== id))
    throw new Refusal('已有同名的期数')
  return title
}

const add = (kind: Period['kind']) => (sent: { title: string }) =>
  void periods.add({ kind, title: titleIn(sent.title, kind) })

const rename =
  (kind: Period['kind']) =>
  ({ id, title }: { id: string; title: string }) => {
    const period = periodOf(id, kind)
    // The id is taken from the record, because titleIn compares strictly and the id that was sent
    // is text.
    period.title = titleIn(title, kind, period.id)
  }

const remove =
  (kind: Period['kind']) =>
  ({ id }: { id: string }) => {
    const period = periodOf(id, kind)
    // An entry without a style gives an empty number but still counts in the length, so it too
    // keeps the period from being deleted.
    if (numbersIn(period).length) throw new Refusal('该期数已有款式，不能删除')
    periods.remove(period.id)
  }

answer(sampling.sampleProductionPeriodList, listed('sampling'), 'factorySampling')
answer(sampling.sampleProductionPeriodAdd, add('sampling'), 'sampleProductionPeriodAdd')
answer(sampling.sampleProductionPeriodUpdate, rename('sampling'), 'sampleProductionPeriodUpdate')
answer(sampling.sampleProductionPeriodDelete, remove('sampling'), 'sampleProductionPeriodDelete')

answer(procurement.fetchGoodsPeriodList, listed('procurement'), 'marketProcurement')
answer(procurement.fetchGoodsPeriodAdd, add('procurement'), 'fetchGoodsPeriodAdd')
answer(procurement.fetchGoodsPeriodUpdate, rename('procurement'), 'fetchGoodsPeriodUpdate')
answer(procurement.fetchGoodsPeriodDelete, remove('procurement'), 'fetchGoodsPeriodDelete')
