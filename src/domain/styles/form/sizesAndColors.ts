// The sizes and colours that every company can choose; what it adds itself lies on the server.

interface Names {
  name: string
  data: string[]
}

interface SizeGroup {
  title: string
  jacket: Names
  trousers: Names
  /** A group for each cup. */
  brassieredata?: (Names & { title: string })[]
}

const letters = ['XXS', 'XS', 'S', 'M', 'L', 'XL', '2XL', '3XL', '4XL', '5XL']
const heights = ['80', '90', '100', '110', '120', '130', '140', '150', '160']
const cup = (letter: string) => ({
  title: '文胸',
  name: letter + '杯',
  data: ['70', '75', '80', '85', '90'].map((band) => band + letter),
})

export const size: SizeGroup[] = [
  {
    title: '女装',
    jacket: { name: '上装', data: letters },
    trousers: { name: '下装', data: ['25', '26', '27', '28', '29', '30', '31', '32', '33', '34'] },
    brassieredata: ['A', 'B', 'C', 'D'].map(cup),
  },
  {
    title: '男装',
    jacket: { name: '上装', data: letters.slice(2) },
    trousers: { name: '下装', data: ['28', '29', '30', '31', '32', '33', '34', '36', '38', '40'] },
  },
  {
    title: '童装',
    jacket: { name: '上装', data: heights },
    trousers: { name: '下装', data: heights },
  },
]

/** One size for all. */
export const anySize = '均码'

/** What a size is measured at: nothing, tops, trousers, cups. */
const kindsOfSize = [
  [anySize],
  size.flatMap(({ jacket }) => jacket.data),
  size.flatMap(({ trousers }) => trousers.data),
  size.flatMap(({ brassieredata = [] }) => brassieredata.flatMap(({ data }) => data)),
]
const kindOf = (name: string) => kindsOfSize.findIndex((names) => names.includes(name))

/** Sizes that stand in no group, as older styles have them. */
export const unknownSizes = (sizes: readonly string[]) => sizes.filter((name) => kindOf(name) < 0)

/** Each size once: those for all first, then tops, trousers, cups. */
export const byKindOfSize = (sizes: readonly string[]) =>
  [...kindsOfSize.keys(), -1].flatMap((kind) => [...new Set(sizes)].filter((name) => kindOf(name) === kind))

const colors =
  '白色 米白色 杏色 卡其色 咖啡色 黑色 浅灰色 深灰色 花灰色 藏青色 牛仔蓝 天蓝色 湖蓝色 墨绿色 军绿色 豆绿色 黄色 姜黄色 橙色 粉色 玫红色 大红色 酒红色 浅紫色 深紫色'

export const color: { jacket: Names }[] = [{ jacket: { name: '颜色', data: colors.split(' ') } }]
