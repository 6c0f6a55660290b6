// Packaging that waits in incoming stock, by the labels that name it.
import {
  addMaterialNew,
  depotMaterialInfo,
  listDepotDetailForMaterial,
  materialAddToShelf,
  materialOnShelfDetailNew,
  stockMaterialList,
} from '@/api/warehouse/depotApi'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { asId } from '@/domain/id'
import { materialTypeFun } from '@/domain/styles/options'
import { faultInPieces, putAwayLines, type PutAway } from '@/domain/warehouse/putAway'
import { stockUnit } from '@/domain/warehouse/units'
import { idChangeStr } from '@/utils/lists'
import { toast } from '@/utils/messages'
import type { WaitingGoods } from './usePutAway'

const noPositions = '请先设置包材仓位'

/**
 * An empty list is told but still returned: the goods are shown, and `faultInPackaging` refuses
 * with the same words when the user sends.
 */
async function packagingPositions() {
  const positions = await listDepotDetailForMaterial()
  if (!positions.length) toast(noPositions)
  return positions
}

/**
 * Null, unlike undefined, makes `show` in `usePutAway` empty the goods and the typed quantity, so
 * nothing of an earlier scan can be sent after this message.
 */
function notReceived() {
  toast('请扫描已入库的包材')
  return null
}

type Found = Promise<WaitingGoods | null | undefined>

/** What has come in on a purchase. Only the long labels name it in full. */
export async function purchasedPackaging({ purchaseOrderId, detailId }: ScannedCode): Found {
  if (!purchaseOrderId || !detailId) return
  // Neither query needs the other, so they run together. The message about missing positions can
  // therefore come even when the goods turn out not to be received.
  const [detail, positions] = await Promise.all([
    materialOnShelfDetailNew({ purchaseOrderId, detailId }),
    packagingPositions(),
  ])
  if (!detail) return notReceived()
  const { goodsStockId, materialName: name, number, depotDetailList: stored } = detail
  // The order and line ids come from the label, the stock id from the answer; `send` puts all
  // three on its lines.
  const named = { goodsStockId, purchaseOrderId: asId(purchaseOrderId), refId: detailId }
  // There is no `position` key and no `quantity`: the position chosen before stays as it is, and
  // the quantity starts empty.
  return {
    name,
    unit: detail.unit,
    number,
    stored,
    positions,
    figures: [
      ['暂存位库存', number],
      ['已上架数', detail.shelvedNumber],
    ],
    facts: [
      ['所在仓位', stored?.[0]?.position],
      ['包材类别', idChangeStr(materialTypeFun(), detail.type, 'value', 'name')],
      ['单位', stockUnit(detail.unit)],
      ['应入仓位', detail.depotDetailNum || 0],
    ],
    send: (putAway) => addMaterialNew({ goodsDepotPositions: JSON.stringify(putAwayLines(putAway, named)) }),
  }
}

/** All that has come in of it, whatever it was bought for. */
export async function stockedPackaging({ goodsId: refId }: ScannedCode): Found {
  if (!refId) return
  // Of up to 1000 rows only the first is used.
  const [stock] = await stockMaterialList({ refId, currentPage: 1, pageSize: 1000 })
  if (!stock) return notReceived()
  // The detail is asked by the stock's id, so the list has to be read first; only then can the
  // positions be read alongside. The unit is taken from the list's row, not from the detail.
  const [detail, positions] = await Promise.all([depotMaterialInfo({ id: stock.id }), packagingPositions()])
  const { templateName: name, img, number, depotDetailList: stored } = detail
  const named = { goodsStockId: stock.id }
  return {
    name,
    img,
    unit: stock.unit,
    number,
    stored,
    positions,
    figures: [['暂存位库存', number]],
    facts: [
      ['所在仓位', stored?.[0]?.position],
      ['包材分类', detail.className],
      ['包材用途', detail.typeName],
      ['应入仓位', detail.depotDetailNum || 0],
    ],
    send: (putAway) => materialAddToShelf({ goodsDepotPositions: JSON.stringify(putAwayLines(putAway, named)) }),
  }
}

/**
 * Only a list that is known to be empty refuses here. Without goods the length is undefined, not
 * 0, and `faultInPieces` decides.
 */
export const faultInPackaging = (putAway: PutAway, goods?: WaitingGoods) =>
  goods?.positions?.length === 0 ? noPositions : faultInPieces(putAway, goods)
