/*
 * Declares the administration section in two parts: the functions with their pages and icons, and
 * the rights within them. Both are keyed by permission code, and the rights stand under the code
 * of the function they belong to. The codes are kept as literal types, so that the type of all
 * permission codes can be derived from them.
 */
import type { RightsOf, Section } from './section'

/**
 * `opens` gives the further pages that a code leads to, beyond a function's own `page`. Its key
 * can be a function, as `feedbackList`, or a right, as `userBatchDelete`; a test fails for a key
 * that is declared nowhere.
 */
export const administration = {
  code: 'systemManagement',
  name: '系统管理',
  functions: {
    systemUser: { name: '用户管理', page: 'pages/systemManagement/systemUser', icon: 'friends-o' },
    systemRole: { name: '角色管理', page: 'pages/systemManagement/systemRole', icon: 'manager-o' },
    deviceAllowManagement: { name: '设备授权', page: 'pages/systemManagement/deviceAllowManagement', icon: 'phone-o' },
    loginPropertiesList: { name: '登录属性', page: 'pages/systemManagement/loginPropertiesList', icon: 'shield-o' },
    feedbackList: { name: '意见反馈', page: 'pages/set/feedback/list', icon: 'comment-o' },
    noticeList: { name: '通知', page: 'pages/notice/notice', icon: 'bullhorn-o' },
    userinfo: { name: '修改资料', page: 'pages/user/userinfo/userinfo', icon: 'contact-o' },
  },
  opens: {
    userBatchDelete: ['pages/assetManagement/assetList'],
    feedbackList: ['pages/set/feedback/detail'],
    noticeList: ['pages/notice/detail'],
  },
} as const satisfies Section

/**
 * Different codes may share a label, as with 编辑 here.
 */
export const administrationRights = {
  systemUser: {
    userAdd: '新增',
    userUpdate: '编辑',
    userUpdatePassword: '修改密码',
    userBusinessAddOrUpdate: '分配角色',
    userManageRole: '设置管理角色',
    userBatchDelete: '设置离职',
    userReEntry: '重新入职',
  },
  systemRole: {
    roleAdd: '新增',
    roleEditFun: '分配',
    roleUpdate: '编辑',
    userBusinessBatchEdit: '绑定人员',
    roleDelete: '删除',
    roleCopy: '复制',
  },
  deviceAllowManagement: {
    applyDeviceList: '授权申请审核',
    allowDeviceList: '已授权设备',
    pcDeviceSwitch: 'PC设备授权控制',
    mobileDeviceSwitch: '移动设备授权控制',
    allowApplyApproval: '授权',
    rejectAllowDevice: '拒绝授权',
    deviceAdd: '添加授权',
    deviceOpen: '开启',
    deviceClose: '关闭',
    deviceSetting: '设置授权',
    deviceEdit: '编辑',
    deviceDelete: '删除',
  },
} satisfies RightsOf<typeof administration>
