import { handleCode } from '@/api/scannedCodes'
import { useScan } from '@/components/scan/useScan'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { openPage } from '@/platform/pages/navigation'

/** Opens the tasks on a scanned garment. Answers how to scan with the camera. */
export const useTaskScan = (page: 'pages/workbench/tail/saoma' | 'pages/workbench/check/saoma') =>
  useScan(
    ({ flowId, skuId, type, feiNumber, skuCode }: ScannedCode) =>
      void openPage(page, { flowId, skuId, type, feiNumber, skuCode }),
    handleCode,
  )
