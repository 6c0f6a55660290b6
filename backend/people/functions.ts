// The functions of the phone and of the PC client.
import { functionCatalogue } from '@/config/functions'
import { functionRights } from '@/config/functions/rights'
import type { MenuEntry } from '@/domain/people/login'
import { bothSides, side, type GrantedFunction } from '@/domain/people/role'

/**
 * The wider type allows a lookup by any code; one without rights gives undefined, which phoneMenu
 * turns into an empty list.
 */
const rights: Record<string, Record<string, string>> = functionRights
const named = Object.values(rights).flatMap(Object.entries<string>)
/**
 * A right may be listed at several functions with its name left empty at some. Empty names are
 * dropped so that they can't overwrite a real one; each right therefore needs its name at least
 * once.
 */
const names = new Map(named.filter(([, name]) => name))

const entry = (proUrl: string, name: string, child: MenuEntry[] = []): MenuEntry => ({ proUrl, name, child })

/** A right that several functions need stands at each of them. */
export const phoneMenu = functionCatalogue.map(({ code, name, functions }) => {
  const child = Object.entries(functions).map(([own, tile]) => {
    const needed = Object.keys(rights[own] ?? {})
    return entry(
      own,
      tile.name,
      needed.map((right) => entry(right, names.get(right)!)),
    )
  })
  return entry(code, name, child)
})

/** What these codes name of it. */
export const menuWithin = (codes: readonly string[]) =>
  phoneMenu
    .map((section) => ({
      ...section,
      child: section.child
        .filter(({ proUrl }) => codes.includes(proUrl))
        .map((each) => ({ ...each, child: each.child.filter(({ proUrl }) => codes.includes(proUrl)) })),
    }))
    .filter(({ child }) => child.length)

export const pcMenu = [
  entry('stockManagement', '仓库管理', [
    entry('majorsStock', '物料库存', [entry('goodsStockMajorMerge', '库存合并')]),
    entry('stockReport', '库存报表', [entry('stockReportExport', '导出'), entry('stockReportPrint', '打印')]),
  ]),
  entry('costManagement', '成本核算', [
    entry('costSheet', '成本核算表', [entry('costSheetUpdate', '编辑'), entry('costSheetReview', '审核')]),
    entry('costAnalysis', '利润分析'),
  ]),
]

/**
 * Puts each entry before its children, at any depth.
 */
const entriesIn = (menu: MenuEntry[]): MenuEntry[] => menu.flatMap((each) => [each, ...entriesIn(each.child)])

export const codesOf = (menu: MenuEntry[]) => entriesIn(menu).map(({ proUrl }) => proUrl)

/** What people call them. */
export const functionNames = new Map(entriesIn([...phoneMenu, ...pcMenu]).map(({ proUrl, name }) => [proUrl, name]))

/**
 * A code that stands in several places keeps its first position, and that position plus one is its
 * id: codeOf('1') reads codes[0]. Phone codes come first, so a new phone function shifts the ids
 * of all that follow.
 */
const codes = [...new Set([...codesOf(phoneMenu), ...codesOf(pcMenu)])]

/** A function has one id wherever it stands. */
export const codeOf = (id: string) => codes[Number(id) - 1]

/** Both menus in one, with a mark at what is held. */
export function functionTree(held: string[], phone = phoneMenu, pc = pcMenu): GrantedFunction[] {
  // Merges one level of both menus by code. An entry on both sides keeps its place from the phone
  // but takes its name from the PC, because the later pair overwrites the value.
  const entries = new Map([...phone, ...pc].map((entry) => [entry.proUrl, entry]))
  const find = (menu: MenuEntry[], code: string) => menu.find(({ proUrl }) => proUrl === code)
  // Goes down both menus side by side. A side that lacks the entry passes an empty list, and the
  // recursion ends where neither has children.
  return [...entries].map(([code, { name }]) => {
    const [onPhone, onPc] = [find(phone, code), find(pc, code)]
    return {
      id: codes.indexOf(code) + 1,
      name,
      type: onPhone && onPc ? bothSides : onPhone ? side.phone : side.pc,
      isCheck: held.includes(code) ? 1 : 0,
      child: functionTree(held, onPhone?.child ?? [], onPc?.child ?? []),
    }
  })
}
