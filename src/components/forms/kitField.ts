import { Field } from 'vant/es'
import { h, type FunctionalComponent } from 'vue'
import { bareLabel } from '@/utils/texts/shownTexts'

const labelled: FunctionalComponent<{ label?: string }> = (given, { slots }) =>
  h(Field, { ...given, label: bareLabel(given.label) }, slots)
labelled.inheritAttrs = false

/** What templates call `van-field`: the control kit's own, but that labels have no colon, whatever a page calls them. */
export const KitField = labelled as unknown as typeof Field
