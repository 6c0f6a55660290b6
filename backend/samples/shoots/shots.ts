// Styles that are photographed in a shop's terms, and the pictures that show them worn with others.
import { shotTypes, type Match, type Shot } from '@/domain/samples/shoots/shot'
import { Records } from '../../records'
import { styles } from '../../styles/styles'
import { day } from '../../time'

/**
 * These are worked out by shotRow at each reading, so a renamed style or a newly photographed
 * colour shows without a change to the kept shot.
 */
type Told = 'num' | 'categoryShotedKsys' | 'categoryShotingdKsys'
export type KeptShot = Omit<Shot, Told> & { createTime: string }
export type KeptMatch = Omit<Match, 'linkCategoryNum'>

const shotOf = (
  termId: number,
  categoryNum: string,
  told: Partial<KeptShot> & Pick<KeptShot, 'sort' | 'shotedKsys' | 'shotingKsys'>,
) => {
  // The style must be among the kept ones, or taking it apart throws. Its colours and sizes are
  // copied into the shot as texts joined by ",".
  const { id, colors, sizes } = styles.find((style) => style.categoryNum === categoryNum)!
  return {
    termId,
    type: shotTypes.newStyle,
    categoryId: id,
    img: '',
    onShelveTime: '',
    ksxxKsys: colors.join(),
    size: sizes.join(),
    words: '',
    memo: '',
    takeCost: '',
    isSpecial: 1,
    takeDetail: '',
    createTime: `${day(-25)} 11:00:00`,
    ...told,
  }
}

export const shots = new Records<KeptShot>(() => [
  shotOf(1, 'JY2031-C', {
    sort: 10,
    onShelveTime: `${day(-3)} 00:00:00`,
    shotedKsys: '米白,黑色',
    shotingKsys: '',
    words: '一件好T恤，从领口开始',
  }),
  shotOf(1, 'JY2044-Q', { sort: 11, shotedKsys: '卡其', shotingKsys: '', memo: '补一张侧面图' }),
  shotOf(2, 'JY2058-Q', {
    sort: 10,
    onShelveTime: `${day(12)} 00:00:00`,
    shotedKsys: '深蓝,浅蓝,黑色',
    shotingKsys: '牛仔蓝,灰色,白色,军绿,酒红',
  }),
])

/**
 * The place serves twice: 1 gives the name 搭配1 and the sort 1. Linked styles are kept as a text,
 * which is looked up only when the match is shown.
 */
const worn = (place: number, picture: string, linkCategoryId: string, told: Partial<KeptMatch> = {}) => ({
  shotId: 1,
  name: `搭配${place}`,
  img: `/static/garments/${picture}`,
  sort: place,
  matchStatus: 0,
  productionStatus: 1,
  linkCategoryId,
  ...told,
})

/**
 * Both belong to shot 1, the first one above.
 */
export const matches = new Records<KeptMatch>(() => [
  worn(1, 'e2d8c3', '2'),
  worn(2, '2b2b2f', '3', { matchStatus: 2, productionStatus: 0 }),
])

/** Those that name a style. */
export const shotsOf = (styleId: number) => shots.all(({ categoryId }) => categoryId === styleId)

/**
 * Whole ids are compared, so term 1 isn't found in "12,3". An empty text gives only '' and finds
 * nothing.
 */
export const isShownIn = (styleId: number, termIds: string) =>
  shotsOf(styleId).some(({ termId }) => termIds.split(',').includes(String(termId)))
