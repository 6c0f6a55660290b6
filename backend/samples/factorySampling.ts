// Styles that outside factories sample, and what comes of it.
import * as api from '@/api/styles/styleMaterialApi'
import {
  longestNote,
  mostPictures,
  type anySampledStyle,
  type FactoryRecord,
  type SampledStyle,
  type sentStyle,
} from '@/domain/samples/factorySampling'
import { coloursText } from '@/domain/styles/style'
import { picturesIn, shotAt } from '../formFields'
import { factories, factoryNamed } from '../partners/factories'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent } from '../server'
import { ordersOf } from '../styles/styleLists'
import { skus, styles } from '../styles/styles'
import { isWithin } from '../time'
import { purchaseSkus } from '../warehouse/purchases/purchases'
import { factoryRecords, progressLines, sampledStyles, type KeptSampling, type KeptStyle } from './outsideSamples'
import { periodOf } from './periods'

/**
 * In the order in which they were added. The comparison is strict, so an id that comes as text has
 * to be made a number first.
 */
const linesOf = (id: number) => progressLines.inOrder(({ recordId }) => recordId === id)

/**
 * Takes `pcId` out of what is sent and puts the factory's name and the progress lines in.
 */
const recordRow = ({ pcId: _style, ...record }: KeptSampling): FactoryRecord => ({
  ...record,
  factoryName: factoryNamed(record.factoryId),
  progressList: linesOf(record.id).map(({ id, pgDesc }) => ({ id, pgDesc })),
})

const recordsOf = ({ id }: KeptStyle) => factoryRecords.inOrder(({ pcId }) => pcId === id).map(recordRow)

/** What is told of the style itself, with its newest purchase order. */
function told(categoryId: KeptStyle['categoryId']) {
  // A sampled style may have no `categoryId`; `styles.get` would refuse that, so it is not asked
  // and the fields below come back empty.
  const style = categoryId ? styles.get(categoryId) : undefined
  // The creation times are compared as text, the later one first, so the first order left is the
  // newest.
  const order = style && ordersOf(style).sort((one, other) => other.createTime.localeCompare(one.createTime))[0]
  return {
    num: style?.categoryNum ?? '',
    categoryColor: style ? coloursText(style.colors) : '',
    categorySize: style?.sizes.join() ?? '',
    orderTime: order?.createTime ?? '',
    orderSkuList: purchaseSkus
      .inOrder(({ purchaseOrderId }) => purchaseOrderId === order?.id)
      .map(({ skuId, quantity }) => ({ code: skus.get(skuId).code, quantity })),
  }
}

const styleRow = (style: KeptStyle): SampledStyle => {
  const { id, categoryId, img, detailImg, memo } = style
  return { id, categoryId, img, detailImg, memo, ...told(categoryId), recordList: recordsOf(style) }
}

/** What is asked of the factories' work must be true of one of them. */
function isFound(style: SampledStyle, sent: Partial<Sent<typeof anySampledStyle>>) {
  // The price asked for arrives as `factoryRequiePrice` and is compared with the record's
  // `factoryRequirePrice`; the two names differ and both are needed as they are.
  const { pgDesc = '', factoryId, sentTimeStart, sentTimeEnd, factoryRequiePrice: price } = sent
  const asksForWork = factoryId || sentTimeStart || sentTimeEnd || price
  // All conditions must hold for the same record. With factory 3 and a start in May asked for, a
  // style sent to factory 3 in April and to factory 5 in May is not found.
  const works = style.recordList.filter(
    (record) =>
      (!factoryId || record.factoryId === Number(factoryId)) &&
      isWithin(record.sentTime, sentTimeStart, sentTimeEnd) &&
      (!price || record.factoryRequirePrice === price),
  )
  // The text asked for may stand in the style's number or in a progress line. The number is in the
  // list even when empty, so a style without records still passes when no text is asked for.
  const texts = [style.num, ...style.recordList.flatMap(({ progressList }) => progressList.map((line) => line.pgDesc))]
  return (
    texts.some((text) => text.includes(pgDesc)) &&
    (!asksForWork || works.length > 0) &&
    isWithin(style.orderTime, sent.orderTimeStart, sent.orderTimeEnd) &&
    style.memo.includes(sent.memo ?? '')
  )
}

answer(
  api.sampleProductionCategoryList,
  ({ periodId, ...sent }) => {
    const { id } = periodOf(periodId, 'sampling')
    // The rows are built before they are filtered, because `isFound` looks at the number, order
    // time and records that `styleRow` adds. The total then counts the rows found, not those of
    // the period.
    const rows = sampledStyles.all((style) => style.periodId === id).map(styleRow)
    return pageOf(
      rows.filter((row) => isFound(row, sent)),
      sent,
    )
  },
  'factorySampling',
)

type SentStyle = Omit<Sent<ReturnType<typeof sentStyle>>, 'id' | 'periodId'>

/**
 * Both adding and updating pass through here, and the checks run before anything is stored.
 * `styles.get` refuses an unknown style and turns the id sent into the stored one; an empty id
 * stays empty.
 */
function fieldsIn({ categoryId, img, detailImg, memo }: SentStyle): Omit<KeptStyle, 'id' | 'periodId'> {
  const pictures = picturesIn(detailImg)
  if (pictures.length > mostPictures) throw new Refusal(`附图最多${mostPictures}张`)
  return {
    categoryId: categoryId ? styles.get(categoryId).id : '',
    img: shotAt(img),
    detailImg: pictures,
    memo: noteIn(memo),
  }
}

function noteIn(text = '') {
  if (text.length > longestNote) throw new Refusal(`最多输入${longestNote}个字`)
  return text
}

answer(
  api.sampleProductionCategoryAdd,
  ({ periodId, ...sent }) => void sampledStyles.add({ periodId: periodOf(periodId, 'sampling').id, ...fieldsIn(sent) }),
  'sampleProductionCategoryAdd',
)

// `fieldsIn` picks its four fields by name, so a `periodId` sent along does not move the style to
// another period.
answer(
  api.sampleProductionCategoryUpdate,
  ({ id, ...sent }) => void Object.assign(sampledStyles.get(id), fieldsIn(sent)),
  'sampleProductionCategoryAdd',
)

answer(
  api.sampleProductionCategoryUpdateMemo,
  ({ id, memo }) => void (sampledStyles.get(id).memo = noteIn(memo)),
  'sampleProductionCategoryAdd',
)

/**
 * The lines go first, as they are found by the record's id and would otherwise be left without a
 * record. `linesOf` gives a list of its own, so removing while going through it skips none.
 */
function removeRecord(id: string | number) {
  linesOf(Number(id)).forEach((line) => progressLines.remove(line.id))
  factoryRecords.remove(id)
}

answer(
  api.sampleProductionCategoryDelete,
  ({ id }) => {
    // `sampledStyles.get` refuses an unknown id before a record is touched.
    recordsOf(sampledStyles.get(id)).forEach((record) => removeRecord(record.id))
    sampledStyles.remove(id)
  },
  'sampleProductionCategoryDelete',
)

/**
 * Gives back just these three fields, so whatever else is sent cannot reach the stored record
 * through `Object.assign`, such as another `pcId`.
 */
function workIn({ factoryId, sentTime, factoryRequirePrice }: Sent<Omit<KeptSampling, 'id' | 'pcId'>>) {
  const factory = factories.find((each) => each.factoryId === Number(factoryId))
  if (!factory) throw new Refusal('请选择加工厂')
  if (!sentTime) throw new Refusal('请选择给版时间')
  return { factoryId: factory.factoryId, sentTime, factoryRequirePrice }
}

answer(
  api.sampleProductionRecordAdd,
  ({ pcId, progressStr, ...sent }) => {
    const { id } = factoryRecords.add({ pcId: sampledStyles.get(pcId).id, ...workIn(sent) })
    // Empty parts are dropped: "cut,sewn," makes two lines, and an empty text makes none, though
    // splitting it gives one empty part.
    for (const pgDesc of progressStr.split(',').filter(Boolean)) progressLines.add({ recordId: id, pgDesc })
  },
  'sampleProductionRecordAdd',
)

/** Lines that are not named stay as they are. */
answer(
  api.sampleProductionRecordUpdate,
  ({ id, progressStr, ...sent }) => {
    const record = factoryRecords.get(id)
    Object.assign(record, workIn(sent))
    for (const line of JSON.parse(progressStr) as { id: number | ''; pgDesc: string; status?: 1 }[]) {
      const stored = linesOf(record.id).find((each) => each.id === line.id)
      if (stored && line.status) progressLines.remove(stored.id)
      else if (stored) stored.pgDesc = line.pgDesc
      else if (!line.id && !line.status) progressLines.add({ recordId: record.id, pgDesc: line.pgDesc })
    }
  },
  'sampleProductionRecordUpdate',
)

answer(api.sampleProductionRecordDelete, ({ id }) => removeRecord(id), 'sampleProductionRecordDelete')
