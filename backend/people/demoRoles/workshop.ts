// Who cuts, sews and finishes, in the company and in its factories.
import type { PermissionCode } from '@/config/functions'
import { pieceWork, problemWork, role, staff, whole, without } from './granting'

/** Who moves bundles and SKUs through the workshop and the tail, gives them out and puts counts right. */
export const floorWork: PermissionCode[] = [
  'productionCarReceive',
  'carHandoverAdd',
  'productionCarFinish',
  'carCancelFinish',
  'carDistributeStep',
  'reworkBatchCarAdd',
  'updateCarReceive',
  'updateCarFinishStatus',
  'carClearRegister',
  'productionTailReceive',
  'productionTailFinish',
  'tailCancelFinish',
  'tailDistributeStep',
  'updateTailReceive',
  'updateTailFinishStatus',
  'tailClearRegister',
]

/** Goods that came back to the factory, and who does them again. */
const returnedRework: PermissionCode[] = [
  'productionMaintain',
  'factoryRework',
  'reworkBatchReturnList',
  'reworkDistributeStep',
  'returnReworkBatchFinish',
  'reworkBatchCancelFinish',
  'returnReworkBatchDelete',
  'ReturnUpdateReworkRegister',
]

/** What the company sends to a factory for its orders. */
const sentGoods: PermissionCode[] = ['productionOrderList', 'outMajorsReceive', 'outMaterialConfirmReceive']

export const worker = role('车间工人', 'worker', '领取和登记自己的工序', [
  ...whole('carFeiTask', 'mobileCarTask', 'tailTask', 'qualityTailTask', 'feiReceive', 'qcRework'),
  ...pieceWork,
  ...staff,
])

export const cutter = role('裁剪工', 'cutter', '编菲、裁剪和移交', [
  ...whole('feiStepCutWork', 'feiMove'),
  ...pieceWork,
  'productionOrderList',
  'stepManage',
  'productionEditFeiList',
  'outMajorsReceive',
  ...staff,
])

export const finisher = role('尾部工人', 'finisher', '尾部、收尾和包装，交出本厂成品', [
  ...whole('tailTask', 'qualityTailTask', 'packCheck', 'qcRework', 'factoryDelivery'),
  ...without(['qualityListChangeUser'], 'qualityTask'),
  ...pieceWork,
  ...staff,
])

export const foreman = role('车间组长', 'foreman', '接收、分配车间和尾部的活，补录完工', [
  ...whole('feiDistribution', 'feiReceive', 'selfAddRegisterList', 'carAndTailStatistics', 'productionMaintain'),
  'productionOrderList',
  'stepManage',
  'productionCar',
  'productionTail',
  ...floorWork,
  'inferiorOrderAdd',
  'outMaterialConfirmReceive',
  ...problemWork,
  ...pieceWork,
  ...staff,
])

export const factory = role('加工厂', 'factory', '外发加工厂的联系人，向公司交货', [
  ...whole('factoryDelivery', 'packDelivery', 'qcRework'),
  ...returnedRework,
  ...sentGoods,
])

/** Another company's own administrator. */
export const factoryAdministrator = {
  ...role('管理员', 'admin', '管理本厂人员，向公司交货', [
    ...whole('systemUser', 'systemRole', 'deviceAllowManagement', 'loginPropertiesList'),
    ...whole('factoryDelivery', 'packDelivery', 'qcRework'),
    ...returnedRework,
    ...sentGoods,
  ]),
  tenantId: 2,
}
