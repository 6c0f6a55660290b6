// All that the print service can do. A page that only prints needs no more than `printClient`.
import { h } from 'vue'
import { openAddress } from '@/platform/links'
import { timeFormat } from '@/utils/dates/timeFormat'
import { ask, warn } from '@/utils/messages'
import { serviceAddress } from './connection'
import { printClient } from './printClient'
import { printerTable, type PrinterChoice } from './printerTable'
import { given, isGiven, type Fields, type Value } from './printJob'

export { getPrinterList } from './printerTable'

const client = Object.assign(printClient, printerTable, {
  /** The printer that was chosen for later. */
  blTmpSelectedIndex: undefined as Value | undefined,
})

interface Rule {
  /** Only where the service runs on the phone itself. */
  local?: boolean
  /** The service opens a window of its own, and its answer is awaited. */
  oneByOne?: boolean
}
const local = { local: true }
const inWindow = { local: true, oneByOne: true }

/** Everything else has to be given. */
const optional = new Set(['write_file_mode'])

function post(action: string, fields: Fields = {}, rule: Rule = {}) {
  if (rule.local && !client.blIslocal) {
    return void console.info('这项功能只能在装有打印服务的设备上使用，请到那台设备上操作')
  }
  const isWhole = Object.entries(fields).every(([name, value]) => isGiven(value) || optional.has(name))
  return isWhole ? client.post(action, given(fields), rule.oneByOne) : undefined
}

/** Sends what it is given under these names. */
const posts =
  <const Names extends readonly string[]>(action: string, names: Names, rule?: Rule) =>
  (...values: { -readonly [Place in keyof Names]: Value }) =>
    post(action, Object.fromEntries(names.map((name, place) => [name, values[place]])), rule)

const operations = {
  PRINT_DESIGN: posts('print_design', [], inWindow),
  PRINT_SETUP: posts('print_setup', [], inWindow),
  SAVE_TO_FILE: posts('savetofile', ['stf_file_name'], local),
  WRITE_FILE_TEXT: posts('writefiletext', ['write_file_mode', 'write_file_name', 'write_file_text'], local),
  GET_DIALOG_VALUE: posts('dialog', ['dialog_type', 'dialog_value'], inWindow),
  WRITE_PORT_DATA: posts('writeportdata', ['write_port_name', 'write_port_data']),
  GET_FILE_TEXT: posts('getfiletext', ['get_file_name'], local),
  IS_FILE_EXIST: posts('isfileexist', ['file_exist_name'], local),
  GET_FILE_TIME: posts('getfiletime', ['file_time_name'], local),
  GET_PRINT_INIFFNAME: posts('getiniffname', ['iniff_task_name'], local),
  GET_VALUE: posts('dogetvalue', ['get_value_type', 'get_value_index']),
  DO_ACTION: posts('doaction', ['do_action_name', 'do_action_value']),

  /** "time:YYYY-MM-DD" writes a moment by that pattern, here and at once. */
  FORMAT(type: string, value: string | number) {
    if (type.startsWith('time:')) return timeFormat(value, type.slice('time:'.length))
    return post('format', { format_type: type, format_value: value }, { local: type.includes('FILE:') })
  },

  PRINT_INITA(top: Value = '', left: Value = '', width: Value = '', height: Value = '', printtask: Value = '') {
    client.DoInit()
    Object.assign(client.PageData, { top, left, width, height, printtask })
    return true
  },

  SET_PRINT_MODE(name: string, value: Value) {
    if (!name) return false
    const mode = name.toLowerCase()
    if (/window_def|control_printer/.test(mode)) return client.post('onlysetprint', { [mode]: value })
    if (mode === 'noclear_after_print') client.NoClearAfterPrint = !!value
    client.PageData[mode] = value
    return true
  },

  SET_PRINTER_INDEX: (printerindex: Value) => void Object.assign(client.PageData, { printerindex }),
  SET_PRINT_COPIES: (printcopies: Value) => void Object.assign(client.PageData, { printcopies }),

  SET_PREVIEW_WINDOW(
    pvw_dispmode?: Value,
    pvw_toolmode?: Value,
    pvw_directprint?: Value,
    pvw_width?: Value,
    pvw_height?: Value,
    pvw_puttoncaptoin?: Value,
  ) {
    const looks = { pvw_dispmode, pvw_toolmode, pvw_directprint, pvw_width, pvw_height, pvw_puttoncaptoin }
    Object.assign(client.PageData, given(looks))
  },

  /** In a window of the service, or on a page that it serves. */
  PREVIEW(target?: string, width: number | '' = '', height: number | '' = '') {
    if (!target && client.blIslocal) return post('preview', {}, inWindow)
    const tid = post('cpreview')
    if (tid) openAddress(serviceAddress(`c_preview?tid=${tid}&width=${width}&height=${height}`))
    return tid
  },

  PRINTA(printB = false, choice = false) {
    if (client.blIslocal && !choice) return post(printB ? 'printb' : 'printa', {}, { oneByOne: !printB })
    void operations.SELECT_PRINTER()
  },

  /** The user chooses the printer, and the job is printed there. */
  async SELECT_PRINTER(selectOnly = false) {
    await client.loadPrinters()
    const choices: PrinterChoice[] = []
    client.Create_Printer_List(choices)
    if (!choices.length) {
      warn('没有找到打印机。请确认打印电脑已开机、打印服务已启动，然后再试。')
      return client.tell(0, false)
    }
    let chosen = (choices.find(({ value }) => value === client.Printers?.default) ?? choices[0]).value
    const choose = ({ target }: Event) => (chosen = (target as HTMLSelectElement).value)
    const rows = choices.map(({ text, value }) => h('option', { value }, text))
    const choice = () => h('select', { class: 'box', 'aria-label': '打印机', value: chosen, onChange: choose }, rows)
    if (!(await ask('', '请选择打印机', { choice }))) return client.tell(0, false)
    operations.PRINTAOK(chosen, client.PageData.printcopies ?? 1, 0, 0, selectOnly)
  },

  PRINTAOK(printer: Value, copies: Value, startPage?: Value, endPage?: Value, selectOnly = false) {
    operations.SET_PRINTER_INDEX(printer)
    operations.SET_PRINT_COPIES(copies)
    if (Number(startPage)) operations.SET_PRINT_MODE('PRINT_START_PAGE', startPage!)
    if (Number(endPage)) operations.SET_PRINT_MODE('PRINT_END_PAGE', endPage!)
    if (!selectOnly) return client.PRINT()
    client.blTmpSelectedIndex = printer
    client.tell(0, printer)
  },
}

function create() {
  void client.OpenWebSocket()
  void client.loadPrinters()
  return Object.assign(client, operations)
}

let created: ReturnType<typeof create> | undefined

/** The one client of the app. Its printers are known once the service has told them. */
export const getCLodop = () => (created ??= create())
