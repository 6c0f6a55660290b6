import { drawPages } from '@/platform/files/drawnPages'
import { dataAddress } from '@/platform/files/files'
import { pdfOf } from './pdf'
import { printClient } from './printClient'

/** Page sizes are in millimetres. */
interface Paper {
  width: number
  height: number
  /** Up to its edges; else the pages are printed 20 mm narrower and lower. */
  full?: boolean
}

/** Silent: nobody knows whether it has come out. */
type PrintOutcome = 'printed' | 'unreachable' | 'tooLarge' | 'refused' | 'silent'

const patience = 60_000

/** Prints a part of the page on a printer of the office. */
export async function printRegion(region: HTMLElement, printer: string, paper: Paper): Promise<PrintOutcome> {
  if (!(await printClient.OpenWebSocket())) return 'unreachable'
  const { width, height, full } = paper
  const pages = await drawPages(region, height / width).catch(() => undefined)
  if (!pages) return 'tooLarge'
  const file = await dataAddress(pdfOf(pages, paper))
  if (!(await printClient.OpenWebSocket())) return 'unreachable' // drawing takes its time
  const margin = full ? 0 : 20
  printClient.PRINT_INIT('打印任务名')
  printClient.SET_BRIDGE_INDEX(printer)
  printClient.SET_PRINT_PAGESIZE(1, `${width}mm`, `${height}mm`, '')
  printClient.ADD_PRINT_PDF(1, 1, `${width - margin}mm`, `${height - margin}mm`, file.split('base64,')[1])
  return new Promise((resolve) => {
    let own: string | undefined
    const hear: typeof printClient.On_Return = (taskId, value) => {
      if (taskId && taskId !== own) return void (printClient.On_Return = hear) // an earlier job, answered late
      resolve(value === true ? 'printed' : value === false ? 'refused' : 'silent')
    }
    printClient.On_Return = hear
    own = printClient.PRINT()
    setTimeout(() => resolve('silent'), patience)
  })
}
