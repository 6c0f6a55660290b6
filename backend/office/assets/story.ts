// What the company owns when the demonstration starts, and who has it.
import { assetKind } from '@/domain/approvals/kinds/assetPurchase'
import { blankDisposal, blankTransfer } from '@/domain/office/assetMoves'
import { requestKind, type RequestKind } from '@/domain/office/assetRequest'
import { picturesIn } from '../../formFields'
import { memberIds, members } from '../../people/accounts'
import { acting } from '../../people/acting'
import { story } from '../../records'
import { day, daysAgo, now } from '../../time'
import { addAsset, assets, type StoredAsset } from './assets'
import { itemsOfAssetClass } from './classes'
import { disposals, dispose, transfer, transfers } from './moves'
import { approve, assetRequests, request } from './requests'

/**
 * Fills the asset, request, transfer and disposal records by calling the same functions that
 * change them elsewhere, under the name of a colleague each time. Assets are registered first,
 * because the later requests and moves point at them. Blocks run from the oldest to the newest,
 * and some refer to an asset by a bare id that follows from the order of the add calls.
 */
const { worker, cutter, accountant, foreman, office } = memberIds
const [printers, laptops, sewingMachines, scissors, terminals] = [4, 5, 6, 7, 8]
const [officeRoom, workshop, warehouse] = [1, 2, 3]
const [administration, production, finance] = [2, 4, 14]

/**
 * Spread first in an add call, so fields written after it win: the scissors start from inWorkshop
 * and then replace storeArea 2 with 3.
 */
const inOffice = { companyId: administration, companyUserId: office, storeArea: officeRoom, assetSource: 0 }
const inWorkshop = { companyId: production, companyUserId: foreman, storeArea: workshop, assetSource: 0 }

const add = (name: string, classId: number, more: Partial<StoredAsset>) => addAsset({ name, classId, ...more }, office)

/**
 * Asks in the name of the user himself, with his own department taken from his account. The
 * request is returned, so that approve can wrap the call; without approve it stays open.
 */
const ask = (type: RequestKind, { id }: StoredAsset, userId: number, quantity = '') =>
  request(
    {
      type,
      assertId: id,
      quantity,
      applyUserId: userId,
      applyCompanyId: members.get(userId).orgaId,
      applyDate: now().slice(0, 10),
    },
    acting(userId),
  )

story([assets, assetRequests, transfers, disposals], () => {
  daysAgo(90, () => {
    // The first item defined for laptops; the laptop below copies it and adds only its content.
    const [serial] = itemsOfAssetClass(laptops)
    const terminal = add('手持扫描终端', terminals, {
      ...inOffice,
      model: 'PDA-50',
      unit: '台',
      price: 1850,
      img: picturesIn('[{"id":1,"path":"majors/9aa0a6","name":"铭牌"}]'),
    })
    const machine = add('平缝机', sewingMachines, {
      ...inWorkshop,
      model: 'DDL-8700',
      brandName: '重机',
      unit: '台',
      price: 2600,
    })
    add('标签打印机', printers, { ...inOffice, model: 'B50', unit: '台', price: 980, storeLocation: '前台' })
    add('笔记本电脑', laptops, {
      ...inOffice,
      model: 'T14',
      brandName: '联想',
      unit: '台',
      price: 6800,
      items: [{ ...serial, content: 'PF-2K81' }],
    })
    add('纱剪', scissors, {
      ...inWorkshop,
      storeArea: warehouse,
      type: Number(assetKind.usedUp) as 1,
      quantity: 20,
      unit: '把',
      price: 6.5,
    })
    add('老式锁边机', sewingMachines, { ...inWorkshop, unit: '台', purchaseTime: day(-3000) })
    approve(ask(requestKind.borrow, terminal, cutter))
    approve(ask(requestKind.receive, machine, worker))
  })
  daysAgo(30, () => {
    const date = now().slice(0, 10)
    const files = { imgs: '', attachments: '' } as const
    // Id 3 is the label printer, third to be added. A new add above it would shift this id and the
    // 4, 5 and 6 used below.
    const printer = { assertId: 3, outCompanyId: administration, inCompanyId: finance, inUserId: accountant }
    transfer({ ...blankTransfer, ...files, ...printer, allotDate: date }, acting(office))
    const disposal = { assertId: 6, settleDate: date, settleType: 0, settleUserId: office }
    dispose({ ...blankDisposal, ...files, ...disposal }, acting(office))
  })
  // Asset 5 is the scissors, of which 5 out of 20 are asked for; quantity travels as text.
  daysAgo(12, () => approve(ask(requestKind.receive, assets.get(5), foreman, '5')))
  // Not approved, so one request for the laptop is still waiting.
  daysAgo(1, () => ask(requestKind.receive, assets.get(4), accountant))
})
