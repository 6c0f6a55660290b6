import type { Upload } from '../../uploads'

/** What the company tests on every fabric. */
export interface TestItem {
  id: number
  itemName: string
  /** How it is tested. */
  method: string
}

interface TestResult {
  id: number
  itemId: number
  /** "1" passed, "0" failed. */
  resultStatus: 1 | 0
  memo: string
}

/** The test card of a material: it has one, or none. */
export interface FabricTest {
  id: number
  memo: string
  itemList: TestResult[]
  testImg: Upload[]
}

/** As the card is saved, in JSON. Lists without entries are empty texts. */
export interface SentFabricTest {
  id: number | ''
  templateId: number
  /** 1: tested by the designers. */
  itemType: 1
  itemList: (Omit<TestResult, 'id'> & { id: number | '' })[] | ''
  testImg: Pick<Upload, 'id' | 'path' | 'name'>[] | ''
  memo: string
}

export const testResults = [
  { value: 1, label: '是' },
  { value: 0, label: '否' },
]

/** What is typed into the card: the results by their items. */
export const testFields = (items: readonly TestItem[], test: FabricTest | null) => ({
  results: Object.fromEntries(
    items.map(({ id }) => {
      const { resultStatus = '', memo = '' } = test?.itemList?.find(({ itemId }) => itemId === id) ?? {}
      return [id, { resultStatus: resultStatus, memo }]
    }),
  ),
  pictures: test?.testImg ?? [],
  memo: test?.memo ?? '',
})

type TestFields = ReturnType<typeof testFields>

export function faultInTest(items: readonly TestItem[], { results }: TestFields) {
  const missing = items.filter(({ id }) => results[id].resultStatus === '').map(({ itemName }) => itemName)
  return missing.length ? `测试项【${missing.join(' | ')}】未选择测试结果，请选择！` : undefined
}

/** The card as it is sent; what is there already keeps its ids, and stays where the company tests that no more. */
export function sentTest(
  templateId: number,
  items: readonly TestItem[],
  test: FabricTest | null,
  { results, pictures, memo }: TestFields,
): SentFabricTest {
  const stored = test?.itemList ?? []
  const former = stored.filter(({ itemId }) => !items.some(({ id }) => id === itemId))
  const own = items.map(({ id: itemId }) => ({
    itemId,
    id: stored.find((each) => each.itemId === itemId)?.id ?? ('' as const),
    resultStatus: results[itemId].resultStatus as TestResult['resultStatus'],
    memo: results[itemId].memo,
  }))
  const itemList = [...former.map(({ itemId, id, resultStatus, memo }) => ({ itemId, id, resultStatus, memo })), ...own]
  const testImg = pictures.map(({ id, path, name = '' }) => ({ id, path, name }))
  return {
    id: test?.id ?? '',
    templateId,
    itemType: 1,
    itemList: itemList.length ? itemList : '',
    testImg: testImg.length ? testImg : '',
    memo,
  }
}
