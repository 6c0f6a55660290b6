// From which quantities on people are told that a style's outside prices need another look.
import { categoryRemindDetail, categoryRemindSave } from '@/api/styles/styleMaterialApi'
import { config } from '@/config'
import type { SentReminder } from '@/domain/styles/prices/factoryPrices'
import type { OutsourcedStyle } from '@/domain/styles/prices/pricedStyle'
import { toast } from '@/utils/messages'
import { sendOnce } from '@/utils/sending/sendOnce'

type Watched = Pick<OutsourcedStyle, 'id' | 'numDigit'>

type Limits = Omit<SentReminder, 'categoryId' | 'numDigit'>

/** What was set for the style, or else what is usual. */
export async function readReminder({ id: categoryId, numDigit }: Watched): Promise<Limits> {
  const { data } = await categoryRemindDetail({ categoryId, numDigit })
  return data || { id: '', quantityLimit: 500, timeLimit: 90, sumQuantityLimit: 500, userIds: config.priceWatchers }
}

function faultIn({ quantityLimit, timeLimit, sumQuantityLimit, userIds }: Limits) {
  if (quantityLimit === '') return '请输入采购下单总数'
  if (timeLimit === '') return '请输入过去天数'
  if (sumQuantityLimit === '') return '请输入总数之和'
  if (!userIds) return '请选择处理人'
}

/** False when something is missing; the user has been told. */
export async function saveReminder({ id: categoryId, numDigit }: Watched, limits: Limits) {
  const fault = faultIn(limits)
  if (fault) {
    toast(fault)
    return false
  }
  const { id, quantityLimit, timeLimit, sumQuantityLimit, userIds } = limits
  const sent = { categoryId, numDigit, id, quantityLimit, timeLimit, sumQuantityLimit, userIds }
  await sendOnce(
    categoryRemindSave,
    sent,
    async (asked) => {
      const { data } = await categoryRemindDetail(asked)
      return data ? [data] : []
    },
    { untold: ['numDigit'] },
  )
  return true
}

/** A style whose orders are watched needs limits. */
export const keepReminder = async (style: Watched) => saveReminder(style, await readReminder(style))
