import { computed } from 'vue'
import { businessItemCommonList } from '@/api/styles/styleMaterialApi'
import { useRecord } from '@/components/records/useRecord'
import { settingIn } from '@/domain/businessSetting'
import type { LabelSize } from '@/domain/labels/labelWriter'

const usual: LabelSize = { width: 50, height: 82 }

/** The paper for the labels of purchased materials; a company can set its own. */
export function useLabelSize() {
  const settings = useRecord(() => businessItemCommonList({ code: '1601' }))
  return computed(() => {
    const own = settings.data && settingIn(settings.data, '1601')
    return own ? { width: Number(own.value1) || 40, height: Number(own.value2) || 82 } : usual
  })
}
