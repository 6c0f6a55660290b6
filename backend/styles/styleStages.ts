// Styles by how far they have come.
import { categoryQueryList, orderedCategoryList } from '@/api/styleMaterialApi'
import { draftStatuses, goneStyle, styleStatuses, type Style } from '@/domain/styles/style'
import type { StageFilter, StageRow } from '@/domain/styles/styleList'
import { brands } from '../brands'
import type { Paging } from '../records'
import { answer, type Sent } from '../server'
import { isWithin } from '../time'
import { ordersOf } from './styleLists'
import { styles } from './styles'

type Query = Partial<Sent<StageFilter>> & Paging

function fits(sent: Query, style: Style) {
  const { num = '', classId, brandId, orderStatus, status } = sent
  const orders = ordersOf(style)
  const isOrderedWithin = orders.some(({ createTime }) => isWithin(createTime, sent.orderStartTime, sent.orderEndTime))
  return (
    style.kind === 'design' &&
    style.status !== goneStyle &&
    style.categoryNum.includes(num) &&
    isWithin(style.createTime, sent.startTime, sent.endTime) &&
    isWithin(style.finalExamineTime ?? '', sent.finalExamineTimeStart, sent.finalExamineTimeEnd) &&
    (!(sent.orderStartTime || sent.orderEndTime) || isOrderedWithin) &&
    (!classId || style.classes.includes(Number(classId))) &&
    (!brandId || style.brandId === Number(brandId)) &&
    (!Number(orderStatus) || (orderStatus === '1') === orders.length > 0) &&
    (!status || (status === styleStatuses.final) === (style.status === styleStatuses.final))
  )
}

const asRow = ({ id, img, categoryNum, createTime, colors, brandId }: Style): StageRow => ({
  id,
  img,
  createTime,
  brandId,
  num: categoryNum,
  colors: colors.join(','),
  brandName: brands.get(brandId).name,
})

const stages: Record<string, (style: Style) => boolean> = {
  1: ({ isDraft }) => isDraft === draftStatuses.draft,
  2: ({ isDraft }) => isDraft === draftStatuses.submitted,
  4: () => true,
}

answer(categoryQueryList, (sent: Query & { queryType: string }) =>
  styles.page(sent, (style) => !!stages[sent.queryType]?.(style) && fits(sent, style)).map(asRow),
)

answer(
  orderedCategoryList,
  (sent: Query) => styles.page(sent, (style) => ordersOf(style).length > 0 && fits(sent, style)).map(asRow),
  'orderedCategory',
)
