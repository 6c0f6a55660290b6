import { handleCode } from '@/api/scannedCodes'
import { useScan } from '@/components/scan/useScan'
import { garmentCodes } from '@/domain/codes/garmentCodes'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { toast } from '@/utils/messages'

/** Takes the numbers of scanned fei tickets, and refuses other codes. Answers how to scan with the camera. */
export const useTicketScan = (take: (num: string) => unknown) =>
  useScan(({ type, feiNumber }: ScannedCode) => {
    if (type === garmentCodes.feiTicket && feiNumber) return take(feiNumber)
    toast('请扫菲票')
  }, handleCode)
