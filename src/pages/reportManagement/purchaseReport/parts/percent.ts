import { accDiv } from '@/domain/arithmetic'

/** What was typed in percent, as the server wants it. What is no figure sets no bound. */
export const asFraction = (percent: string) =>
  percent.trim() && !Number.isNaN(Number(percent)) ? String(accDiv(percent, 100)) : ''
