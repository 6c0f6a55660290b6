// What the company has to pay, or has paid.
import type { FinanceBill, payStatus } from '@/domain/finance/bill'
import { type CodeOf } from '@/domain/options'
import { Records } from '../records'

export interface StoredBill extends Omit<FinanceBill, 'shortName' | 'defaultPayInfo'> {
  tenantId: number
  payStatus: CodeOf<typeof payStatus>
  receiverName: string
}

export const financeBills = new Records<StoredBill>()
