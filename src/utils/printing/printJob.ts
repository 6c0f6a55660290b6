// A job for the print service: what belongs to it, and how it is written on the wire, as pairs of key and value.

export type Value = string | number | boolean
export type Fields = Record<string, Value>
type Given = Value | undefined

/** Ends each pair. It stands in no text, nor in what is meant for a printer's port. */
const delimiter = '\uE000'
const withoutDelimiter = (text: Value) => String(text).split(delimiter).join('')

/** The service has to be told by name what a page or an item has besides. */
const pageKeys =
  /^(top|left|width|height|printtask|printerindexa?|printersubid|orient|page(width|height|name)|printcopies|setup_bkimg)$/
const itemKeys = /^(beginpagea?|type|top|left|width|height)$/
const namesIn = (fields: Fields, known?: RegExp) =>
  Object.keys(fields)
    .filter((key) => !known?.test(key))
    .map((key) => `;${key}`)
    .join('')

export const isGiven = (value: Given) => (value ?? '') !== ''

/** Without what is missing. */
export const given = (fields: Record<string, Given>) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => isGiven(value))) as Fields

export class PrintJob {
  readonly DelimChar = delimiter
  /** What each item begins with. */
  defStyleJson: Fields = { beginpage: 0, beginpagea: 0 }

  /** The job stays when it has been sent. */
  NoClearAfterPrint = false
  PageData: Fields = {}
  /** Sent before `PageData`. */
  PageDataEx: Fields = {}
  /** By their numbers, from 1. */
  ItemDatas: { count: number; [place: number]: Fields } = { count: 0 }
  /** Styles that were set before there was an item. */
  ItemCNameStyles: Fields = {}

  get blNormalItemAdded() {
    return this.ItemDatas.count > 0
  }

  private get items() {
    return Array.from({ length: this.ItemDatas.count }, (_, index) => this.ItemDatas[index + 1])
  }

  DoInit() {
    this.NoClearAfterPrint = false
    this.PageData = {}
    this.PageDataEx = {}
    this.ItemDatas = { count: 0 }
    this.ItemCNameStyles = {}
  }

  /** False when its place or its content is missing. */
  AddItemArray(
    type: string,
    top: Given,
    left: Given,
    width: Given,
    height: Given,
    content: Given,
    itemname?: Value,
    shapetype?: Value,
    penstyle?: Value,
    penwidth?: Value,
    fontcolor?: Value,
    lineposition?: Value,
    fontname?: Value,
    charttypess?: Value,
  ) {
    if (![top, left, width, height, content].every(isGiven)) return false
    this.ItemDatas[++this.ItemDatas.count] = {
      ...this.defStyleJson,
      ...given({ type, top, left, width, height, content: withoutDelimiter(content!) }),
      ...given({ itemname: itemname?.toString(), shapetype, penstyle, penwidth, fontcolor }),
      ...given({ lineposition: lineposition ? '1' : undefined, fontname, charttypess }),
    }
    return true
  }

  /** For the items of this number or name, 0 is the last one; answers whether there are any. */
  SET_PRINT_STYLEA(item: Value, name: string, value: Value) {
    if (!isGiven(item) || !name) return false
    const style = name.toLowerCase()
    const { count } = this.ItemDatas
    if (!count) {
      const isKept = 'add_print_program_data' in this.PageData
      if (isKept) this.ItemCNameStyles[`${style}-${item}`] = value
      return isKept
    }
    if (style === 'type') return false
    const sought = Number(item) === 0 ? String(count) : String(item).toLowerCase()
    const found = this.items.filter(
      ({ itemname = '' }, index) => String(index + 1) === sought || String(itemname).toLowerCase() === sought,
    )
    found.forEach((fields) => (fields[style] = value))
    return found.length > 0
  }

  createPostDataString(action: string) {
    const modes = namesIn(this.PageData, pageKeys)
    const styles = namesIn(this.ItemCNameStyles)
    const pairs = [
      ['act', action],
      ['browseurl', location.href],
      ...Object.entries(this.PageDataEx),
      ...Object.entries(this.PageData),
      ...(modes ? [['printmodenames', modes]] : []),
      ...Object.entries(this.ItemCNameStyles),
      ...(styles ? [['printstyleclassnames', styles]] : []),
      ['itemcount', this.ItemDatas.count],
      ...this.items.flatMap((item, index) => [
        [`${index + 1}_itemstylenames`, namesIn(item, itemKeys)],
        ...Object.entries(item).map(([key, value]) => [`${index + 1}_${key}`, value]),
      ]),
      ['count_itemstylenames', ''],
    ]
    return pairs.map(([key, value]) => withoutDelimiter(`${key}=${value}`) + delimiter).join('')
  }
}

/** What the service reads. */
export const readJob = (text: string): Record<string, string> =>
  Object.fromEntries(
    text
      .split(delimiter)
      .filter(Boolean)
      .map((pair) => [pair.slice(0, pair.indexOf('=')), pair.slice(pair.indexOf('=') + 1)]),
  )
