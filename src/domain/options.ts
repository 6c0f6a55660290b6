// Option tables: the codes that records hold, and what the user reads for them.

/** Records, fields and addresses bring the same code as a number or as a text. */
export type Code = string | number | null | undefined

/** One of the codes that a table names: `CodeOf<typeof toDoStatus>`. */
export type CodeOf<Table> = Table[keyof Table]

export const isSameCode = (one: Code, other: Code) => String(one) === String(other)

/** Several codes are joined by ",": one of them has to fit. None lets everything through. */
export const isAmong = (asked: string | undefined, code: Code) => !asked || asked.split(',').includes(String(code))

/** For tables that know their codes as texts only. */
export const isSameText = (one: Code, other: Code) => one === other

export interface Option {
  value: string
  label: string
}

/** Tables call what the user reads by different names. */
export type LabelKey = 'label' | 'title' | 'name'

/** Names that are chosen as they are. */
export const namedOptions = (names: readonly (string | number)[]): Option[] =>
  names.map((name) => ({ value: `${name}`, label: `${name}` }))

/** The choices of a filter, after "all". */
export const allOr = <Value extends string>(...choices: [value: Value, label: string][]) =>
  [['', '全部'] as const, ...choices].map(([value, label]) => ({ value, label }))

/** What a field holds that keeps several codes or names: written in JSON, or joined by ",". */
export function listIn(codes?: Code): string[] {
  const text = String(codes ?? '')
  if (!text) return []
  return text.startsWith('[') ? (JSON.parse(text) as (string | number)[]).map(String) : text.split(',')
}

/** What the codes of such a field are called. */
export const labelsIn = (options: readonly Option[], codes?: string | null) =>
  listIn(codes).flatMap((code) => options.find(({ value }) => value === code)?.label ?? [])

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
