import { reactive } from 'vue'
import { rowActions, type RowAction } from '@/components/actions/actions'
import { agrees } from '@/components/actions/agrees'
import type { PagedList } from '@/components/lists/usePagedList'
import { piecesOf, taken, type CountedLine, type CountedSku, type Way } from '@/domain/deliveries/receiving/countedSkus'
import type { Looks } from '@/utils/messages'
import type { Bookings } from '@/utils/sending/bookings'

export interface FactorySku {
  /** A SKU can stand in several groups. */
  key: string
  code: string
  quantity: number
}

/** What an action is for: SKUs, or a single line. */
export interface ChosenPieces<Sku, Line> {
  skus: readonly Sku[]
  /** All that the page shows. */
  isPage?: boolean
  line?: CountedLine<Line>
}

interface Options<Sku, Line> extends Way<Line> {
  read: (sku: Sku) => Promise<Line[]>
  /** So many pieces of a line can go on. */
  thereOf: (line: Line) => number
  /** The SKUs stand in its rows. */
  list: PagedList<{ skuList: Sku[] }>
  /** Something was sent. */
  changed: () => void
}

interface Unfolded<Line> {
  open: boolean
  lines: CountedLine<Line>[]
}

/** As the actions take a list: none is an empty text. */
export const listText = (rows: readonly object[]) => (rows.length ? JSON.stringify(rows) : '')

/**
 * The lines of the SKUs that the user has unfolded, with what he counts of each: at first all that is there. Folded
 * again, they keep their counts; unfolded once more, they are read anew.
 */
export function useCountedSkus<Sku extends FactorySku, Line extends { reworkInferiorId: number }>({
  read,
  thereOf,
  list,
  changed,
  ...way
}: Options<Sku, Line>) {
  const known = reactive(new Map()) as Map<string, Unfolded<Line>>
  /** Something was sent and not accepted: what has changed since waits until it is typed. */
  let isUnsure = false

  async function fetchLines(sku: Sku, open: boolean) {
    const former = known.get(sku.key)?.lines ?? []
    const lines = (await read(sku)).map((line) => {
      const there = thereOf(line)
      const same = former.find((each) => each.line.reworkInferiorId === line.reworkInferiorId && each.there === there)
      return { line, there, typed: same ? same.typed : isUnsure && former.length ? '' : there }
    })
    known.set(sku.key, { open, lines })
  }

  async function turn(sku: Sku) {
    const unfolded = known.get(sku.key)
    if (unfolded?.open) return void (unfolded.open = false)
    known.delete(sku.key)
    await fetchLines(sku, true)
  }

  const counted = (skus: readonly Sku[]) =>
    skus.map((sku): Sku & CountedSku<Line> => ({ ...sku, lines: known.get(sku.key)?.lines }))

  /** What is left keeps its counts. */
  async function renew() {
    const came = await list.renew()
    const skus = list.rows.flatMap(({ skuList }) => skuList)
    const keys = new Set(skus.map(({ key }) => key))
    for (const key of known.keys()) if (!keys.has(key)) known.delete(key)
    await Promise.all(skus.flatMap((sku) => (known.has(sku.key) ? fetchLines(sku, known.get(sku.key)!.open) : [])))
    changed()
    return came
  }

  const rows = () => [...known.values()].flatMap(({ lines }) => lines.map(({ line }) => line))
  const newest = (line: Line) => rows().find(({ reworkInferiorId }) => reworkInferiorId === line.reworkInferiorId)

  const takenOf = ({ skus, line }: ChosenPieces<Sku, Line>) =>
    line ? taken([{ ...skus[0], lines: [line] }], { ...way, lineByLine: true }) : taken(counted(skus), way)

  type Sending = Pick<RowAction<ChosenPieces<Sku, Line>>, 'text' | 'right' | 'says'> & {
    asks: string
    /** What is said when nothing is left to send. */
    nothing: string
    send: (taken: ReturnType<typeof takenOf>, choice: ChosenPieces<Sku, Line>) => Promise<unknown>
  }

  /** By what is there now: lines where they have been read, else whole SKUs. */
  function bookingsOf({ skus, line }: ChosenPieces<Sku, Line>): Bookings {
    const idOf = (each: CountedLine<Line>) => each.line.reworkInferiorId
    const left = list.rows.flatMap(({ skuList }) => skuList)
    const figures = skus.flatMap(({ key, quantity }): [string, Bookings[string]][] => {
      const lines = known.get(key)?.lines.filter((each) => !line || idOf(each) === idOf(line))
      if (lines) return lines.map((each) => [`line ${idOf(each)}`, [each.there, -each.typed!]])
      return [[key, [left.find((sku) => sku.key === key)?.quantity ?? 0, -quantity]]]
    })
    return Object.fromEntries(figures)
  }

  /** Whole SKUs take along what colleagues have found or confirmed of them since. */
  function looks({ skus, line }: ChosenPieces<Sku, Line>): Looks {
    const isMeant = ({ key }: Sku) => skus.some((sku) => sku.key === key)
    const now = counted(line ? skus : list.rows.flatMap(({ skuList }) => skuList).filter(isMeant))
    return {
      about: now
        .map((sku) => [sku.code, piecesOf([line ? { ...sku, lines: [line] } : sku])] as const)
        .filter(([, pieces]) => pieces)
        .map(([code, pieces]) => [code, `${pieces}件`]),
    }
  }

  /** One action for a line, a SKU, a group and the whole page. */
  const sending = ({ asks, nothing, send, ...action }: Sending) =>
    rowActions<ChosenPieces<Sku, Line>>({ renew, rows: [] }, [
      {
        ...action,
        fits: ({ skus, line }) => (line ? line.there > 0 : skus.some(({ quantity }) => quantity > 0)),
        async fault([choice]) {
          const unread = choice.skus.filter(({ key }) => !known.has(key))
          if (way.lineByLine) await Promise.all(unread.map((sku) => fetchLines(sku, false)))
          const { fault, whole, lines } = takenOf(choice)
          return fault ?? (whole.length + lines.length ? undefined : nothing)
        },
        asks: ([choice]) => agrees(asks, { looks: () => looks(choice), renew }),
        books: ([choice]) => bookingsOf(choice),
        async calls([choice]) {
          isUnsure = false
          await send(takenOf(choice), choice).catch((reason) => {
            isUnsure = true
            throw reason
          })
        },
      },
    ])

  /** Another search finds other lines. */
  const head = {
    filter: list.filter,
    search: () => (known.clear(), list.search()),
    reset: () => (known.clear(), list.reset()),
  }

  return { unfolded: (sku: Sku) => known.get(sku.key), turn, counted, rows, newest, renew, sending, head }
}
