// A job for the print service, as it is written on the wire: pairs of key and value, each ended by a delimiter.

type Value = string | number
type Fields = Record<string, Value>

/** Stands in no text that is printed. */
const delimiter = '\f'

/** The service has to be told by name what an item has besides. */
const itemKeys = new Set(['beginpage', 'beginpagea', 'type', 'top', 'left', 'width', 'height'])
const stylesOf = (item: Fields) =>
  Object.keys(item)
    .filter((key) => !itemKeys.has(key))
    .map((key) => `;${key}`)
    .join('')

export class PrintJob {
  pageData: Fields = {}
  private items: Fields[] = []

  addItem(type: string, place: Record<'top' | 'left' | 'width' | 'height', Value>, content: string) {
    this.items.push({ beginpage: 0, beginpagea: 0, type, ...place, content: content.split(delimiter).join('') })
  }

  /** `taskId` comes back with the service's answer. */
  write(action: string, taskId: string) {
    const pairs: [string, Value][] = [
      ['act', action],
      ['browseurl', location.href],
      ['taskid', taskId],
      ...Object.entries(this.pageData),
      ['itemcount', this.items.length],
      ...this.items.flatMap((item, place): [string, Value][] => [
        [`${place + 1}_itemstylenames`, stylesOf(item)],
        ...Object.entries(item).map(([key, value]): [string, Value] => [`${place + 1}_${key}`, value]),
      ]),
      ['count_itemstylenames', ''],
    ]
    return pairs.map(([key, value]) => `${key}=${value}${delimiter}`).join('')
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
