// The companies' roles, and which functions a member holds through them.
import { findMenu } from '@/api/authApi'
import type { PermissionCode } from '@/config/functions'
import type { MenuEntry } from '@/domain/people/login'
import type { RoleFields } from '@/domain/people/role'
import { Records } from '../records'
import { answer } from '../server'
import type { Member } from './accounts'
import { codesOf, pcMenu, phoneMenu } from './functions'

export interface Role extends RoleFields {
  id: number
  tenantId: number
  /** The granted functions of the phone, by their codes. */
  codes: string[]
  /** Those of the PC client. */
  pcCodes: string[]
}

const role = (name: string, value: string, description: string, codes: PermissionCode[]) => ({
  tenantId: 1,
  name,
  value,
  description,
  codes: codes as string[],
  pcCodes: [] as string[],
})

const administrator = {
  ...role('管理员', 'admin', '可使用全部功能', []),
  codes: codesOf(phoneMenu),
  pcCodes: codesOf(pcMenu),
}

/** For all who review applications, or get copies of them. */
const approvals: PermissionCode[] = [
  'reimbursementExamineList',
  'reimbursementReviewedList',
  'reimbursementCcList',
  'aboutMeList',
]

export const roles = new Records<Role>(() => [
  administrator,
  role('车间工人', 'worker', '领取和登记自己的工序', [
    'productionDeliveryList',
    'carFeiTask',
    'mobileCarTask',
    'carSelfDistribute',
    'carFeiStepReceive',
    'carFeiStepRegister',
    'carBatchAddRegister',
    'carRegisterUpdate',
    'tailTask',
    'tailFeiStepReceive',
    'tailFeiStepRegister',
  ]),
  role('加工厂', 'factory', '外发加工厂的联系人', ['productionDeliveryList', 'deliveryRework']),
  role('仓库管理员', 'keeper', '收货、上架、盘点', ['productionNeedEntryList', ...approvals]),
  role('质检员', 'inspector', '收货质检和次品处理', [
    'deliveryReceiveWorkbench',
    'deliveryQualityWorkbench',
    'deliveryInferiorList',
  ]),
  role('跟单员', 'merchandiser', '跟进订单和交货', [
    'productionDeliveryList',
    'productionNeedEntryList',
    'createAssertBuyApply',
    'cancelAssertBuyApply',
    'relaunchAssertBuyApply',
    ...approvals,
  ]),
  { ...administrator, tenantId: 2 },
  role('裁剪工', 'cutter', '编菲、裁剪和交货', ['productionOrderList', 'stepManage', 'productionEditFeiList']),
])

export const roleNames = ({ roleIds }: Member) => roleIds.map((id) => roles.get(id).name).join(',')

export const codesHeldBy = (member?: Member) => new Set(member?.roleIds.flatMap((id) => roles.get(id).codes))

/** The granted functions with those above them. */
function grantedMenu(menu: MenuEntry[], codes: Set<string>): MenuEntry[] {
  return menu
    .map((entry) => ({ ...entry, child: grantedMenu(entry.child, codes) }))
    .filter(({ proUrl, child }) => child.length || codes.has(proUrl))
}

/** A section is there for what is in it, whether it was granted or not. */
answer(findMenu, (_sent, { member }) => grantedMenu(phoneMenu, codesHeldBy(member)).filter(({ child }) => child.length))
