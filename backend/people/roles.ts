// Which functions a member holds, through his roles.
import { findMenu } from '@/api/authApi'
import { functionCatalogue, type PermissionCode } from '@/config/functions'
import type { MenuEntry } from '@/domain/people/login'
import { Records } from '../records'
import { answer } from '../server'
import type { Member } from './accounts'

export interface Role {
  id: number
  name: string
  /** The granted functions of the phone, by their codes. */
  codes: string[]
}

/** The whole catalogue as a menu. */
const wholeMenu = (): MenuEntry[] =>
  functionCatalogue.map(({ code, name, functions }) => ({
    name,
    proUrl: code,
    child: functions.map((each) => ({
      name: each.name,
      proUrl: each.code,
      child: Object.entries(each.rights ?? {}).map(([proUrl, right]) => ({ name: right, proUrl, child: [] })),
    })),
  }))

const codesOf = (menu: MenuEntry[]): string[] => menu.flatMap(({ proUrl, child }) => [proUrl, ...codesOf(child)])

export const roles = new Records<Role>(() => [
  { name: '管理员', codes: codesOf(wholeMenu()) },
  { name: '车间工人', codes: ['productionDeliveryList'] satisfies PermissionCode[] },
  { name: '加工厂', codes: ['productionDeliveryList', 'deliveryRework'] satisfies PermissionCode[] },
  { name: '仓库管理员', codes: ['productionNeedEntryList'] satisfies PermissionCode[] },
  {
    name: '质检员',
    codes: ['deliveryReceiveWorkbench', 'deliveryQualityWorkbench', 'deliveryInferiorList'] satisfies PermissionCode[],
  },
  { name: '跟单员', codes: ['productionDeliveryList', 'productionNeedEntryList'] satisfies PermissionCode[] },
])

export const roleNames = ({ roleIds }: Member) => roleIds.map((id) => roles.get(id).name).join(',')

export const codesHeldBy = (member?: Member) => new Set(member?.roleIds.flatMap((id) => roles.get(id).codes))

/** The granted functions with those above them: nobody is granted a section by itself. */
function grantedMenu(menu: MenuEntry[], codes: Set<string>): MenuEntry[] {
  return menu
    .map((entry) => ({ ...entry, child: grantedMenu(entry.child, codes) }))
    .filter(({ proUrl, child }) => child.length || codes.has(proUrl))
}

answer(findMenu, (_sent, { member }) => grantedMenu(wholeMenu(), codesHeldBy(member)))
