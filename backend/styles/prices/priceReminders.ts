// When an order of a style is so large that somebody has to look at its prices again.
import { categoryRemindDetail, categoryRemindSave } from '@/api/styles/styleMaterialApi'
import { isWhole } from '@/domain/numberRules'
import type { PriceReminder } from '@/domain/styles/prices/factoryPrices'
import { numberBy } from '../../formFields'
import { Records } from '../../records'
import { answer } from '../../server'
import { styles } from '../styles'

/**
 * The ids of the members are kept as one text, joined by commas.
 */
const priceReminders = new Records<PriceReminder>(() => [
  { categoryId: 2, quantityLimit: 500, timeLimit: 90, sumQuantityLimit: 800, userIds: '1,11' },
])

/**
 * Expects one reminder for a style at most; the save keeps to this by changing the one it finds.
 */
const reminderOf = (style: number) => priceReminders.find(({ categoryId }) => categoryId === style)

answer(categoryRemindDetail, ({ categoryId }) => reminderOf(Number(categoryId)) ?? null, 'categoryPriceManage')

answer(
  categoryRemindSave,
  ({ categoryId, quantityLimit, timeLimit, sumQuantityLimit, userIds }) => {
    const { id } = styles.get(categoryId)
    // All three limits are checked before the record is looked up, so a limit like '-5' or 'abc'
    // is refused without leaving a half-changed reminder.
    const limits = {
      quantityLimit: Number(numberBy(isWhole, quantityLimit)),
      timeLimit: Number(numberBy(isWhole, timeLimit)),
      sumQuantityLimit: Number(numberBy(isWhole, sumQuantityLimit)),
      userIds,
    }
    const kept = reminderOf(id)
    // Changed in place, so the reminder keeps its id.
    if (kept) Object.assign(kept, limits)
    else priceReminders.add({ categoryId: id, ...limits })
  },
  ['categoryRemindSave', 'CategoryRemindSet', 'categoryPriceAdd', 'categoryPriceUpdate'],
)
