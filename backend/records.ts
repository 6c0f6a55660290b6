import { refuseBlind, see, type FieldChange } from './blindChanges'
import { Refusal } from './refusal'

/** How the records of a kind were before a change. */
interface Kept {
  restore(): void
  changes(): FieldChange[]
}

const kinds: { seed(): void; keep?(): Kept }[] = []

/** Puts every record back to what the demonstration starts with. */
export const startAfresh = () => kinds.forEach((kind) => kind.seed())

/** A refused change leaves nothing behind, also where a part of it was done. */
export function allOrNothing<Result>(change: () => Result, who = '', sent = '') {
  const kept = kinds.flatMap((kind) => kind.keep?.() ?? [])
  try {
    const result = change()
    refuseBlind(who, sent, () => kept.flatMap((each) => each.changes()))
    return result
  } catch (reason) {
    kept.forEach((each) => each.restore())
    throw reason
  }
}

/** What has happened before the demonstration starts, told with the backend's own functions; and where it left traces. */
export function story(traces: { seed(): void }[], tell: () => void) {
  const seed = () => {
    traces.forEach((kind) => kind.seed())
    tell()
  }
  kinds.push({ seed })
  seed()
}

/** A record's number as it is printed: SH002001. */
export const numbered = (prefix: string, id: number) => prefix + String(id).padStart(6, '0')

/** Some rows of many, as lists are sent: the rows of one page and the number of all. */
export class Page<Row> {
  constructor(
    readonly rows: Row[],
    readonly total: number,
  ) {}

  map = <Shown>(shape: (row: Row) => Shown): Page<Shown> => new Page(this.rows.map(shape), this.total)
}

export interface Paging {
  currentPage?: string
  pageSize?: string
}

export function pageOf<Row>(rows: Row[], { currentPage = '1', pageSize = '10' }: Paging) {
  const start = (Number(currentPage) - 1) * Number(pageSize)
  return new Page(rows.slice(start, start + Number(pageSize)), rows.length)
}

/** What an action tells of a record. */
export const telling = <Row extends object, Name extends keyof Row>(row: Row, ...names: Name[]) =>
  Object.fromEntries(names.map((name) => [name, row[name]])) as Pick<Row, Name>

/** All records of one kind, the newest first. */
export class Records<Row extends { id: number }> {
  private rows: Row[] = []
  private byId = new Map<number, Row>()
  private lastId = 0

  /** The first records get their ids in order. */
  constructor(
    private first: () => Omit<Row, 'id'>[] = () => [],
    private firstId = 1,
  ) {
    kinds.push(this)
    this.seed()
  }

  seed() {
    this.rows = []
    this.byId.clear()
    this.lastId = this.firstId - 1
    this.first().forEach((row) => this.add(row))
  }

  add(row: Omit<Row, 'id'>) {
    const made = { ...row, id: ++this.lastId } as Row
    this.rows.unshift(made)
    this.byId.set(made.id, made)
    return made
  }

  keep(): Kept {
    const { lastId } = this
    const kept = this.rows.map((row) => ({ row, fields: structuredClone(row) }))
    return {
      restore: () => {
        this.lastId = lastId
        this.rows = kept.map(({ row, fields }) => {
          for (const name of Object.keys(row)) if (!(name in fields)) delete row[name as keyof Row]
          return Object.assign(row, fields)
        })
        this.byId = new Map(this.rows.map((row) => [row.id, row]))
      },
      changes: () =>
        kept.flatMap(({ row, fields }) =>
          (Object.keys(row) as (keyof Row & string)[])
            .filter((name) => JSON.stringify(row[name]) !== JSON.stringify(fields[name]))
            .map((name): FieldChange => [row, name, row[name]]),
        ),
    }
  }

  get(id: string | number) {
    const row = this.byId.get(Number(id))
    if (!row) throw new Refusal('数据不存在')
    return see(row)
  }

  find = (fits: (row: Row) => boolean) => {
    const row = this.rows.find(fits)
    return row && see(row)
  }
  /** The newest first, or in the order in which they came. */
  all = (fits: (row: Row) => boolean = () => true) => this.rows.filter(fits).map(see)
  inOrder = (fits?: (row: Row) => boolean) => this.all(fits).reverse()
  /** Those whose ids are joined by ",". */
  named = (ids: string) => ids.split(',').map((id) => this.get(id))
  page = (paging: Paging, fits?: (row: Row) => boolean) => pageOf(this.all(fits), paging)

  remove(id: string | number) {
    this.rows.splice(this.rows.indexOf(this.get(id)), 1)
    this.byId.delete(Number(id))
  }

  /** Goes on with the records of another run. */
  takeOver(other: Records<Row>) {
    this.rows = other.rows
    this.byId = new Map(other.rows.map((row) => [row.id, row]))
    this.lastId = other.lastId
  }
}
