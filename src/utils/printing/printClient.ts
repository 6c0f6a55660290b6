// What prints: it builds one job at a time, sends it to the print service and hears what became of it.
import { Connection, printHost } from './connection'
import { PrintJob, type Fields, type Value } from './printJob'

class PrintClient extends PrintJob {
  /** Hears the next answer: the number of the task and what became of it; nothing when the line breaks before. */
  On_Return?: (taskId?: Value, value?: Value) => void
  On_Return_Remain = false
  On_Broadcast?: (text: string) => void
  On_Broadcast_Remain = false
  strBroadcastMS = ''
  Result = ''
  /** Nothing is sent meanwhile. */
  blWorking = false
  /** The user is at the service's own window, and an answer follows. */
  blOneByone = false

  private connection = new Connection((answer) => {
    this.blOneByone = false
    if (answer === undefined) this.tell()
    else this.resultHandle(answer)
  })
  private tasks = 0

  get SocketOpened() {
    return this.connection.isOpen
  }

  get SocketEnable() {
    return this.connection.enabled
  }

  /** The service runs on the phone itself. */
  get blIslocal() {
    return /^(localho|127\.0\.0\.)/.test(printHost())
  }

  /** False when the service can't be reached. */
  OpenWebSocket() {
    return this.connection.open()
  }

  /** "task=value". The service's own reports come the same way, and are kept for whoever looks after it. */
  resultHandle(answer: string) {
    this.Result = answer
    const end = answer.indexOf('=')
    const [name, value] = [answer.slice(0, end), answer.slice(end + 1)]
    if (end < 0 || end >= 30 || name.includes('ErrorMS')) return console.info(answer)
    if (!name.includes('BroadcastMS')) {
      return this.tell(name, /^(true|false)$/i.test(value) ? value.toLowerCase() === 'true' : value)
    }
    this.strBroadcastMS = value
    const hears = this.On_Broadcast
    if (!this.On_Broadcast_Remain) this.On_Broadcast = undefined
    hears?.(value)
  }

  tell(...answer: Parameters<NonNullable<typeof this.On_Return>>) {
    const hears = this.On_Return
    if (!this.On_Return_Remain) this.On_Return = undefined
    hears?.(...answer)
  }

  /** Sends the job; answers the number of its task. */
  post(action: string, fields: Fields = {}, oneByOne = false) {
    if (this.blWorking) return void console.info('打印服务正忙，请等上一项完成后再试')
    const taskId = String(++this.tasks)
    Object.assign(this.PageData, fields)
    this.PageDataEx.taskid = taskId
    this.Result = ''
    this.blOneByone ||= oneByOne
    void this.connection.send(this.createPostDataString(action), taskId)
    if (!this.NoClearAfterPrint) this.DoInit()
    return taskId
  }

  PRINT_INIT(task: string) {
    this.DoInit()
    this.PageData.printtask = task
  }

  SET_BRIDGE_INDEX(printer: string) {
    this.PageData.printerindex = printer
  }

  SET_PRINT_PAGESIZE(orient: number, pagewidth: string, pageheight: string, pagename: string) {
    Object.assign(this.PageData, { orient, pagewidth, pageheight, pagename })
  }

  /** The file as Base64. */
  ADD_PRINT_PDF(top: number, left: number, width: string, height: string, file: string) {
    return this.AddItemArray('pdf', top, left, width, height, file)
  }

  PRINT() {
    return this.post('print')
  }
}

export const printClient = new PrintClient()
