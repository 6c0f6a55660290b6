import type { Upload } from '../uploads'

/** What the company tests on every fabric. */
export interface TestItem {
  id: number
  itemName: string
  /** How it is tested. */
  method: string
}

export interface TestResult {
  id: number
  itemId: number
  /** "1" passed, "0" failed. */
  resultStatus: '1' | '0'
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
