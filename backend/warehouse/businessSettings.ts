import { businessItemCommonList } from '@/api/styles/styleMaterialApi'
import type { BusinessSetting } from '@/domain/businessSetting'
import { Records } from '../records'
import { answer } from '../server'

export const businessSettings = new Records<BusinessSetting>(() => [
  // How far a receipt of materials may go beyond what is due, in percent.
  { code: '0804', status: 0, value1: '5', value2: '' },
  // Width and height of purchase labels, in millimetres.
  { code: '1601', status: 1, value1: '100', value2: '82' },
  // What may be received beyond what was put out, and stocked beyond what was submitted, in percent.
  { code: 'productionOvercharge', status: 0, value1: '10', value2: '' },
  { code: 'productionEntry', status: 0, value1: '5', value2: '' },
  // The pieces that factories may deliver in an hour.
  { code: 'productionDeliveryLimit', status: 0, value1: '300', value2: '' },
  // Pattern makers only get sample runs whose order sheet was signed for.
  { code: '1502', status: 0, value1: '', value2: '' },
])

export const settingOf = (code: string) => businessSettings.find((each) => each.code === code)!

answer(businessItemCommonList, ({ code }) => businessSettings.all((each) => each.code === code), [
  'sampleProgress',
  'madeVersion',
  'majorsEntry',
  'materielNumberSignPrint',
  'materielSignPrint',
  'printPurchaseInfo',
])
