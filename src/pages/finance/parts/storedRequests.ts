import { invoiceReleaseList } from '@/api/financeApi'
import { anyRequest, type IssuingRequest } from '@/domain/finance/issuingRequest'

/** The issuing requests for an order. */
export const requestsOf = (orderCode: string) =>
  invoiceReleaseList({ ...anyRequest, orderCode, currentPage: 1, pageSize: 50 })

/** As the server holds it now. */
export const newestRequest = async ({ id, orderCode }: IssuingRequest) =>
  (await requestsOf(orderCode)).find((each) => each.id === id)
