import type { Section } from '.'

const pages = 'pages/systemManagement/'

export const administration = {
  code: 'systemManagement',
  name: '系统管理',
  functions: [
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
