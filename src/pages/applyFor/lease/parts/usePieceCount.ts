// The warehouse counts in what comes back: piece by piece, by a tap or by scanning the tags of the garments.
import { reactive, ref } from 'vue'
import {
  checkedList,
  reimbursementSampleClothesCancel,
  reimbursementSampleClothesCheck,
  uncheckList,
} from '@/api/approvals/applicationApi'
import { usePagedList } from '@/components/lists/usePagedList'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'

export type PieceCount = ReturnType<typeof usePieceCount>

/** `renew` reads the return itself again. */
export function usePieceCount(applyId: number, renew: () => Promise<boolean>) {
  /** 0: still to be counted in; 1: those that are. */
  const tab = ref(0)
  /** A scan counts. */
  const scans = ref(false)

  /** Pieces of one line share its id: each is known by its own. */
  async function pieces({ categoryNum }: { categoryNum: string }) {
    const found = await (tab.value ? checkedList : uncheckList)({ applyId, categoryNum })
    return found.map((piece) => ({ ...piece, id: piece.sampleClothesId, lineId: piece.id }))
  }
  type Piece = Awaited<ReturnType<typeof pieces>>[number]
  const list = usePagedList(pieces, { filter: { categoryNum: '' }, starts: 'onDemand', whole: true })

  function show(place: number, categoryNum = list.filter.categoryNum) {
    tab.value = place
    list.filter.categoryNum = categoryNum
    return list.search()
  }

  const renewAll = async () => (await Promise.all([renew(), list.renew()])).every(Boolean)

  const turn = posting({ renew: renewAll }, async (piece: Piece, isIn: boolean) => {
    const { lineId, sampleClothesId, categoryNum } = piece
    await (isIn ? reimbursementSampleClothesCancel : reimbursementSampleClothesCheck)({ id: lineId, sampleClothesId })
    toastSuccess(`【${categoryNum}】已${isIn ? '取消' : '确认'}一件`)
  })
  /** Until all that were tapped are through. */
  let last: Promise<unknown> = Promise.resolve()

  /** Counts a piece in, or takes that back. */
  function change(piece: Piece) {
    const turned = turn(piece, !!tab.value)
    last = Promise.allSettled([last, turned])
    return turned
  }

  /** Each scan of a tag is one more piece of its SKU. */
  async function take({ skuCode }: ScannedCode) {
    if (!scans.value) return toast('请先开启点数确认')
    await last
    const piece = list.rows.find((each) => each.skuCode === skuCode?.trim())
    if (piece) await change(piece)
    else toast('未找到当前样衣，请确认后再操作!')
  }

  return reactive({ tab, scans, list, show, change, take, renewAll })
}
