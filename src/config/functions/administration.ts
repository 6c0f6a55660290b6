import type { Section } from '.'

const pages = 'pages/systemManagement/'

export const administration = {
  code: 'systemManagement',
  name: '系统管理',
  functions: [
    {
      code: 'systemUser',
      name: '用户管理',
      page: `${pages}systemUser`,
      icon: 'friends-o',
      rights: {
        userAdd: '新增',
        userUpdate: '编辑',
        userUpdatePassword: '修改密码',
        userBusinessAddOrUpdate: '分配角色',
        userManageRole: '设置管理角色',
        userBatchDelete: '设置离职',
        userReEntry: '重新入职',
      },
    },
    {
      code: 'systemRole',
      name: '角色管理',
      page: `${pages}systemRole`,
      icon: 'manager-o',
      rights: {
        roleAdd: '新增',
        roleUpdate: '编辑',
        roleCopy: '复制',
        roleDelete: '删除',
        userBusinessBatchEdit: '绑定人员',
        roleEditFun: '分配',
      },
    },
    {
      code: 'deviceAllowManagement',
      name: '设备授权',
      page: `${pages}deviceAllowManagement`,
      icon: 'phone-o',
      rights: {
        applyDeviceList: '授权申请审核',
        allowApplyApproval: '授权',
        rejectAllowDevice: '拒绝授权',
        allowDeviceList: '已授权设备',
        deviceAdd: '添加授权',
        deviceEdit: '编辑',
        deviceSetting: '设置授权',
        deviceOpen: '开启',
        deviceClose: '关闭',
        deviceDelete: '删除',
        pcDeviceSwitch: 'PC设备授权控制',
        mobileDeviceSwitch: '移动设备授权控制',
      },
    },
    {
      code: 'loginPropertiesList',
      name: '登录属性',
      page: `${pages}loginPropertiesList`,
      icon: 'shield-o',
    },
  ],
} as const satisfies Section
