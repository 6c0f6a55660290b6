import { accDiv } from '@/domain/arithmetic'

/** What was typed in percent, as the server wants it. */
export const asFraction = (percent: string) => (percent ? String(accDiv(percent, 100)) : '')
