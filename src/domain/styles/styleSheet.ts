// What somebody reads of a style on its page, out of what its record keeps.
import { isSameCode, listIn } from '../options'
import { unitList } from '../warehouse/units'
import { billLineStatuses, type ShownBillLine } from './materials/billOfMaterials'
import type { ShownCraft } from './steps'

/** "米白&M,黑色&L": the colours and sizes in which samples are sewn before production. */
export const sampleModels = (text?: string) => listIn(text).map((model) => model.split('&').join(' '))

type Line = Partial<ShownBillLine>

/** What the style's label says it is made of: parts whose colours differ name these in one line. */
export function labelLines(bill: readonly Line[]) {
  const lines: { part?: string; text: string }[] = []
  for (const { part, minor, isMinorPrint, printType, supplierColor } of bill) {
    if (!minor || Number(isMinorPrint) !== 1) continue
    if (!Number(printType)) {
      lines.push({ part, text: minor })
      continue
    }
    const text = `${supplierColor}：${minor.replace(/[,，\s]/g, '')}`
    const begun = lines.find((line) => line.part === part)
    if (begun) begun.text += `,${text}`
    else lines.push({ part, text })
  }
  return lines
}

interface BillColumn {
  title: string
  text?: (line: Line) => unknown
  pictures?: (line: Line) => ShownBillLine['img'] | ShownBillLine['priceImg'] | undefined
  /** Only for those who may see suppliers and prices. */
  isInternal?: boolean
}

const labelOf = (line: Line) => billLineStatuses.find(({ value }) => isSameCode(value, line.isEnable))?.label ?? '启用'

const wayOf = ({ getType }: Line) => (isSameCode(getType, '1') ? '仓库调用' : Number(getType || 0) ? '' : '外面采购')

const detailsOf = ({ majorsDetail }: Line) => JSON.parse(majorsDetail || '{}') as Record<string, unknown>

/** The bill of materials as a table. What else the company keeps of the first material has columns of its own. */
export function billColumns(
  bill: readonly Line[],
  { crafts, supplierNames }: { crafts: readonly ShownCraft[]; supplierNames: (line: Line) => string },
): BillColumn[] {
  const more = Object.keys(detailsOf(bill[0] ?? {}))
    .filter((name) => name !== 'key' && name !== 'id')
    .reverse()
  const craftNames = ({ stepId }: Line) => {
    const ids = listIn(stepId)
    const names = crafts
      .filter(({ id, name }) => ids.includes(String(id)) || ids.includes(name))
      .map(({ name }) => name)
    return [...new Set(names)].join('、')
  }
  return [
    { title: '部位', text: ({ part }) => part },
    { title: '是否启用', text: labelOf },
    { title: '款式颜色', text: ({ supplierColor }) => supplierColor },
    { title: '获取方式', text: wayOf },
    { title: '供应商', text: supplierNames, isInternal: true },
    { title: '品名', text: ({ templateName }) => templateName },
    ...more.map((name) => ({ title: name, text: (line: Line) => detailsOf(line)[name] })),
    { title: '图片', pictures: ({ img }) => img },
    { title: '物料颜色', text: ({ color }) => color },
    { title: '物料价格图片', pictures: ({ priceImg }) => priceImg, isInternal: true },
    { title: '备注', text: ({ memo }) => memo },
    { title: '计量单位', text: ({ unit }) => unitList[unit!] },
    { title: '纸筒', text: ({ paperTube }) => paperTube },
    { title: '空差', text: ({ spaceDifference }) => spaceDifference },
    { title: '出的米数', text: ({ outNumber }) => outNumber },
    { title: '单价', text: ({ price }) => price, isInternal: true },
    { title: '参考幅宽', text: ({ width }) => width, isInternal: true },
    { title: '实际幅宽', text: ({ actualWidth }) => actualWidth },
    { title: '用量(m)', text: ({ consumption }) => consumption },
    { title: '工艺工序', text: craftNames, isInternal: true },
    { title: '物料成分', text: ({ minor }) => minor, isInternal: true },
    { title: '联系号码', text: ({ phone }) => phone, isInternal: true },
    { title: '地址', text: ({ address }) => address, isInternal: true },
  ]
}
