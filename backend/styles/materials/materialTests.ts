// The test cards of fabrics and trims.
import { majorTestCommonList } from '@/api/office/problemApi'
import { addOrUpdateForDesign, designSinglelist, majorTestDesignList } from '@/api/styles/styleMaterialApi'
import { isTyped } from '@/domain/numberRules'
import type { FabricTest, SentFabricTest, TestItem } from '@/domain/styles/materials/materialTest'
import { picturesIn } from '../../formFields'
import { Records } from '../../records'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { materials } from './materials'

/**
 * No ids are given here: they count up from 1 in this order, and the itemId on a test card refers
 * to them. Moving an entry would change what the cards below say.
 */
const testItems = new Records<TestItem>(() => [
  { itemName: '缩水率是否合格', method: '洗水后量取经纬向尺寸' },
  { itemName: '是否不掉色', method: '白布湿擦20次' },
  { itemName: '是否不起球', method: '摩擦500次' },
])

const items = () => testItems.inOrder()

/**
 * A material has at most one card, found by templateId.
 */
interface Kept extends Omit<FabricTest, 'testImg'> {
  templateId: number
  /** JSON. */
  testImg: string
}

const passed = { resultStatus: 1, memo: '' } as const

const tests = new Records<Kept>(() => [
  {
    templateId: 2,
    memo: '大货前复测',
    testImg: '',
    itemList: [
      { id: 1, itemId: 1, ...passed },
      { id: 2, itemId: 2, resultStatus: 0, memo: '深色浮色明显' },
      { id: 3, itemId: 3, ...passed },
    ],
  },
])

/**
 * undefined means that no card was filled in, which is not the same as a card with failures.
 */
export const testOf = (material: number) => tests.find(({ templateId }) => templateId === material)

/**
 * A result of 0 is a failure. Without a card the list is empty, so an untested material counts as
 * having failed nothing.
 */
const failed = (material: number) =>
  (testOf(material)?.itemList ?? []).filter(({ resultStatus }) => resultStatus === 0).map(({ itemId }) => itemId)

export const hasFailed = (material: number, item: number) => failed(material).includes(item)

/** The tests that it didn't pass, by their names. */
export const failedTests = (material: number) => failed(material).map((item) => testItems.get(item).itemName)

answer(majorTestDesignList, () => ({ itemList: items() }), 'majorTestDesignList')
answer(majorTestCommonList, () => items().map(({ id, itemName }) => ({ id, itemName })), 'materialProblem')

answer(
  designSinglelist,
  ({ templateId }) => {
    const kept = testOf(Number(templateId))
    // null tells the caller that there is no card yet.
    return kept ? { ...kept, testImg: picturesIn(kept.testImg) } : null
  },
  'majorTestDesignList',
)

answer(
  addOrUpdateForDesign,
  ({ jsonStr }) => {
    const sent = JSON.parse(jsonStr) as SentFabricTest
    const itemList = (sent.itemList || []).map(({ itemId, resultStatus, memo }, place) => {
      // 0 is a valid answer here, so a plain truth test would refuse each failed item. One item
      // without a result throws before anything is stored.
      if (!isTyped(resultStatus))
        throw new Refusal(`测试项【${testItems.get(itemId).itemName}】未选择测试结果，请选择！`)
      // Rows are numbered afresh on each save, by their place: the third gets id 3. Only itemId
      // identifies the test.
      return { id: place + 1, itemId, resultStatus, memo }
    })
    const card = { itemList, memo: sent.memo, testImg: JSON.stringify(sent.testImg || []) }
    const material = materials.get(sent.templateId).id
    // Looking for a card first keeps it at one per material: the first save adds it, a later one
    // overwrites its rows, memo and pictures.
    const kept = testOf(material)
    if (kept) Object.assign(kept, card)
    else tests.add({ ...card, templateId: material })
  },
  'majorTestDesignList',
)
