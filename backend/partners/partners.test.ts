import { beforeEach, expect, test } from 'vitest'
import { processingFactoryAdd } from '@/api/partners/processingFactoryApi'
import * as api from '@/api/partners/supplierApi'
import { factoryList } from '@/api/production/productionApi'
import { taxRecipeGetDetail } from '@/api/styles/styleMaterialApi'
import { accountOwner } from '@/domain/people/payeeAccount'
import { server } from '../all'
import { members } from '../people/accounts'
import { sessions } from '../people/sessions'
import { startAfresh } from '../records'
import { suppliers } from './suppliers'

/** Whoever acts from now on. */
function as(memberId: number) {
  const token = `of ${memberId}`
  sessions.add({ token, accountId: members.get(memberId).accountId, deviceType: '2', deviceCode: '' })
  globalThis.fetch = async (input, init) =>
    server.request(String(input), { ...init, headers: { Authorization: token } })
}

beforeEach(() => {
  startAfresh()
  as(1)
})

const page = { currentPage: 1, pageSize: 100 }
const owner = { type: accountOwner.supplier, refId: 1 }
const listed = () => api.accountAccountList({ ...owner, ...page })
const defaults = async () => (await listed()).filter(({ isDefault }) => isDefault === '0')

test('an owner always has exactly one default account, and payments take their data from it', async () => {
  const [second, first] = await listed()
  await api.accountSetDefault({ id: second.id })
  expect(await defaults()).toMatchObject([{ id: second.id }])

  await api.accountSave({ ...owner, payUserName: '新户', payAccount: '6200', bank: '中国银行', isDefault: '0' })
  expect(await defaults()).toMatchObject([{ payUserName: '新户' }])
  const [found] = await api.supplierList({ name: '恒润', ...page })
  expect(found).toMatchObject({ accountName: '新户', bankAccount: '6200', bank: '中国银行' })

  const [{ id }] = await defaults()
  const same = { ...owner, id: Number(id), payUserName: '新户', payAccount: '6200', bank: '中国银行' }
  await expect(api.accountSave({ ...same, isDefault: '1' })).rejects.toContain('默认账户')
  await api.accountDel({ id })
  expect(await defaults()).toMatchObject([{ id: first.id }])
})

test('a bank account can be corrected without touching the terms on which its owner writes invoices', async () => {
  const [{ id, payUserName, payAccount }] = await listed()
  const before = await taxRecipeGetDetail({ supplier: 1 })
  await api.accountSave({ ...owner, id: Number(id), payUserName, payAccount, bank: '中国银行' })
  expect(await taxRecipeGetDetail({ supplier: 1 })).toEqual(before)
  await api.accountSave({ ...owner, id: Number(id), payUserName, payAccount, bank: '中国银行', taxPointType: '1' })
  expect(await taxRecipeGetDetail({ supplier: 1 })).toMatchObject({ taxPointType: '1', taxPoint: '' })
})

test('a supplier that materials or purchases name stays', async () => {
  for (const id of [1, 5]) await expect(api.delSupplier({ id })).rejects.toContain('不能删除')
  const unused = suppliers.find(({ name }) => name === '兴隆纺织')!
  await api.delSupplier({ id: unused.id })
  expect(suppliers.all()).not.toContain(unused)
})

test("a factory's people find no other factory", async () => {
  expect((await factoryList()).length).toBeGreaterThan(3)
  as(3)
  expect(await factoryList()).toMatchObject([{ name: '远山制衣厂' }])
})

test('a company is bound to one factory', async () => {
  const terms = { businessType: '1', settlementType: '3', contacts: '孙远山', mobile: '13800000006' }
  const sent = { ...terms, factoryId: 2, name: '远山二厂' } as Parameters<typeof processingFactoryAdd>[0]
  await expect(processingFactoryAdd(sent)).rejects.toBe('该公司已绑定加工厂远山制衣厂')
})
