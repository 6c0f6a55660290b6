import { handleCode } from '@/api/scannedCodes'
import { refuseCode, useScan } from '@/components/scan/useScan'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { openPage } from '@/platform/pages/navigation'

/** Refuses labels that name no pieces. */
export async function readPieces(text: string) {
  const code = await handleCode(text)
  if (!code.flowId && !code.skuId && !code.feiNumber) throw refuseCode()
  return code
}

/** Opens the tasks on a scanned garment. Answers how to scan with the camera. */
export const useTaskScan = (page: 'pages/workbench/tail/saoma' | 'pages/workbench/check/saoma') =>
  useScan(
    ({ flowId, skuId, type, feiNumber, skuCode }: ScannedCode) =>
      void openPage(page, { flowId, skuId, type, feiNumber, skuCode }),
    readPieces,
  )
