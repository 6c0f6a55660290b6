/*
 * Covers which gap in a partner's bank account is reported first, and which fields are sent on
 * saving. The base account is complete and its name is short, so each case shows the effect of its
 * own overrides.
 */
import { expect, test } from 'vitest'
import { firstFault } from '../faults'
import { blankPartnerAccount, missingInPartnerAccount, sentAccount, type PartnerAccount } from './partnerAccount'

const account: PartnerAccount = { ...blankPartnerAccount, payUserName: '林晓梅', payAccount: '6217', bank: '建设银行' }
const cities = [{ id: 100, cityName: '广州市' }]

// Five characters need no place, six do. An empty city list waives the city but not the province;
// an undefined list waives neither.
test.each<[Partial<PartnerAccount>, typeof cities | undefined, string | undefined]>([
  [{}, [], undefined],
  [{ payUserName: '' }, [], '请输入名称'],
  [{ payAccount: '' }, [], '请输入账户'],
  [{ bank: '' }, [], '请输入银行'],
  [{ payUserName: '五个字的名' }, [], undefined],
  [{ payUserName: '六个字的名字' }, [], '请选择开户省'],
  [{ payUserName: '六个字的名字', bankProvinceId: 1 }, cities, '请选择开户市'],
  [{ payUserName: '六个字的名字', bankProvinceId: 1 }, undefined, '请选择开户市'], // they are still to come
  [{ payUserName: '六个字的名字', bankProvinceId: 1, bankCityId: 100 }, cities, undefined],
  [{ payUserName: '六个字的名字', bankProvinceId: 6 }, [], undefined],
])('an account with %j, in a province with the cities %j: %s', (typed, found, message) => {
  expect(firstFault(missingInPartnerAccount({ ...account, ...typed }, found))).toBe(message)
})

// Without invoices the terms stay out, even though the account holds them. `subId` also needs a
// saved account: an empty `id` drops it.
test('the terms for invoices go along only where the user has seen them', () => {
  const withTerms = { ...account, id: 7, taxPoint: '3', taxPointType: 1, taxRecipeParam: { subId: 2, refId: 5 } }
  expect(sentAccount(withTerms, 1)).toMatchObject({ isTaxable: 1, taxPoint: '3', taxPointType: 1, subId: 2 })
  expect(sentAccount(withTerms, 0)).not.toHaveProperty('taxPointType')
  expect(sentAccount({ ...withTerms, id: '' }, 1)).not.toHaveProperty('subId')
})
