// What the company's people have applied for before the demonstration starts, and what has become of it.
import { applicationType, type ApplicationType } from '@/domain/approvals/application'
import { assetKind, blankAssetLine, type AssetLine } from '@/domain/approvals/kinds/assetPurchase'
import { copyNode, verdict } from '@/domain/approvals/process'
import { expenseClasses } from '../finance/expenseClasses'
import { readSettlement } from '../finance/wages'
import { assetClasses } from '../office/assets/classes'
import '../deliveries/story' // what is lent out has come into stock there
import { factoryNamed } from '../partners/factories'
import { accounts, memberIds, members } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { story } from '../records'
import { skus } from '../styles/styles'
import { day, daysAgo } from '../time'
import { purchaseLines, purchaseSkus } from '../warehouse/purchases/purchases'
import { applications, kinds, type StoredApplication } from './applications'
import { file, revoke } from './applying'
import './kinds/assetPurchases'
import { comments, say } from './comments'
import './kinds/moneyRequests'
import { handOn, sendBack } from './detours'
import { appliedLine } from './kinds/offShelf'
import { decide } from './process'
import './kinds/replenishments'
import './kinds/styleProcesses'
import '../samples/lending/borrowings'
import { templates } from './templates'

/**
 * Fills the records with applications by running them through the same functions that real
 * requests use, so that nodes, to-dos and comments come about in the usual way. The small helpers
 * file, agree and refuse; the story at the end calls them inside daysAgo, from nine days back to
 * yesterday. The order within a day matters, because each decision is made at the node where the
 * one before has left the application. The imports without names have to stay, since the kinds and
 * the stock must be there before anything is applied for.
 */
const { administrator, worker, office, merchandiser, patternMaker, accountant } = memberIds

/**
 * Has only the three properties set here, hence the cast; code that reads anything else of a
 * Caller finds undefined. Since may agrees to everything, the story isn't held up by rights.
 */
function caller(memberId: number) {
  const member = members.get(memberId)
  return { member, account: accounts.get(member.accountId), may: () => true } as unknown as Caller
}

/**
 * Takes the first template of the type that isn't kept for one business, so the style template
 * with business 1 is passed over. The people who get a copy are sent as JSON, as file expects
 * them: copied [6] becomes one entry with copyNode and examineUserId 6. A type without such a
 * template would fail right here.
 */
function apply(type: ApplicationType, userId: number, fields: object, brandId = '') {
  const { id, copied } = templates.find((each) => each.type === type && !each.business)!
  const wfExamineVos = JSON.stringify(copied.map((examineUserId) => ({ nodeId: copyNode, examineUserId })))
  return file(type, fields, { templateId: String(id), wfExamineVos, brandId }, caller(userId))
}

/** With what a phone would send of its lines. */
export const applyWith = (type: ApplicationType, userId: number, sent: Record<string, string>, lines: object[]) =>
  apply(type, userId, kinds[type]!.read!({ ...sent, details: JSON.stringify(lines) }, caller(userId)), sent.brandId)

const skuNamed = (skuCode: string) => skus.find(({ code }) => code === skuCode)!.id

/**
 * Reads the current node at the moment of the call, so two calls in a row decide two successive
 * nodes. It goes straight to decide, past the checks in review, and needs an application that
 * still has a current node.
 */
export const agree = (application: StoredApplication, by: number, opinion = '') =>
  decide(application, application.at!, by, verdict.agreed, { opinion })

const refuse = (application: StoredApplication, by: number, opinion: string) =>
  decide(application, application.at!, by, verdict.refused, { opinion })

/**
 * Class 3 and the classes directly below it are goods that get used up, and all others are fixed
 * assets: asset(3, …) is used up by its own id, another class by its parentId. What is given in
 * more replaces the blank values and the derived ones.
 */
function asset(classId: number, assetName: string, quantity: string, more: Partial<AssetLine> = {}) {
  const { name: className, parentId } = assetClasses.get(classId)
  const assetType = [classId, parentId].includes(3) ? assetKind.usedUp : assetKind.fixed
  return { ...blankAssetLine, assetType, assetClassId: classId, className, assetName, quantity, ...more }
}

const purchase = (userId: number, applyReason: string, ...assetBuyList: AssetLine[]) =>
  apply(applicationType.assets, userId, { applyReason, assetBuyList })

/**
 * The typeName has to be one of the names in expenseClasses; with any other, the lookup fails when
 * the story runs.
 */
const expense = (id: number, typeName: string, amount: number, detail: string) => ({
  id,
  commonCodeId: expenseClasses.find(({ name }) => name === typeName)!.id,
  typeName,
  amount,
  detail,
  consumeTime: day(-10),
  checkStatus: '',
  checkOpinion: '',
  img: [],
})

const payee = { payee: '林晓梅', bank: '工商银行广州海珠支行', account: '6222023602001002003', payAccountName: '' }

/**
 * These nine stay undecided, which gives the lists of applicant and approver enough rows to look
 * through.
 */
function smallOrders() {
  for (const name of ['划粉', '拆线刀', '软尺', '顶针', '镊子', '线剪', '机针', '梭芯', '润滑油'])
    purchase(merchandiser, `${name}用完`, asset(3, name, '20', { assetUnit: '个' }))
}

story([applications, comments], () => {
  // Shared by two payments. Both spread it first, so that their own title, and in the second case
  // their own detail, take its place.
  const zips = { totalAmount: 5000, detail: [expense(4, '辅料款', 5000, '金属拉链 30%定金')], ...payee }
  // Three purchases with three outcomes: one agreed to at its first node, one refused, one taken
  // back by its applicant.
  daysAgo(9, () => {
    const printer = purchase(administrator, '仓库标签打印机更换', asset(4, '标签打印机', '2', { amount: '1280' }))
    agree(printer, office, '旧机已报废，同意更换')
    refuse(purchase(administrator, '会议室投影', asset(1, '投影仪', '1')), office, '请先比较三家报价')
    revoke(purchase(administrator, '车间风扇', asset(2, '工业风扇', '6')), caller(administrator))
  })
  daysAgo(6, () => {
    // The total is written separately and has to match these lines: 368.5 + 45 = 413.5.
    const lines = [expense(1, '差旅费', 368.5, '去面料市场'), expense(2, '快递费', 45, '寄样衣')]
    const trip = apply(
      applicationType.reimbursement,
      merchandiser,
      { belongTitle: '五月看布', totalAmount: 413.5, detail: lines, ...payee },
      '1',
    )
    // The template for reimbursements has two nodes, 行政审核 and then 总经理审批, so these two agreements
    // in this order take it to the end.
    agree(trip, office)
    agree(trip, administrator)
    const deposit = apply(applicationType.payment, merchandiser, { ...zips, belongTitle: '拉链定金' })
    // Payments start with 总经理审批 and go on to 财务复核, so the administrator has to come before the
    // accountant.
    agree(deposit, administrator)
    agree(deposit, accountant)
  })
  daysAgo(4, smallOrders)
  daysAgo(3, () => {
    apply(applicationType.reimbursement, patternMaker, {
      belongTitle: '打版纸',
      totalAmount: 126,
      detail: [expense(3, '办公用品', 126, '牛皮纸两卷')],
      ...payee,
      payee: '梁志强',
      account: '6222023602001007008',
    })
    apply(applicationType.payment, merchandiser, {
      ...zips,
      detail: [expense(5, '辅料款', 5000, '金属拉链定金')],
      belongTitle: '五金拉链付款',
    })
    const clothes = apply(applicationType.offShelf, merchandiser, {
      banType: 3,
      dealType: 1,
      applyReason: '门襟返修',
      reworkFactoryId: 2,
      reworkFactoryName: factoryNamed(2),
      applyDetailList: [appliedLine('CG1002', 'JY2044-Q卡其M', 40)],
      banDetailList: [],
    })
    // A comment belongs to a node of the process, not to the application, so it is attached to the
    // one where this stands now.
    say(clothes.at!.id, merchandiser, '<b>40件</b>都在B区')
    const sewing = purchase(
      merchandiser,
      '新增一条生产线',
      asset(6, '平车', '8', { assetModel: 'DDL-8700', amount: '2600' }),
    )
    agree(sewing, office, '预算内')
    // The node is read again after the agreement, so this comment belongs to the next node and not
    // to the one just decided.
    say(sewing.at!.id, office, '供应商可以周五送到')
  })
  daysAgo(2, () => {
    const album = { applyReason: '拍摄画册', returnDate: day(5), brandId: '1' }
    // Both lines name the same sku, 3 pieces in the apply fields and 2 in the ext fields, so the
    // reader of this kind meets both forms.
    applyWith(applicationType.borrowing, merchandiser, album, [
      { applySkuCode: 'JY2044-Q卡其M', applyNumber: 3 },
      { extSkuCode: 'JY2044-Q卡其M', extNumber: 2 },
    ])
    // Wages are read by readSettlement and not through applyWith, so the details are made into
    // JSON text here and the numbers are sent as text, like those of a form.
    const sewing = {
      employUserId: String(worker),
      idNo: '440106199003070028',
      phone: '13800000002',
      employOrganId: '4',
      salarySettlementType: '1',
      salaryCalculateType: '2',
      salarySettlementRemark: '赶货期间支援尾部',
      payee: '李秀英',
      bank: '建设银行广州番禺支行',
      account: '6217000100020003001',
      details: JSON.stringify([
        { settlementStartTime: day(-9), settlementEndTime: day(-3), settlementNumber: '430', settlementPrice: '2' },
      ]),
    }
    apply(applicationType.wages, office, readSettlement(sewing, caller(office)))
  })
  daysAgo(1, () => {
    // The line must exist in purchase order 3, because its id is what ties the missing material to
    // the order.
    const cloth = purchaseLines.find(({ purchaseOrderId, templateId }) => purchaseOrderId === 3 && templateId === 2)!
    const lack = { id: cloth.id, quantity: '12', reason: '裁片色差重裁', dutyType: 8, access: '' }
    const material = applyWith(applicationType.material, patternMaker, { factoryId: '2', type: '1' }, [
      { purchaseCode: 'CG1003', list: [lack] },
    ])
    agree(material, merchandiser)
    // The merchandiser's agreement has brought it to the second node. From there the administrator
    // sends it back to the first, so it is under review again with a reason attached.
    sendBack(material, material.nodes[0], administrator, '请写明缺料原因')
    const ordered = purchaseSkus.all(({ purchaseOrderId }) => purchaseOrderId === 3).map(({ skuId: id }) => ({ id }))
    const cancelled = { belongTitle: '客户改期，暂停下单', purchaseOrderId: '3' }
    // Only the first two skus of the order are cancelled.
    const style = applyWith(applicationType.style, patternMaker, cancelled, ordered.slice(0, 2))
    // The merchandiser hands it on and the administrator receives it: the giver comes before the
    // taker in the arguments.
    handOn(style, style.at!, merchandiser, administrator)
    const fading = { categoryId: 2, purchaseOrderId: 2, skuId: skuNamed('JY2044-Q卡其M'), quantity: 25 }
    applyWith(applicationType.style, merchandiser, { businessType: '2', belongTitle: '掉色/串色' }, [fading])
  })
})
