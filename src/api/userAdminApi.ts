import { get, getWhole, post, postWhole, sending, wholeOnDemand, withId } from './action'

export const userList = post('user/list', { isShowLoading: true })
export const positionList = post('position/list')
export const RoleGetMsgOrganizationGetOrganizationTree = post('organization/getOrganizationTree')
export const RoleGetMsgUserBatchDeleteUser = postWhole('user/batchDeleteUser', { jump: true })
export const roleSimpleList = get('role/simpleList')
export const roleGetMsgUserUpdateUser = withId(post('user/updateUser?id='))
export const userManageRole = withId(post('user/manageRole?id='))
export const roleGetMsgUserAdd = post('user/add')
export const roleGetMsgUserBusinessCheckIsValueExist = wholeOnDemand(get('userBusiness/checkIsValueExist'))
export const RoleGetMsgUserBusinessUpdate = withId(post('userBusiness/update?id='))
export const RoleGetMsgUserBusinessAdd = wholeOnDemand(post('userBusiness/add'))
export const userReEntry = post('user/reEntry')
export const getManageRole = get('user/getManageRole')
export const applyList = getWhole('toDo/applyList', { isShowLoading: true })
export const review = post('customerApply/review')
export const workfloReview = post('workflow/review')
export const userBusinessAddOrUpdate = post('userBusiness/addOrUpdate')
export const roleList = post('role/list')
export const roleUserList = get('role/userList')
export const userBusinessBatchEdit = post('userBusiness/batchEdit')
export const roleCheckIsNameExist = sending(
  get('role/checkIsNameExist'),
  ({ id, name }: { id: number; name: string }) => ({ id, name }),
)
export const roleAdd = sending(post('role/add'), (role: object) => ({ info: JSON.stringify(role) }))
export const roleCopy = post('role/copy')
const updateRole = withId(post('role/update?id='))
export const roleUpdate = Object.assign(
  ({ id, info }: { id: number; info: object }) => updateRole({ info: JSON.stringify(info) }, id),
  updateRole,
)
export const roleDeleteRoleByIds = post('role/batchDeleteRoleByIds')
export const roleGetMsgFunctionFindRoleFunction = post('function/findRoleFunction')
export const userBusinessBatchCancel = postWhole('userBusiness/batchCancel')
export const userBusinessBatchUpdate = postWhole('userBusiness/batchUpdate')
export const loginPropertiesList = getWhole('customer/loginPropertiesList')
export const updateLoginProperties = postWhole('customer/updateLoginProperties')
export const forceLogout = postWhole('customer/forceLogout')
