// The line to the print service, which runs on a computer of the office.
import { config } from '@/config'
import { storage } from '@/platform/storage'

const patience = 5000

export const printHost = () => storage.get<string>('fl_ip') || config.printHost
export const serviceAddress = (path: string, host?: string) => `http://${host || printHost()}:8000/${path}`

export class Connection {
  /** Answers come over the socket; else they are fetched. */
  enabled = true
  private socket?: WebSocket
  private opening?: Promise<boolean>

  /** It hears each answer, and nothing when one that may be awaited can't come any more. */
  constructor(private hear: (answer?: string) => void) {}

  get isOpen() {
    return this.socket?.readyState === WebSocket.OPEN
  }

  /** False when no socket can be had. */
  open() {
    if (this.isOpen) return Promise.resolve(true)
    return (this.opening ??= this.connect().finally(() => (this.opening = undefined)))
  }

  private async connect() {
    console.info('链接')
    this.enabled = await new Promise<boolean>((resolve) => {
      try {
        const socket = (this.socket = new WebSocket(`ws://${printHost()}:8000/c_webskt/`))
        let wasOpen = false
        socket.onopen = () => resolve((wasOpen = true))
        socket.onclose = () => (wasOpen ? this.hear() : resolve(false))
        socket.onmessage = ({ data }) => this.hear(String(data))
        setTimeout(() => {
          if (socket.readyState === WebSocket.CONNECTING) socket.close()
        }, patience)
      } catch {
        resolve(false) // a page that came over https may not open it
      }
    })
    console.info(this.enabled ? '链接成功' : '链接失败')
    return this.enabled
  }

  async send(text: string, taskId: string) {
    if (this.isOpen || (await this.open())) return this.socket!.send(text)
    try {
      await fetch(serviceAddress('c_action'), { method: 'POST', body: text })
      const answer = await fetch(serviceAddress(`c_lastresult.js?times=${Date.now()}&tid=${taskId}`))
      const script = await answer.text()
      const valueOf = (name: string) => new RegExp(`${name}\\s*=\\s*(["'])(.*?)\\1`).exec(script)![2]
      this.hear(`${valueOf('CLodop_ACTTaskID')}=${decodeURIComponent(valueOf('CLodop_ACTLastResult'))}`)
    } catch {
      this.hear()
    }
  }
}
