// The stand-in's label printer. It can be in a bad mood, as printers are.
import { labelPrinter, type DrawnLabel } from './labelPicture'
import { Records } from './records'
import { now } from './time'

interface PrintedLabel extends DrawnLabel {
  id: number
  printedAt: string
}

export const printedLabels = new Records<PrintedLabel>()

export const printerMoods = {
  ready: '正常',
  slow: '很慢',
  refusing: '打完一张后拒收',
  leaving: '打完一张后断开',
  off: '关机',
}

export type PrinterMood = keyof typeof printerMoods

export const printer = { mood: 'ready' as PrinterMood, printed: 0 }

export const setMood = (mood: PrinterMood) => void Object.assign(printer, { mood, printed: 0 })

const print = labelPrinter()

/** Takes a piece of a job, or answers what a phone would notice instead. */
export async function takePiece(bytes: Uint8Array): Promise<'taken' | 'refused' | 'gone'> {
  const { mood, printed } = printer
  if (mood === 'off') return 'gone'
  if (mood === 'slow') await new Promise((resolve) => setTimeout(resolve, 100))
  if (printed && (mood === 'refusing' || mood === 'leaving')) {
    setMood('ready')
    return mood === 'refusing' ? 'refused' : 'gone'
  }
  for (const label of print(bytes)) {
    printedLabels.add({ ...label, printedAt: now() })
    printer.printed++
  }
  return 'taken'
}
