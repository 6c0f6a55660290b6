// The designs that the company makes or buys, and their SKUs.
import { codeType } from '@/domain/styles/commonCode'
import { blankNotes, styleStatuses, type Sku, type Style, type StyleNotes } from '@/domain/styles/style'
import { brands } from '../brands'
import { codesOfType } from '../commonCodes'
import { memberIds } from '../people/accounts'
import { Records } from '../records'
import { server } from '../server'
import { day, now } from '../time'

const { worker, merchandiser, patternMaker, purchaser, designer } = memberIds

/**
 * What has no default in newStyle and must be given by whoever creates a style.
 */
type Told = 'kind' | 'categoryNum' | 'name' | 'img' | 'classes' | 'brandId' | 'colors' | 'sizes' | 'creatorId'

/** A style as its draft begins. */
export const newStyle = (
  told: Pick<Style, Told> & Partial<Omit<Style, 'notes'>>,
  notes: Partial<StyleNotes>,
): Omit<Style, 'id'> => ({
  isDraft: 0,
  status: 0,
  isEnable: 0,
  orderForbidden: false,
  noticeStatus: 0,
  designTransfer: 0,
  documentExamineStatus: 0,
  materialExamineStatus: 0,
  isTemplate: 0,
  isCover: 0,
  followers: [],
  collectors: [],
  auxiliaryIds: '',
  extension: {},
  createTime: now(),
  updateTime: now(),
  ...told,
  notes: { ...blankNotes, ...notes },
})

/**
 * Notes are left out because seeded takes them as an argument of their own.
 */
type Seed = Partial<Omit<Style, 'notes'>>

/**
 * Makes a design of store 1 by the designer unless `more` says otherwise; it is spread last and so
 * wins. Colours and sizes are split at spaces: '米白 黑色' with 'S M L XL' gives two colours and four
 * sizes, later eight SKUs. A colour name therefore can't contain a space. Dates count back from
 * today.
 */
const seeded = (
  categoryNum: string,
  name: string,
  picture: string,
  classId: number,
  [colors, sizes]: [colors: string, sizes: string],
  daysAgo: number,
  more: Seed,
  notes: Partial<StyleNotes>,
) =>
  newStyle(
    {
      kind: 'design',
      categoryNum,
      name,
      img: `/static/garments/${picture}`,
      classes: [1, classId],
      brandId: 1,
      colors: colors.split(' '),
      sizes: sizes.split(' '),
      creatorId: designer,
      createTime: `${day(-daysAgo)} 10:30:00`,
      updateTime: `${day(-daysAgo)} 10:30:00`,
      ...more,
    },
    { gender: '女款', categoryYear: day().slice(0, 4), packingMethod: '1', ...notes },
  )

/**
 * 1 means handed in and 0 still a draft, which is the reverse of what the name suggests.
 */
const submitted = { isDraft: 1 } as const

/**
 * Counts the days back to the final check, so it has to be smaller than the days given to seeded,
 * or the check would precede the creation: 190 against 200 for the first seed.
 */
const final = (daysAgo: number) =>
  ({
    ...submitted,
    status: 2,
    documentExamineStatus: 1,
    materialExamineStatus: 1,
    finalExamineUser: merchandiser,
    finalExamineTime: `${day(-daysAgo)} 16:00:00`,
  }) as const

/**
 * Goes into `more`, where it overrides the kind and the creator that seeded fills in.
 */
const boughtIn = { kind: 'purchased', creatorId: purchaser } as const

const denim = { minorName: '斜纹牛仔布', minor: '棉,氨纶', sample: 'M' }

/**
 * The notes keep member ids as text, hence the conversion.
 */
const people = { designer: String(designer), typographer: String(patternMaker), carTypographer: String(worker) }

/** Thread and trims are in its prices. */
const priceItems = () =>
  codesOfType(codeType.priceItem)
    .slice(0, 2)
    .map(({ id }) => id)
    .join(',')

/** What a garment of a size measures, and by how much the goods may differ. */
const shirtSizes = JSON.stringify({
  S: { 衣长: 62, 胸围: 92, 肩宽: 38 },
  M: { 衣长: 64, 胸围: 96, 肩宽: 39 },
  L: { 衣长: 66, 胸围: 100, 肩宽: 40 },
  XL: { 衣长: 68, 胸围: 104, 肩宽: 41 },
  '大货验收误差接受+/-': { 衣长: 1, 胸围: 1.5, 肩宽: 0.5 },
  sort1: ['衣长', '胸围', '肩宽'],
})

/**
 * The position decides the id, and other places name seeds by it: JY2063-C is the fourth and is
 * addressed as style 4. A new seed belongs at the end. Numbers must differ within a store, and
 * here between stores too, as the codes of seeded SKUs aren't checked against each other.
 */
export const styles = new Records<Style>(() => [
  seeded(
    'JY2031-C',
    '圆领短袖T恤',
    'ece7da',
    2,
    ['米白 黑色', 'S M L XL'],
    200,
    {
      ...final(190),
      isTemplate: 1,
      auxiliaryIds: priceItems(),
      extension: {
        sizes: shirtSizes,
        crafts: '<p>领口<b>拉直</b>，不起浪</p>',
        washWayIntro: '30度手洗，不可漂白',
        shrinkageProduction: '["1"]',
        cuttingBed: '["1","2"]',
        fabricResilience: '2',
        fabricCharacter: '柔软吸汗',
        designDocumenter: merchandiser,
        isPreproduction: 1,
        preproductionMemo: '先确认领口',
        preproductionModel: '米白&M,黑色&L',
      },
      extras: { associateNum: 'JY2044-Q', associateCategory: '亚麻宽松衬衫', associateMemo: '同系列搭配' },
    },
    { ...people, season: '["春","夏"]', minorName: '精梳棉汗布', minor: '棉', sample: 'M', remark: '领口不起浪' },
  ),
  seeded('JY2044-Q', '亚麻宽松衬衫', 'b9a27c', 3, ['卡其', 'S M L'], 90, final(80), {
    ...people,
    season: '["秋"]',
    minorName: '亚麻混纺布',
    minor: '亚麻,粘纤',
    sample: 'M',
  }),
  seeded(
    'JY2058-Q',
    '水洗牛仔外套',
    '2f4a6d',
    4,
    ['深蓝 浅蓝 牛仔蓝 黑色 灰色 白色 军绿 酒红', '10 20 100 M L'],
    60,
    { ...final(50), isCover: 1 },
    { ...people, ...denim, season: '["秋","冬"]' },
  ),
  seeded('JY2063-C', '抽绳防晒外套', '9fb6c3', 4, ['雾霾蓝 燕麦色', 'S M L'], 5, submitted, {
    ...people,
    season: '["春"]',
    sample: 'S',
    remark: '等锦云确认数量',
  }),
  seeded(
    'JY2065-Q',
    '牛仔短外套',
    '34527a',
    4,
    ['深蓝', 'S M L'],
    12,
    { ...submitted, status: 1 },
    { ...people, ...denim, season: '["秋"]' },
  ),
  seeded('JY2066-D', '连帽加绒卫衣', '7d6b5d', 2, ['咖啡色 黑色', 'M L XL'], 1, {}, { ...people, season: '["冬"]' }),
  seeded(
    'MS3007-A',
    '碎花雪纺衬衫',
    'd9a3a0',
    3,
    ['杏色', 'M L'],
    30,
    { ...final(28), ...boughtIn },
    { season: '["夏"]', minor: '涤纶' },
  ),
  seeded('MS3011-A', '冰丝防晒衬衫', '55606b', 3, ['黑色 杏色', 'M L'], 2, boughtIn, { season: '["夏"]' }),
  seeded('JY2059-Q', '灯芯绒衬衫', 'a8744f', 3, ['焦糖 墨绿', 'S M L'], 25, final(3), {
    ...people,
    season: '["秋","冬"]',
    minorName: '细条灯芯绒',
    minor: '棉',
    sample: 'M',
    orderMemo: '先下首单',
  }),
])

/**
 * Pairs each colour with each size, colour by colour: 卡其 in S, M and L gives JY2044-Q卡其S, then M,
 * then L. The codes are plain, without regard to other stores; without colours or sizes there are
 * none.
 */
const skusOf = ({ id, categoryNum, colors, sizes }: Style): Omit<Sku, 'id'>[] =>
  colors.flatMap((color) => sizes.map((size) => ({ categoryId: id, color, size, code: categoryNum + color + size })))

/**
 * Only final styles have SKUs, so drafts and styles under review are left out. The plain codes are
 * used because codeFor searches these very records, which are only being filled here.
 */
export const skus = new Records<Sku>(() =>
  styles.inOrder(({ status }) => status === styleStatuses.final).flatMap(skusOf),
)

/** Tells one SKU from all others, also where another store has the same number. */
export function codeFor({ id, categoryNum, brandId }: Style, { color, size }: Pick<Sku, 'color' | 'size'>) {
  const code = categoryNum + color + size
  // The style's own SKUs don't count as taken; otherwise a code worked out anew after a change
  // would collide with itself.
  const isTaken = skus.find((sku) => sku.code === code && sku.categoryId !== id)
  // Only the later style gets the prefix, and the code that was there first stays as it is:
  // 云裳JY2044-Q卡其S beside JY2044-Q卡其S.
  return isTaken ? brands.get(brandId).name + code : code
}

/** Each colour and size gets its code when the style is final. */
export const makeSkus = (style: Style) =>
  skusOf(style).forEach((sku) => skus.add({ ...sku, code: codeFor(style, sku) }))

/** A garment in its colour. */
server.get('/static/:folder{garments|category}/:colour{[0-9a-f]{6}}', (call) => {
  // The route matches exactly six hex digits in lower case, so the colour can stand behind the #
  // as it is. Both folders give the same drawing.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 80"><rect width="80" height="80" fill="#f4f5f7"/>
    <path fill="#${call.req.param('colour')}" stroke="#0004" d="M28 14q12 8 24 0l18 10-7 14-8-4v34H25V34l-8 4-7-14z"/></svg>`
  return call.body(picture, 200, { 'Content-Type': 'image/svg+xml' })
})
