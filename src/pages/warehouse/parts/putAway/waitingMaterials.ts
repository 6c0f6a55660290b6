// Fabrics and trims that wait in incoming stock, by the labels that name them.
import {
  addTypeQuantity,
  depotDetailMajorList,
  depotMajorInfo,
  getShelvingMajorsInfo,
  getShelvingMajorsInfoForMajor,
  getShelvingMajorsInfoQuantity,
  goodsStockDetailAdd,
  goodsStockMajorsList,
  majorAddToShelf,
} from '@/api/warehouse/depotApi'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { isSameCode } from '@/domain/options'
import { receiveWays } from '@/domain/styles/materials/material'
import type { StoredAt } from '@/domain/warehouse/positions'
import { putAwayLines } from '@/domain/warehouse/putAway'
import { anyMaterialStock } from '@/domain/warehouse/stock'
import { toast } from '@/utils/messages'
import type { WaitingGoods } from './usePutAway'

/**
 * What `placesFor` needs of a material; the purchase's and the stock's details both go through it.
 */
interface Kept {
  templateId: Id
  part: string
  depotDetailList?: StoredAt[]
}

/** Where it lies already, or else where such materials are kept. */
async function placesFor({ templateId, part, depotDetailList: stored }: Kept) {
  // An empty list counts like a missing one: then the positions are looked up by template and
  // part, and they are only proposed. When something is stored, its positions serve both as
  // `stored` and as the choice.
  const positions = stored?.length ? stored : await depotDetailMajorList({ templateId, part })
  // The key `position` is there even when its value is undefined. `show` in `usePutAway` tests for
  // the key, so a position proposed for earlier goods is dropped, while one that the user scanned
  // stays.
  return { stored, positions, position: stored?.[0] }
}

/** What has come in on a purchase. */
export async function purchasedMaterial(label: ScannedCode): Promise<WaitingGoods | undefined> {
  const { purchaseOrderId, detailId, recordId, goodsType } = label
  // No message here: undefined leaves what is on the screen as it was.
  if (!purchaseOrderId || !detailId) return
  const line = { purchaseOrderId, detailId }
  const find = isSameCode(goodsType, 1) ? getShelvingMajorsInfo : getShelvingMajorsInfoForMajor
  const received = await find({ ...line, recordId })
  if (!received) return void toast('请扫描已入库的物料')
  // The second query runs only with a receive way and a number other than zero. Only its answer
  // fills `quantity`; without it the field starts empty.
  const counted = received.receiveWay && received.number ? await getShelvingMajorsInfoQuantity(line) : undefined
  // All but the name is taken from the second answer when there is one, so `number`, strips and
  // places belong to the same reading.
  const detail = counted ?? received
  const { goodsStockId, templateId, unit, receiveWay, number, img } = detail
  const named = { goodsStockId, purchaseOrderId: detail.purchaseOrderId, templateId, refId: detailId }
  return {
    name: received.templateName,
    img,
    unit,
    receiveWay,
    number,
    strips: detail.majorsStripVoList,
    quantity: counted?.number,
    ...(await placesFor(detail)),
    figures: [
      ['暂存位库存', number],
      ['已上架数', detail.shelvedNumber],
    ],
    facts: [
      ['采购单号', detail.orderId],
      ['所在仓位', detail.depotDetailList?.[0]?.position],
      ['部位', detail.part],
      ['颜色', detail.supplierColor],
      ['应入仓位', detail.depotDetailNum || 0],
    ],
    send(putAway) {
      // Only lines of strips carry the label's `recordId`. The same test on `receiveWay` chooses
      // the action below, so the two conditions have to change together.
      const lines = putAwayLines(
        putAway,
        receiveWay === receiveWays.strips ? { ...named, purchaseRecordId: recordId } : named,
      )
      return (receiveWay === receiveWays.strips ? goodsStockDetailAdd : addTypeQuantity)({
        goodsDepotPositions: JSON.stringify(lines),
      })
    },
  }
}

const firstPage = { ...anyMaterialStock, notIncludeZero: 0, currentPage: 1, pageSize: 10 } as const

/** All that has come in of a material, whatever it was bought for. */
export async function stockedMaterial(refId: Id): Promise<WaitingGoods | undefined> {
  // Only the first row counts. Its id leads to the detail and is also the `goodsStockId` that
  // `send` books on.
  const [stock] = await goodsStockMajorsList({ ...firstPage, refId })
  if (!stock) return void toast('请扫描已入库的物料')
  const detail = await depotMajorInfo({ id: stock.id })
  if (!detail) return void toast('未查询到当前商品信息')
  const { templateName: name, img, unit, receiveWay, number, stripList: strips } = detail
  return {
    name,
    img,
    unit,
    receiveWay,
    number,
    strips,
    ...(await placesFor(detail)),
    figures: [['暂存位库存', number]],
    facts: [
      ['所在仓位', detail.depotDetailList?.[0]?.position],
      ['部位', detail.part],
      ['颜色', detail.color],
      ['应入仓位', detail.depotDetailNum || 0],
    ],
    // These lines name the stock alone, without purchase or `refId`, as the goods were found
    // whatever they were bought for.
    send: (putAway) =>
      majorAddToShelf({ goodsDepotPositions: JSON.stringify(putAwayLines(putAway, { goodsStockId: stock.id })) }),
  }
}
