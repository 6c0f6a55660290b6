import { drawPages } from '@/platform/drawnPages'
import { dataAddress } from '@/platform/files'
import { getCLodop } from './CLodopFuncs'
import { pdfOf } from './pdf'

/** Page sizes are in millimetres. */
interface Paper {
  width: number
  height: number
  /** Up to its edges; else the pages are printed 20 mm narrower and lower. */
  full?: boolean
}

/** Silent: nobody knows whether it has come out. */
export type PrintOutcome = 'printed' | 'unreachable' | 'tooLarge' | 'refused' | 'silent'

const patience = 60_000

/** Prints a part of the page on a printer of the office. */
export async function printRegion(region: HTMLElement, printer: string, paper: Paper): Promise<PrintOutcome> {
  const service = getCLodop()
  if (!(await service.open())) return 'unreachable'
  const { width, height, full } = paper
  const pages = await drawPages(region, height / width).catch(() => undefined)
  if (!pages) return 'tooLarge'
  const file = await dataAddress(pdfOf(pages, paper))
  if (!(await service.open())) return 'unreachable' // drawing takes its time
  const margin = full ? 0 : 20
  service.PRINT_INIT('打印任务名')
  service.SET_BRIDGE_INDEX(printer)
  service.SET_PRINT_PAGESIZE(1, `${width}mm`, `${height}mm`, '')
  service.ADD_PRINT_PDF(1, 1, `${width - margin}mm`, `${height - margin}mm`, file.split('base64,')[1])
  return new Promise((resolve) => {
    service.On_Return = (_taskId, value) =>
      resolve(value === undefined ? 'silent' : value === false ? 'refused' : 'printed')
    service.PRINT()
    setTimeout(() => resolve('silent'), patience)
  })
}
