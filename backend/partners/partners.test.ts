/*
 * Checks the rules that suppliers, factories and their bank accounts keep, by calling the api
 * functions and looking at what they answer. Importing '../all' loads the backend behind those
 * calls. Before each test the records start afresh and the administrator is signed in, so a test
 * can add and delete freely and relies only on the starting data. Refusals arrive as rejected
 * promises holding the message text, which is why they are compared with strings.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  processingFactoryAdd,
  processingFactoryDelete,
  processingFactoryList,
} from '@/api/partners/processingFactoryApi'
import * as api from '@/api/partners/supplierApi'
import { factoryList } from '@/api/production/productionApi'
import { taxRecipeGetDetail } from '@/api/styles/styleMaterialApi'
import { accountOwner } from '@/domain/people/payeeAccount'
import { outTypes } from '@/domain/warehouse/outOrders/outOrder'
import { as } from '../../tests/member'
import '../all'
import { memberIds, tenants } from '../people/accounts'
import { acting } from '../people/acting'
import { startAfresh } from '../records'
import { addOutOrder, outOrders } from '../warehouse/outOrders/outOrders'
import { factories } from './factories'
import { suppliers } from './suppliers'

const { administrator, factory } = memberIds

beforeEach(() => {
  startAfresh()
  as(administrator)
})

const page = { currentPage: 1, pageSize: 100 }
/**
 * The starting data gives this supplier two accounts, the first of them the default.
 */
const owner = { type: accountOwner.supplier, refId: 1 }
const listed = () => api.accountAccountList({ ...owner, ...page })
/**
 * The code for "default" is 0 and for "not default" 1, so a plain truth test would pick the wrong
 * accounts.
 */
const defaults = async () => (await listed()).filter(({ isDefault }) => isDefault === 0)

test('an owner always has exactly one default account, and payments take their data from it', async () => {
  // The list puts the account that was added later first, so second is the one without the mark.
  const [second, first] = await listed()
  await api.accountSetDefault({ id: second.id })
  expect(await defaults()).toMatchObject([{ id: second.id }])

  // Marked as default when it is sent, the new account takes the mark from second.
  await api.accountSave({ ...owner, payUserName: '新户', payAccount: '6200', bank: '中国银行', isDefault: 0 })
  expect(await defaults()).toMatchObject([{ payUserName: '新户' }])
  // The supplier list shows the bank data of the default account, so it must follow the change at
  // once.
  const [found] = await api.supplierList({ name: '恒润', ...page })
  expect(found).toMatchObject({ accountName: '新户', bankAccount: '6200', bank: '中国银行' })

  const [{ id }] = await defaults()
  const same = { ...owner, id: Number(id), payUserName: '新户', payAccount: '6200', bank: '中国银行' }
  // Sending 1 for the account that holds the mark is refused.
  await expect(api.accountSave({ ...same, isDefault: 1 })).rejects.toContain('默认账户')
  // Deleting the default hands the mark to the first account that remains, here the one the
  // supplier began with.
  await api.accountDel({ id })
  expect(await defaults()).toMatchObject([{ id: first.id }])
})

test('a bank account can be corrected without touching the terms on which its owner writes invoices', async () => {
  const [{ id, payUserName, payAccount }] = await listed()
  const before = await taxRecipeGetDetail({ supplier: 1 })
  // No taxPointType is sent, so the terms must come back exactly as they were.
  await api.accountSave({ ...owner, id: Number(id), payUserName, payAccount, bank: '中国银行' })
  expect(await taxRecipeGetDetail({ supplier: 1 })).toEqual(before)
  // The same call with a taxPointType does replace them. No taxPoint is sent along, and it ends up
  // empty.
  await api.accountSave({ ...owner, id: Number(id), payUserName, payAccount, bank: '中国银行', taxPointType: 1 })
  expect(await taxRecipeGetDetail({ supplier: 1 })).toMatchObject({ taxPointType: 1, taxPoint: '' })
})

test('a factory that is added again is not paid into its former account', async () => {
  // A company of its own is needed, because one that has a factory already can't be given another.
  const { id: factoryId } = tenants.add({ name: '新光制衣', deviceControl: { 1: false, 2: false } })
  const fields = { factoryId, name: '新光', businessType: 1, settlementType: 3, contacts: '邓', mobile: '137' }
  const add = (account: object) => processingFactoryAdd({ ...fields, ...account } as never)
  await add({ bank: '农业银行', accountName: '邓', bankAccount: '6222' })
  const remove = () => processingFactoryDelete({ id: factories.find((each) => each.factoryId === factoryId)!.id })
  // An out order that isn't deleted is enough to keep the factory. It is taken out of the records
  // again so that the removal below can succeed.
  const ahead = addOutOrder(outTypes.advance, { factoryId }, acting(memberIds.administrator))
  await expect(remove()).rejects.toBe('该加工厂已有出库单，不能删除，可以禁用')
  outOrders.remove(ahead.id)
  await remove()
  // No bank data is sent this time, so an account number in the list could only come from the
  // factory's first life.
  await add({})
  const [found] = await processingFactoryList({ ...page, name: '新光' } as never)
  expect(found).toMatchObject({ factoryId, bankAccount: '' })
  await add({}).catch((reason) => expect(reason).toContain('已绑定'))
})

test('a supplier that materials or purchases name stays', async () => {
  for (const id of [1, 5]) await expect(api.delSupplier({ id })).rejects.toContain('不能删除')
  const unused = suppliers.find(({ name }) => name === '兴隆纺织')!
  await api.delSupplier({ id: unused.id })
  expect(suppliers.all()).not.toContain(unused)
})

test("a factory's people find no other factory", async () => {
  // The administrator's longer list shows that the single factory below comes from who is asking.
  expect((await factoryList()).length).toBeGreaterThan(3)
  as(factory)
  expect(await factoryList()).toMatchObject([{ name: '远山制衣厂' }])
})

test('a company is bound to one factory', async () => {
  const terms = { businessType: 1, settlementType: 3, contacts: '孙远山', mobile: '13800000006' }
  // Company 2 has its factory in the starting data. The form is otherwise complete, so the binding
  // is the one reason to refuse it.
  const sent = { ...terms, factoryId: 2, name: '远山二厂' } as Parameters<typeof processingFactoryAdd>[0]
  await expect(processingFactoryAdd(sent)).rejects.toBe('该公司已绑定加工厂远山制衣厂')
})
