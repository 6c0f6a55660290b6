// The client of the print service, which runs on a computer of the office. It builds one job at a time and sends it over
// the service's command socket.
import { config } from '@/config'
import { storage } from '@/platform/storage'
import { PrintJob } from './printJob'

const patience = 5000

const hostOf = () => storage.get<string>('fl_ip') || config.printHost

class PrintService {
  /** Hears the next answer, once: the number of the task and what became of it; nothing when the line breaks before. */
  On_Return?: (taskId?: string, value?: string | boolean) => void

  private socket?: WebSocket
  private opening?: Promise<boolean>
  private job = new PrintJob()
  private tasks = 0

  get SocketOpened() {
    return this.socket?.readyState === WebSocket.OPEN
  }

  /** False when the service can't be reached. */
  open() {
    if (this.SocketOpened) return Promise.resolve(true)
    return (this.opening ??= this.connect().finally(() => (this.opening = undefined)))
  }

  private connect() {
    return new Promise<boolean>((resolve) => {
      try {
        const socket = (this.socket = new WebSocket(`ws://${hostOf()}:8000/c_webskt/`))
        socket.onopen = () => resolve(true)
        socket.onclose = () => {
          resolve(false)
          this.tell()
        }
        socket.onmessage = ({ data }) => this.hear(String(data))
        setTimeout(() => {
          if (socket.readyState === WebSocket.CONNECTING) socket.close()
        }, patience)
      } catch {
        resolve(false) // a page that came over https may not open it
      }
    })
  }

  /** "task=value". The service's own reports come the same way, and are kept for whoever looks after it. */
  private hear(answer: string) {
    const end = answer.indexOf('=')
    const [name, value] = [answer.slice(0, end), answer.slice(end + 1)]
    if (end < 0 || end >= 30 || /ErrorMS|BroadcastMS/.test(name)) return console.info(answer)
    this.tell(name, /^(true|false)$/i.test(value) ? value.toLowerCase() === 'true' : value)
  }

  private tell(...answer: Parameters<NonNullable<typeof this.On_Return>>) {
    const hears = this.On_Return
    this.On_Return = undefined
    hears?.(...answer)
  }

  PRINT_INIT(task: string) {
    this.job = new PrintJob()
    this.job.pageData.printtask = task
  }

  SET_BRIDGE_INDEX(printer: string) {
    this.job.pageData.printerindex = printer
  }

  SET_PRINT_PAGESIZE(orient: number, pagewidth: string, pageheight: string, pagename: string) {
    Object.assign(this.job.pageData, { orient, pagewidth, pageheight, pagename })
  }

  /** The file as Base64. */
  ADD_PRINT_PDF(top: number, left: number, width: string, height: string, file: string) {
    this.job.addItem('pdf', { top, left, width, height }, file)
  }

  /** Sends the job; answers the number of its task. */
  PRINT() {
    const taskId = String(++this.tasks)
    this.socket!.send(this.job.write('print', taskId))
    this.job = new PrintJob()
    return taskId
  }
}

let service: PrintService | undefined

export const getCLodop = () => (service ??= new PrintService())
