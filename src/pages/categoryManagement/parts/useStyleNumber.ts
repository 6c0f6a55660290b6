// The number of a new design. Class, shop, serial and seasons suggest one; the user may type another.
import { computed } from 'vue'
import { brandListForCategory, categoryGetMaxNum, verifyExistNumber } from '@/api/styles/styleMaterialApi'
import { useRecord } from '@/components/records/useRecord'
import { styleClassRows } from '@/components/selects/sharedRows'
import { isSameCode } from '@/domain/options'
import type { StyleForm } from '@/domain/styles/form/styleForm'
import { cleanNumber, composedNumber } from '@/domain/styles/form/styleNumber'
import { debounce } from '@/utils/debounce'
import { toast } from '@/utils/messages'
import { treeRows } from '@/utils/trees/treeRows'

export function useStyleNumber(form: StyleForm) {
  const known = useRecord(async () => {
    // Both are fetched at once and arrive together: if one request fails, there is neither a
    // serial nor a shop list.
    const [serial, shops] = await Promise.all([
      categoryGetMaxNum({}),
      brandListForCategory({ currentPage: 1, pageSize: 2000 }),
    ])
    return { serial: serial.data, shops: shops.data }
  })
  // Undefined until the shops have arrived, and also when the form names no shop among them.
  const shop = computed(() => known.data?.shops.find(({ id }) => isSameCode(id, form.brandId)))

  /** The chosen class after those above it. */
  const classes = computed(() => {
    const rows = treeRows(styleClassRows.rows.value ?? [], { idKey: 'id', rangeKey: 'name', children: 'children' })
    // The form's class is made a string because it is compared strictly with the ids of the rows.
    // With no class chosen nothing matches, and the result is an empty list.
    const chosen = rows.find(({ id }) => id === String(form.categoryClass))
    return chosen ? [...chosen.branches, chosen].map(({ source }) => source) : []
  })

  const suggested = computed(() =>
    composedNumber({
      identifer: shop.value?.identifer,
      identifiCode: classes.value.at(-1)?.identifiCode,
      serial: known.data?.serial,
      season: form.season.split(','),
    }),
  )
  // What the user typed wins. Once he clears it the suggestion returns, and it follows class, shop
  // and seasons again. Until serial and shops are loaded the field stays empty.
  const num = computed(() => form.num || (known.data ? suggested.value : ''))

  // Reads the form when it runs, not when the key was pressed, so the check concerns the number as
  // it then stands. It needs a shop as well and merely warns: nothing is blocked.
  const warnOfDouble = debounce(async () => {
    if (!form.num || !form.brandId) return
    const { code, msg } = await verifyExistNumber({ brandId: form.brandId, num: form.num })
    if (code !== 200) toast(`重复款号提醒：${msg}`)
  }, 1000)

  function type(typed: string) {
    form.num = cleanNumber(typed)
    if (form.num) warnOfDouble()
  }

  return { num, suggested, type, shop, classes, renew: known.renew }
}
