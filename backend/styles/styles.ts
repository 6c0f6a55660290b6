// The designs that the company makes, and their SKUs.
import { findSkuByLineNum, getCategoryClasses } from '@/api/productionApi'
import { categoryClassList } from '@/api/styleClassApi'
import type { Sku, Style } from '@/domain/styles/style'
import type { StyleClass } from '@/domain/styles/styleClass'
import { Records } from '../records'
import { answer, server } from '../server'

export const styleClasses = new Records<Omit<StyleClass, 'child'>>(() =>
  [
    ['女装', '-1'],
    ['T恤', '01'],
    ['衬衫', '01'],
    ['外套', '01'],
    ['旗袍', '01', 1],
  ].map(([name, parentNum, enableStatus = 0], place) => ({
    name: String(name),
    num: `0${place + 1}`,
    parentNum: String(parentNum),
    enableStatus: Number(enableStatus),
  })),
)

const classesBelow = (num: string): StyleClass[] =>
  styleClasses
    .all(({ parentNum }) => parentNum === num)
    .reverse()
    .map((each) => ({ ...each, child: classesBelow(each.num) }))

answer(categoryClassList, () => classesBelow('-1'))

const style = (categoryNum: string, name: string, colour: string, ...classes: number[]) => ({
  categoryNum,
  name,
  classes,
  img: `/static/garments/${colour}`,
  brand: '锦云',
})

export const styles = new Records<Style>(() => [
  style('JY2031-C', '圆领短袖T恤', 'ece7da', 1, 2),
  style('JY2044-Q', '亚麻宽松衬衫', 'b9a27c', 1, 3),
  style('JY2058-Q', '水洗牛仔外套', '2f4a6d', 1, 4),
])

export const skus = new Records<Sku>(() =>
  [
    { categoryId: 1, colors: ['米白', '黑色'], sizes: ['S', 'M', 'L', 'XL'] },
    { categoryId: 2, colors: ['卡其'], sizes: ['S', 'M', 'L'] },
    {
      categoryId: 3,
      colors: ['深蓝', '浅蓝', '牛仔蓝', '黑色', '灰色', '白色', '军绿', '酒红'],
      sizes: ['10', '20', '100', 'M', 'L'],
    },
  ].flatMap(({ categoryId, colors, sizes }) =>
    colors.flatMap((color) =>
      sizes.map((size) => ({ categoryId, color, size, code: styles.get(categoryId).categoryNum + color + size })),
    ),
  ),
)

answer(getCategoryClasses, ({ ids }) =>
  ids.split(',').flatMap((id) => styleClasses.all((each) => each.id === Number(id))),
)

answer(findSkuByLineNum, ({ lineGoodsNum }) => {
  const sku = skus.find(({ code }) => code === lineGoodsNum)
  return sku ? { skuId: sku.id } : null
})

/** A garment in its colour. */
server.get('/static/garments/:colour{[0-9a-f]{6}}', (call) => {
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#f4f5f7"/>
    <path fill="#${call.req.param('colour')}" stroke="#0004" d="M28 14q12 8 24 0l18 10-7 14-8-4v34H25V34l-8 4-7-14z"/></svg>`
  return call.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})
