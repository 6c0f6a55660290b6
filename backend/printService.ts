// The print service of the offices: it takes jobs over its socket, and keeps the pages for the stand-in's own page.
import { printerSelfList } from '@/api/styles/styleMaterialApi'
import { printerText, type Printer } from '@/domain/office/printer'
import { readJob } from '@/utils/printing/printJob'
import { company, factoryOf } from './partners/factories'
import { Records } from './records'
import { answerPartners, server } from './server'
import { now } from './time'

const printers: Printer[] = [
  { code: 'P01', name: '办公室打印机', refName: '行政部' },
  { code: 'P02', name: '仓库打印机', refName: '成品仓' },
]
const factoryPrinters: Printer[] = [{ code: 'G01', name: '工厂打印机', refName: '车间' }]
answerPartners(printerSelfList, (_sent, caller) => (factoryOf(caller) === company ? printers : factoryPrinters), [
  'deliveryReceiveWorkbench',
  'productionDeliveryDetail',
])

interface PrintedPage {
  id: number
  printer: string
  printedAt: string
  jpeg: Uint8Array<ArrayBuffer>
}

export const printedPages = new Records<PrintedPage>()

export const serviceMoods = { ready: '正常', empty: '打印机缺纸', off: '打印电脑关机' }
export type ServiceMood = keyof typeof serviceMoods
export const printService = { mood: 'ready' as ServiceMood }

/** The pictures of a PDF's pages. */
function picturesIn(file: Uint8Array<ArrayBuffer>) {
  const text = new TextDecoder('latin1').decode(file)
  return [...text.matchAll(/\/DCTDecode\/Length (\d+)>>\nstream\n/g)].map((match) => {
    const start = match.index + match[0].length
    return file.slice(start, start + Number(match[1]))
  })
}

/** What it answers to a text; nothing is a call whether it is there, and `undefined` that nobody is. */
export async function takeJob(text: string): Promise<string[] | undefined> {
  if (printService.mood === 'off') return undefined
  if (!text) return []
  const job = readJob(text)
  if (job.act !== 'print') return [`ErrorMS=${job.act}`]
  if (printService.mood === 'empty') return ['ErrorMS=out of paper', `${job.taskid}=false`]
  const file = Uint8Array.from(atob(job['1_content']), (character) => character.charCodeAt(0))
  const printer =
    [...printers, ...factoryPrinters].find((each) => printerText(each) === job.printerindex)?.name ?? '默认打印机'
  for (const jpeg of picturesIn(file)) printedPages.add({ printer, printedAt: now(), jpeg })
  return [`${job.taskid}=true`]
}

server.get('/standin/pages/:id', (call) =>
  call.body(printedPages.get(call.req.param('id')).jpeg, 200, { 'Content-Type': 'image/jpeg' }),
)

/**
 * The browser's sockets, which reach the print service as well. It is also sent to browsers as text, so nothing from
 * outside may be used in it.
 */
export function socketsWith(take: typeof takeJob) {
  const connect = () => {
    const socket = {
      readyState: 0,
      onopen: undefined as (() => void) | undefined,
      onclose: undefined as (() => void) | undefined,
      onmessage: undefined as ((event: { data: string }) => void) | undefined,
      async send(text: string) {
        const answers = await take(text)
        if (answers) answers.forEach((data) => socket.onmessage?.({ data }))
        else socket.close()
      },
      close() {
        socket.readyState = 3
        socket.onclose?.()
      },
    }
    void take('').then((answers) => {
      if (!answers) return socket.close()
      socket.readyState = 1
      socket.onopen?.()
    })
    return socket
  }
  return new Proxy(WebSocket, {
    construct: (Socket, [address, ...more]) =>
      String(address).endsWith('/c_webskt/') ? connect() : new Socket(address, ...more),
  })
}
