import { optionRows, optionTable } from '../options'
import { sampleSources } from './garment'

/** The nodes that the making of a sample passes. */
export const startStpes = optionRows([
  { key: 0, value: '设计' },
  { key: 2, value: '纸样' },
  { key: 4, value: '车版' },
  { key: 6, value: '初审' },
  { key: 8, value: '终审' },
])

/** Whether the sample room has its material. */
export const materialRecStatusFun = optionTable([
  { value: 0, label: '未接收' },
  { value: 1, label: '部分接收' },
  { value: 2, label: '已接收' },
])

/** How a sample garment came to be. */
export const sourceList = optionTable([
  { value: sampleSources.made, label: '起版' },
  { value: sampleSources.bought, label: '买手' },
  { value: sampleSources.lent, label: '仓库借出样衣' },
])
