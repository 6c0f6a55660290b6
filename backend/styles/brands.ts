// The brands and shops that styles, expenses and garments are booked to.
import { brandConmmonList } from '@/api/commonListApi'
import { Records } from '../records'
import { answer } from '../server'

interface Brand {
  id: number
  tenantId: number
  name: string
}

export const brands = new Records<Brand>(() =>
  ['锦云', '云裳', '锦云童装旗舰店'].map((name) => ({ tenantId: 1, name })),
)

answer(brandConmmonList, (paging, { member }) => brands.page(paging, ({ tenantId }) => tenantId === member?.tenantId))
