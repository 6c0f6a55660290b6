import { optionTable } from '../options'

/** How a problem record is marked in its list. */
export const tagStyleFun = optionTable([
  { value: 0, title: '整行覆盖' },
  { value: 1, title: '小旗帜' },
  { value: 3, title: '问号' },
  { value: 2, title: '三角形' },
  { value: 4, title: '贵' },
  { value: 5, title: '退' },
  { value: 6, title: '补' },
  { value: 7, title: '急' },
  { value: 8, title: '缺' },
  { value: 9, title: '备' },
  { value: 10, title: '样' },
])
