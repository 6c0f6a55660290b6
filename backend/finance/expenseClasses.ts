// What money is spent on, and what each class of it wants to know and to see.
import { commonList } from '@/api/finance/reimbursementApi'
import { assistItemCommon, getnecessaryProof } from '@/api/styles/styleMaterialApi'
import { applicationType } from '@/domain/approvals/application'
import type { MoneyType } from '@/domain/approvals/kinds/moneyRequest'
import { inputWay, type AssistItem } from '@/domain/assistItem'
import type { ExpenseClass, ProofItem } from '@/domain/finance/bookkeeping'
import { itemsOfAssetClass } from '../office/assets/classes'
import { Records } from '../records'
import { answer } from '../server'

interface StoredClass {
  id: number
  /** Whether people claim it back, or ask the company to pay it. */
  type: MoneyType
  /**
   * 0 for a class at the top, otherwise the id of the class above. That one must have the same
   * type, because below looks for children of one type only.
   */
  parentId: number
  name: string
  proofs: Omit<ProofItem, 'img'>[]
  items: Omit<AssistItem, 'content'>[]
}

const invoice = { name: '发票', must: true }

/**
 * chooseItem holds the options of a choice as one text with commas between them, as in '单人间,双人间'.
 */
function item(id: number, name: string, way: keyof typeof inputWay, must: 0 | 1, chooseItem = '') {
  return { id, name, inputWay: inputWay[way], must, chooseItem }
}

export const expenseClasses = new Records<StoredClass>(() => {
  const kind = (name: string, parentId = 0, more: Partial<StoredClass> = {}) => ({
    type: applicationType.reimbursement,
    parentId,
    name,
    proofs: [],
    items: [],
    ...more,
  })
  // A parentId counts the places in this list from 1: the 1 of 出租车 is 差旅费, and the 10 of 面料款 is
  // 物料款, the tenth row. A row put in above a parent shifts these numbers, so new classes belong at
  // the end.
  return [
    kind('差旅费'),
    kind('办公费'),
    kind('出租车', 1, { proofs: [invoice, { name: '行程单', must: false }] }),
    kind('火车机票', 1, { proofs: [{ name: '车票', must: true }] }),
    kind('住宿费', 1, {
      proofs: [invoice, { name: '水单', must: false }],
      items: [
        item(1, '同住人', 'text', 0),
        item(2, '房型', 'choice', 1, '单人间,双人间'),
        item(3, '订单截图', 'files', 0),
      ],
    }),
    kind('办公用品', 2, { proofs: [invoice] }),
    kind('快递费', 2),
    kind('样衣采购', 0, { proofs: [invoice] }),
    kind('其他'),
    kind('物料款', 0, { type: applicationType.payment }),
    kind('面料款', 10, { type: applicationType.payment }),
    kind('辅料款', 10, { type: applicationType.payment }),
    kind('加工费', 0, { type: applicationType.payment }),
    kind('房租水电', 0, { type: applicationType.payment }),
  ]
})

/** It is this class, or lies below it. */
export function isIn(id: number | string, classId: number | string): boolean {
  // For 0, an empty text or no number nothing is looked up, and the comparison alone decides.
  // Class 5 is in class 1: 5 isn't 1, but its parentId is.
  const parentId = Number(id) && expenseClasses.get(id).parentId
  return Number(id) === Number(classId) || (!!parentId && isIn(parentId, classId))
}

export const asNode = ({ id, name }: StoredClass): ExpenseClass => ({ id, name, icon: '' })

/**
 * Each class looks for its own children in turn; one that has none gets an empty child list, which
 * ends the recursion.
 */
function below(parentId: number, type: number): ExpenseClass[] {
  const own = expenseClasses.all((each) => each.type === type && each.parentId === parentId).reverse()
  return own.map((each) => ({ ...asNode(each), child: below(each.id, type) }))
}

answer(commonList, ({ type }) => below(0, Number(type)), [
  'reimbursementApply',
  'paymentApply',
  'markAccountBook',
  'markAccountBookList',
])

// Copies with an img of their own, so that no pictures end up in the class, which all entries
// share.
answer(getnecessaryProof, ({ id }) => expenseClasses.get(id).proofs.map((proof) => ({ ...proof, img: [] })), [
  'markAccountBook',
  'markAccountBookList',
])

// The type is compared as text: '1' asks for an expense class, and whatever else is sent is taken
// for an asset class.
answer(
  assistItemCommon,
  ({ type, refId }) =>
    type === '1' ? expenseClasses.get(refId).items.map((each) => ({ ...each, content: '' })) : itemsOfAssetClass(refId),
  ['markAccountBook', 'markAccountBookList', 'assetList', 'userBatchDelete'],
)
