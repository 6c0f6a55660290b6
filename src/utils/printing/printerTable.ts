// The printers that the print service knows. Some are reached through its bridge printer: this one has devices, and a
// device has printers of its own.
import { serviceAddress } from './connection'

interface PageSize {
  name: string
  id?: string | number
}

interface SubPrinter {
  name: string
  pagelist: PageSize[]
}

interface SubDevice {
  id: string | number
  name: string
  ssbprinter: { list: Record<string, SubPrinter> }
}

interface Printer {
  name: string
  pagelist?: PageSize[]
  subdevlist?: SubDevice[]
  [field: string]: unknown
}

type Key = string | number

export interface PrinterChoice {
  text: string
  value: Key
}

const bridgePrinter = '(AO)Client-Bridge Driver'

/** The script that the service offers to browsers; it is only read. */
const scriptOf = (host?: string) =>
  fetch(serviceAddress('CLodopfuncs.js', host)).then(
    (answer) => (answer.ok ? answer.text() : undefined),
    () => undefined,
  )

function printersIn(script: string) {
  try {
    const list: Printer[] = JSON.parse(/"list":(.*)/.exec(script)![1].slice(0, -2))
    return { default: Number(/"default":\D?(\d+)/.exec(script)?.[1] ?? 0), list: [...list] }
  } catch {
    console.info('打印服务没有给出打印机列表', script)
  }
}

/** The names of the printers on a host; none when it does not answer, nothing when it names none. */
export async function getPrinterList(host?: string) {
  const script = await scriptOf(host)
  return script === undefined ? [] : printersIn(script)?.list.map(({ name }) => name)
}

const deviceKey = ({ id, name }: SubDevice) => `${id};${name}`

/** Rows after the first are set off by the delimiter. */
const joined = <Row>(rows: Record<string, Row> | Row[], delimiter: string, text: (row: Row, key: string) => Key) =>
  Object.entries(rows)
    .map(([key, row]) => (key === '0' ? '' : delimiter) + text(row, key))
    .join('')

export const printerTable = {
  Printers: undefined as ReturnType<typeof printersIn>,
  /** The service tells the devices of its bridge, too. */
  VERSION_EXT: false,

  async loadPrinters() {
    const script = await scriptOf()
    if (script === undefined) return
    this.Printers = printersIn(script)
    this.VERSION_EXT = !!this.Printers?.list.some(({ subdevlist }) => subdevlist)
  },

  /** By its place, -1 is the default one, or by its name. */
  printerOf(printer: Key) {
    const { list = [], default: usual = 0 } = this.Printers ?? {}
    return list[Number(printer) === -1 ? usual : Number(printer)] ?? list.find(({ name }) => name === printer)
  },

  /** Of a printer by its place; "1:driver" asks for another field. */
  GET_PRINTER_NAME(index: Key) {
    if (!this.Printers) return ''
    const [place, field = 'name'] = String(index).split(':')
    const printer = this.printerOf(Number(place))
    return printer ? String(printer[field] ?? '') : 'Printer NO. overflow'
  },

  GET_PAGESIZES_LIST(printer: Key, delimiter: string, listName = 'pagelist', field = 'name') {
    const sizes = (this.printerOf(printer)?.[listName] ?? []) as PageSize[]
    return sizes.map(({ id, name }) => (field === 'id' && id) || name).join(delimiter)
  },

  /** The printers of a device of the bridge. */
  subPrinters(device: Key, bridge: Key): Record<string, SubPrinter> {
    const devices = this.printerOf(bridge)?.subdevlist ?? []
    return (devices[Number(device)] ?? devices.find((each) => deviceKey(each) === device))?.ssbprinter.list ?? {}
  },

  Get_AOBridge_SubPrinters_List(device: Key, field = 'name', delimiter = '\n', bridge: Key = bridgePrinter) {
    const isId = field.toLowerCase() === 'id'
    return joined(this.subPrinters(device, bridge), delimiter, ({ name }, key) => (isId ? key : name))
  },

  Get_AOBridge_SubPrinters_PageSize_List(device: Key, subPrinter: Key, delimiter = '\n', bridge: Key = bridgePrinter) {
    const printers = this.subPrinters(device, bridge)
    const printer = printers[subPrinter] ?? Object.values(printers).find(({ name }) => name === subPrinter)
    return joined(printer?.pagelist ?? [], delimiter, ({ name }) => name)
  },

  /** Fills a list to choose from. A device of the bridge is chosen like a printer; a compact list only hints at them. */
  Create_Printer_List(choices: PrinterChoice[], compact = false) {
    const rows = (this.Printers?.list ?? []).flatMap<PrinterChoice>(({ name, subdevlist }, value) => {
      const devices = (this.VERSION_EXT && subdevlist) || []
      if (!devices.length || compact) return { text: devices.length ? `${name},..` : name, value }
      return devices.map((device) => ({ text: `${name},${device.name}`, value: `${name},${deviceKey(device)}` }))
    })
    choices.splice(0, choices.length, ...rows.slice(0, 100))
  },
}
