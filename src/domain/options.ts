// Option tables: the codes that records hold, and what the user reads for them.

/** Records, fields and addresses bring the same code as a number or as a text. */
export type Code = string | number | null | undefined

/** A code as a form or a filter holds it: empty while none is chosen. */
export type Choice = number | ''

/** One of the codes that a table names: `CodeOf<typeof toDoStatus>`. */
export type CodeOf<Table> = Table[keyof Table]

export const isSameCode = (one: Code, other: Code) => String(one) === String(other)

/** By such names the backend calls its codes. */
export const codeName = new RegExp(
  '(Status|Type|State|Way|Examine)$|^(status|type|is.*|access|autoDistribut|autoSubmit|designTransfer|enable|' +
    'examineResult|finishRule|inferiorResult|link|must|sendMessage|shrinkRateTest|source|testFree)$',
)
const plainCode = /^-?(0|[1-9]\d?)$/

/** Ids, but for an order's own number and where several are named. */
export const idName = /^(?!((apply|ban|used)?OrderId|orderId|(to|notify|now|examine)UserId|linkCategoryId)$)(id|.*Id)$/
/** A longer one would lose digits as a number. */
const plainId = /^(0|-?[1-9]\d{0,14})$/

const isNumber = (name: string, value: string) =>
  codeName.test(name) ? plainCode.test(value) : idName.test(name) && plainId.test(value)

/** Backends send the same code or id as a number or as a text: makes each one in a record a number, at any depth. */
export function numberCodes<Data extends object>(record: Data) {
  const members = record as Record<string, unknown>
  for (const [name, value] of Object.entries(record)) {
    if (typeof value === 'object') numberCodes(value ?? {})
    else if (typeof value === 'string' && isNumber(name, value)) members[name] = Number(value)
  }
  return record
}

/** For JSON texts: there the backend knows these codes as texts. */
export const withTexts =
  (...codes: string[]) =>
  (name: string, value: unknown) =>
    typeof value === 'number' && codes.includes(name) ? `${value}` : value

/** Several codes are joined by ",": one of them has to fit. None lets everything through. */
export const isAmong = (asked: Code, code: Code) =>
  String(asked ?? '') === '' || String(asked).split(',').includes(String(code))

/** What can be offered for a field: where it holds a code, numbers. */
export type Offered<Value> = Value extends number ? Choice : string | number

export interface Option {
  value: string | number
  label: string
}

/** Tables call what the user reads by different names. */
export type LabelKey = 'label' | 'title' | 'name'

/** The codes of a table, each with what it is called there. */
export const choicesIn = (names: Record<string, string>) =>
  Object.entries(names).map(([value, label]) => ({ value: Number(value), label }))

/** Names that are chosen as they are. */
export const namedOptions = (names: readonly (string | number)[]) =>
  names.map((name) => ({ value: `${name}`, label: `${name}` }))

/** The choices of a filter: choices([1, '已支付'], [0, '未支付']). */
export const choices = <Value extends string | number>(...labels: [value: Value, label: string][]) =>
  labels.map(([value, label]) => ({ value, label }))

/** The same, after "all". */
export const allOr = <Value extends string | number>(...labels: [value: Value, label: string][]) =>
  choices<Value | ''>(['', '全部'], ...labels)

/** What a field holds that keeps several codes or names: written in JSON, or joined by ",". */
export function listIn(codes?: Code): string[] {
  const text = String(codes ?? '')
  if (!text) return []
  return text.startsWith('[') ? (JSON.parse(text) as (string | number)[]).map(String) : text.split(',')
}

/** What the codes of such a field are called. */
export const labelsIn = (options: readonly Option[], codes?: string | null) =>
  listIn(codes).flatMap((code) => options.find(({ value }) => isSameCode(value, code))?.label ?? [])

/** Rows as pages want them: each call makes new ones, which may be marked, sorted and cut. */
/* @__NO_SIDE_EFFECTS__ */
export function optionRows<Row extends object>(rows: Row[]) {
  return () => rows.map((row) => ({ ...row }))
}

type Labelled = { value: string | number } & ({ label: string } | { title: string })

/** Answers the label of a code, or all rows when they are asked for. */
/* @__NO_SIDE_EFFECTS__ */
export function optionTable<Row extends Labelled>(rows: Row[], isSame = isSameCode, otherwise = '') {
  function table(code: Code, asList: true): Row[]
  function table(code: Code, asList?: false): string
  function table(code: Code, asList?: boolean) {
    if (asList) return optionRows(rows)()
    const row = rows.find(({ value }) => isSame(value, code))
    if (!row) return otherwise
    return 'label' in row ? row.label : row.title
  }
  return table
}
