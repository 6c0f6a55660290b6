// What a fabric is made of: "60%棉", and where colours differ "红：60%棉40%涤纶".
import { sumBy } from '../../arithmetic'
import { isUnsigned } from '../../numberRules'

export interface CompositionPart {
  percentage: string
  fabricComposition: string
}

export const blankCompositionPart: CompositionPart = { percentage: '', fabricComposition: '' }

/** A part that lacks its share counts only where no shares are shown. */
const counted = (parts: readonly CompositionPart[], namesOnly: boolean) =>
  parts.filter(({ percentage, fabricComposition }) => fabricComposition && (percentage || namesOnly))

/** The texts that records keep: one for each part, or one for each of the colours. */
export function compositionTexts(parts: readonly CompositionPart[], namesOnly: boolean, colours?: readonly string[]) {
  const texts = counted(parts, namesOnly).map(({ percentage, fabricComposition }) =>
    namesOnly ? fabricComposition : `${percentage}%${fabricComposition}`,
  )
  return colours ? colours.map((colour) => `${colour}：${texts.join('')}`) : texts
}

export function sharesAreWhole(parts: readonly CompositionPart[]) {
  const shown = counted(parts, false)
  return shown.every(({ percentage }) => isUnsigned(percentage)) && sumBy(shown, 'percentage') === 100
}
