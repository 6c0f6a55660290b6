/*
 * Callers for administering users, roles, the links that grant rights, and login rules. Several
 * endpoints expect a JSON string under `info`: roleAdd and roleUpdate build it themselves, while
 * the batch link calls leave that to the caller. Updates wrapped in withId take the record's id as
 * a second argument, apart from the body.
 */
import type { ToDo } from '@/domain/approvals/toDo'
import type { LoginProperties, LoginRules, LoginSearch } from '@/domain/people/loginRules'
import type { anyRole, GrantedFunction, GrantLink, Role, RoleFields } from '@/domain/people/role'
import type { Organization, User, UserFields, UserSearch } from '@/domain/people/user'
import { get, getWhole, type Paging, post, postWhole, query, sending, wholeOnDemand, withId } from '../action'

export const userList = query<UserSearch & Paging, User[]>('user/list', { isShowLoading: true })
export const positionList = query<Paging, { id: number; name: string }[]>('position/list')
export const RoleGetMsgOrganizationGetOrganizationTree = query<{ id: number | '' }, Organization[]>(
  'organization/getOrganizationTree',
)
/** With 500005 the server says that he still has assets on loan. */
export const RoleGetMsgUserBatchDeleteUser = postWhole<{ ids: number }, null>('user/batchDeleteUser', {
  wanted: [500005],
})
/**
 * The userId may be blank, so the call also fits a form for a user who doesn't exist yet.
 */
export const roleSimpleList = get<{ userId: number | '' }, { id: number; name: string }[]>('role/simpleList')
/**
 * The path ends in `?id=`, so the id belongs to the address and goes in as the second argument;
 * the body carries just `info`.
 */
export const roleGetMsgUserUpdateUser = withId(post<{ info: Partial<UserFields> }, null>('user/updateUser?id='))
export const userManageRole = withId(post<{ info: User }, null>('user/manageRole?id='))
export const roleGetMsgUserAdd = post<UserFields & { accountStr: string }, null>('user/add')
/**
 * Asks whether a link with this type and keyId exists. A returned id fits the second argument of
 * RoleGetMsgUserBusinessUpdate; on null there is nothing to update, and RoleGetMsgUserBusinessAdd
 * needs no id.
 */
export const roleGetMsgUserBusinessCheckIsValueExist = wholeOnDemand(
  get<Pick<GrantLink, 'type' | 'keyId'>, { id: number } | null>('userBusiness/checkIsValueExist'),
)
export const RoleGetMsgUserBusinessUpdate = withId(post<{ info: GrantLink }, null>('userBusiness/update?id='))
export const RoleGetMsgUserBusinessAdd = wholeOnDemand(post<{ info: GrantLink }, null>('userBusiness/add'))
export const userReEntry = post<{ userId: number }, null>('user/reEntry')
export const getManageRole = get<{ userId: number | string }, string>('user/getManageRole')
export const applyList = getWhole<{ status: number } & Paging, ToDo[]>('toDo/applyList', {
  isShowLoading: true,
})
/**
 * Status is 1 or 2 here but workfloReview takes a `result` of 0 or 1, so a decision can't be
 * handed from one to the other unmapped.
 */
export const review = post<{ id: number; status: 1 | 2 }, null>('customerApply/review')
export const workfloReview = post<{ result: 0 | 1; processId: number; opinion: string }, null>('workflow/review')
export const userBusinessAddOrUpdate = post<GrantLink & { id: number | '' }, null>('userBusiness/addOrUpdate')
export const roleList = query<typeof anyRole & Paging, Role[]>('role/list')
export const roleUserList = get<{ roleId: number }, { userId: number }[]>('role/userList')
/**
 * Links to add and links to remove travel in the same request, each as one string, and the type is
 * fixed to 'UserRole'.
 */
export const userBusinessBatchEdit = post<
  { type: 'UserRole'; addKeyId: string; deleteKeyId: string; value: string },
  null
>('userBusiness/batchEdit')
/**
 * Copies out id and name, so a whole role can be passed: `{ id: 3, name: 'QC', memo: 'x' }` is
 * sent as `{ id: 3, name: 'QC' }`.
 */
export const roleCheckIsNameExist = sending(
  get('role/checkIsNameExist'),
  ({ id, name }: { id: number; name: string }) => ({ id, name }),
)
/**
 * The role is turned into text here, so callers pass the object itself; stringifying it beforehand
 * would encode it twice. Fields that are undefined disappear from the JSON.
 */
export const roleAdd = sending(post<{ info: string }, null>('role/add'), (role: object) => ({
  info: JSON.stringify(role),
}))
export const roleCopy = post<RoleFields & { copiedId: number }, null>('role/copy')
/**
 * Inner request that expects `info` as finished JSON text; roleUpdate does that conversion.
 */
const updateRole = withId(post<{ info: string }, null>('role/update?id='))
/**
 * `roleUpdate({ id: 5, info: { name: 'QC' } })` becomes `updateRole({ info: '{"name":"QC"}' },
 * 5)`. Object.assign copies the enumerable properties of updateRole onto the new function, so
 * anything the helpers attached to it can still be reached there.
 */
export const roleUpdate = Object.assign(
  ({ id, info }: { id: number; info: object }) => updateRole({ info: JSON.stringify(info) }, id),
  updateRole,
)
/**
 * The key is plural but the type takes a single number, so several roles need several calls.
 */
export const roleDeleteRoleByIds = post<{ ids: number }, null>('role/batchDeleteRoleByIds')
export const roleGetMsgFunctionFindRoleFunction = query<
  { UBType: 'RoleFunctions'; UBKeyId: number | ''; isMobile: 0 | 1 },
  GrantedFunction[]
>('function/findRoleFunction', { rows: true })
/** These two take the links of several roles as JSON text. */
export const userBusinessBatchCancel = postWhole<{ info: string }, null>('userBusiness/batchCancel')
export const userBusinessBatchUpdate = postWhole<{ info: string }, null>('userBusiness/batchUpdate')
export const loginPropertiesList = getWhole<LoginSearch & Paging, LoginProperties[]>('customer/loginPropertiesList')
/**
 * The same rules are applied to each login named in `ids`, which is one number or a string.
 */
export const updateLoginProperties = postWhole<LoginRules & { ids: number | string }, null>(
  'customer/updateLoginProperties',
)
export const forceLogout = postWhole<{ userIds: string }, null>('customer/forceLogout')
