/*
 * Checks what outsiders and a factory's speaker can reach. For outsiders, the contracts exported
 * by the api modules are collected and requested one after another with a stranger's session and
 * ids of 1; the answers may not name the company, and its records must read the same afterwards.
 * The other tests take a member who speaks for a factory and check the accounts, people, to-dos
 * and orders he gets. The tests change the shared records, so each begins with `startAfresh`.
 */
import { expect, test } from 'vitest'
import type { Contract } from '@/api/action'
import { accountCommonList } from '@/api/approvals/reviewApi'
import { getOrganizationTree } from '@/api/people/organizationApi'
import { userList } from '@/api/people/userAdminApi'
import { groupChatList, orderList } from '@/api/production/productionApi'
import { anyUser } from '@/domain/people/user'
import { as } from '../tests/member'
import { server } from './all'
import { toDos } from './approvals/toDos'
import { accounts, memberIds, members, newAccount, newMember, tenants } from './people/accounts'
import { leave } from './people/leaving'
import { devices } from './people/login/devices'
import { departments } from './people/organizations'
import { payeeAccounts } from './people/payeeAccounts'
import { roles } from './people/roles'
import { sessions } from './people/sessions'
import { orders } from './production/orders/orders'
import { startAfresh } from './records'

const { factory, keeper, otherAdministrator } = memberIds

/**
 * The modules are found by their paths, so the contracts of a new api file in these folders are
 * tried without being listed here.
 */
const modules = import.meta.glob<object>(['../src/api/*Api.ts', '../src/api/*/**/*.ts'], { eager: true })
/**
 * Logging out and unregistering are left out because all requests of a run share one session. What
 * a module exports besides contracts has no `url` and drops out, too.
 */
const actions = Object.values(modules)
  .flatMap((module) => Object.values(module))
  .filter((each): each is Contract<object, unknown> => !!each?.url && !/logout|unregister/i.test(each.url))

/** What every company and every account has of its own. */
const everybodys =
  /^(account|appPush|customer|customerApply|device|file|function|markAccount|organization|position|role|toDo|user|userBusiness|userDisplay|versionRecord)\/|listTenantUsers$/

/** The ids of what the company has. */
const fields = Object.fromEntries(
  'id ids userId userIds keyId addKeyId refId roleId copiedId orgaId productionOrderId categoryId flowId statusStr'
    .split(' ')
    .map((name) => [name, '1']),
)

/**
 * Written as text, because kept objects would change along with the records and then always equal
 * themselves. Devices, departments and payee accounts go in whole, so an entry that a stranger
 * adds there shows as well.
 */
const companysOwn = () => {
  const people = members.all(({ tenantId }) => tenantId === 1)
  const own = people.map(({ accountId }) => accounts.get(accountId))
  return JSON.stringify([
    people,
    own,
    tenants.get(1),
    roles.get(1),
    devices.all(),
    departments.all(),
    payeeAccounts.all(),
  ])
}

/** An account that may do everything in a company of its own, or has none. */
function logIn(hasCompany: boolean) {
  const { id: accountId } = accounts.add(newAccount('13900000001', '外人', hasCompany ? 1 : 2))
  if (hasCompany) {
    const { id: tenantId } = tenants.add({ name: '别家公司', deviceControl: { 1: false, 2: false } })
    const { id: orgaId } = departments.add({ text: '别家公司', parentId: 0, tenantId })
    // The role takes over what role 1 has, under the new tenant, so that a refusal does not merely
    // come from a poorer role.
    const { id: roleId } = roles.add({ ...roles.get(1), tenantId })
    members.add(newMember(accountId, tenantId, orgaId, { roleIds: [roleId], manageRoleIds: [roleId], userType: 1 }))
  }
  // Without a company there is a session and an account, but no member for it.
  return sessions.add({ token: 'outside', accountId, deviceType: '2', deviceCode: '' }).token
}

test.each([
  ['another company', true],
  ['no company', false],
])(
  'an account of %s reads nothing of the company and changes nothing',
  { timeout: 30_000 },
  async (_whose, hasCompany) => {
    startAfresh()
    const headers = { Authorization: logIn(hasCompany) }
    // Taken after `logIn`, which may itself add a department; taken before, it would differ from
    // the later text without any request being at fault.
    const before = companysOwn()
    // One set of fields serves all contracts, whether they ask for them or not.
    const sent = new URLSearchParams({ ...fields, currentPage: '1', pageSize: '99', info: '[]' })
    let answers = ''
    for (const { url, method } of actions) {
      // Cuts the query and the leading slash, so that `everybodys` can match from the start of the
      // path.
      const path = url.replace(/\?.*/, '').replace(/^\//, '')
      const response = await (method === 'GET'
        ? server.request(`/erp/${path}?${sent}`, { headers })
        : server.request(`/erp/${path}`, { method, headers, body: sent }))
      const answer = await response.text()
      // Paths in `everybodys` may succeed, but their answers are collected like the rest and
      // searched for the company's names below.
      if (!everybodys.test(path)) expect([404, 500], path).toContain(JSON.parse(answer).code)
      answers += answer
    }
    expect(answers).not.toMatch(/锦云|周敏|李秀英/)
    expect(companysOwn()).toBe(before)
  },
)

test('whoever speaks for a factory does not see the company’s bank accounts and group chats', async () => {
  startAfresh()
  const paying = () => accountCommonList({ type: 0, currentPage: 1, pageSize: 99 })
  as(keeper)
  expect(await paying()).not.toEqual([])
  as(factory)
  expect(await paying()).toEqual([])
  expect(await groupChatList()).toEqual([])
})

test('whoever speaks for a factory keeps none of the company’s people, whatever role he got, and knows no other factory', async () => {
  startAfresh()
  // Even with role 1 he must be refused, so the refusal has to rest on his speaking for a factory.
  members.get(factory).roleIds = [1]
  as(factory)
  const everybody = { ...anyUser, currentPage: 1, pageSize: 99 }
  await expect(userList(everybody)).rejects.toBe('您没有此操作的权限')
  const departmentsSeen = JSON.stringify(await getOrganizationTree())
  expect(departmentsSeen).toMatch('远山对接组')
  expect(departmentsSeen).not.toMatch('宏达')

  // These are the kept records themselves, so the filter after `leave` sees what became of them:
  // each is either no longer open or waits for `otherAdministrator`.
  const waiting = toDos.all(({ toUserId, status }) => toUserId === factory && !status)
  expect(waiting).not.toEqual([])
  leave(members.get(factory))
  expect(waiting.filter(({ toUserId, status }) => !status && toUserId !== otherAdministrator)).toEqual([])
})

test('whoever speaks for a factory sees its orders alone, and none while it is not known', async () => {
  startAfresh()
  as(factory)
  // Moves the member to the department of that name and answers the factories of the orders he
  // then gets, each once. `[2]` thus means that he saw orders, and none but those of factory 2.
  const seen = async (department: string) => {
    members.get(factory).orgaId = departments.find(({ text }) => text === department)!.id
    const { data } = await orderList({ currentPage: 1, pageSize: 99 })
    return [...new Set(data.map(({ id }) => orders.get(id).factoryId))]
  }
  expect(await seen('远山对接组')).toEqual([2])
  expect(await seen('宏达对接组')).toEqual([])
  // Here the list is refused outright, where the department before gave an empty one.
  await expect(seen('合作加工厂')).rejects.toBe('您没有此操作的权限')
})
