import { shallowRef } from 'vue'
import { businessItemCommonList } from '@/api/styles/styleMaterialApi'
import { settingIn } from '@/domain/businessSetting'
import type { LabelSize } from '@/domain/labels/labelWriter'

/** The paper for the labels of purchased materials; a company can set its own. */
export function useLabelSize() {
  const size = shallowRef<LabelSize>({ width: 50, height: 82 })
  void businessItemCommonList({ code: '1601' }).then((settings) => {
    const own = settingIn(settings, '1601')
    if (own) size.value = { width: Number(own.value1) || 40, height: Number(own.value2) || 82 }
  })
  return size
}
