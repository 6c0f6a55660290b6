/*
 * Runs day ranges through the filter's check; an empty maximum sets no upper limit, so '5' alone
 * passes.
 */
import { expect, test } from 'vitest'
import { anySample, faultInDays } from './preProductionSample'

test.each([
  ['0', '', undefined],
  ['5', '', undefined],
  ['-1', '', '请输入大于0的天数'],
  ['5', '3', '工厂做版耗时最小天数不能大于最大天数'],
])('samples that took %s to %s days: %s', (factoryConsumedDayStart, factoryConsumedDayEnd, fault) =>
  expect(faultInDays({ ...anySample, factoryConsumedDayStart, factoryConsumedDayEnd })).toBe(fault),
)
