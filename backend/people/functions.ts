// The functions of the phone and of the PC client.
import { functionCatalogue, type Section } from '@/config/functions'
import type { MenuEntry } from '@/domain/people/login'
import type { GrantedFunction } from '@/domain/people/role'

const menuOf = (sections: readonly Section[]): MenuEntry[] =>
  sections.map(({ code, name, functions }) => ({
    name,
    proUrl: code,
    child: functions.map((each) => ({
      name: each.name,
      proUrl: each.code,
      child: Object.entries(each.rights ?? {}).map(([proUrl, right]) => ({ name: right, proUrl, child: [] })),
    })),
  }))

export const phoneMenu = menuOf(functionCatalogue)

export const pcMenu = menuOf([
  {
    code: 'stockManagement',
    name: '仓库管理',
    functions: [
      { code: 'majorsStock', name: '物料库存', rights: { goodsStockMajorMerge: '库存合并' } },
      { code: 'stockReport', name: '库存报表', rights: { stockReportExport: '导出', stockReportPrint: '打印' } },
    ],
  },
  {
    code: 'costManagement',
    name: '成本核算',
    functions: [
      { code: 'costSheet', name: '成本核算表', rights: { costSheetUpdate: '编辑', costSheetReview: '审核' } },
      { code: 'costAnalysis', name: '利润分析' },
    ],
  },
])

export const codesOf = (menu: MenuEntry[]): string[] => menu.flatMap(({ proUrl, child }) => [proUrl, ...codesOf(child)])

const codes = [...new Set([...codesOf(phoneMenu), ...codesOf(pcMenu)])]

/** A function has one id wherever it stands. */
export const codeOf = (id: string) => codes[Number(id) - 1]

/** Both menus in one, with a mark at what is held. */
export function functionTree(held: string[], phone = phoneMenu, pc = pcMenu): GrantedFunction[] {
  const entries = new Map([...phone, ...pc].map((entry) => [entry.proUrl, entry]))
  const find = (menu: MenuEntry[], code: string) => menu.find(({ proUrl }) => proUrl === code)
  return [...entries].map(([code, { name }]) => {
    const [onPhone, onPc] = [find(phone, code), find(pc, code)]
    return {
      id: codes.indexOf(code) + 1,
      name,
      type: onPhone && onPc ? '0' : onPhone ? 2 : 1,
      isCheck: held.includes(code) ? 1 : 0,
      child: functionTree(held, onPhone?.child ?? [], onPc?.child ?? []),
    }
  })
}
