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
import type { ReturnedPiece } from '@/domain/samples/lending/sampleReturn'
import { toast, toastSuccess } from '@/utils/messages'
import { posting } from '@/utils/sending/posting'

export type PieceCount = ReturnType<typeof usePieceCount>

/** Pieces of one line share its id: each is known by its own. */
interface Piece extends ReturnedPiece {
  lineId: number
  /** It has been counted in. */
  isIn: boolean
}

/** `renew` reads the return itself again. */
export function usePieceCount(applyId: number, renew: () => Promise<boolean>) {
  /** 0: still to be counted in; 1: those that are. */
  const tab = ref(0)
  /** A scan counts. */
  const scans = ref(false)

  /** Until the next search, those that were turned keep their places: none moves up under the thumb. */
  async function pieces({ categoryNum }: { categoryNum: string }): Promise<Piece[]> {
    const [shown, isIn] = [list.rows, !!tab.value]
    const answer = await (isIn ? checkedList : uncheckList)({ applyId, categoryNum })
    const found = answer.map((piece) => ({ ...piece, id: piece.sampleClothesId, lineId: piece.id, isIn }))
    const kept = shown.map((piece) => found.find(({ id }) => id === piece.id) ?? { ...piece, isIn: !isIn })
    return [...kept, ...found.filter(({ id }) => !shown.some((piece) => piece.id === id))]
  }
  const list = usePagedList(pieces, { filter: { categoryNum: '' }, starts: 'onDemand', whole: true })

  function show(place: number, categoryNum = list.filter.categoryNum) {
    tab.value = place
    list.filter.categoryNum = categoryNum
    return list.search()
  }

  const renewAll = async () => (await Promise.all([renew(), list.renew()])).every(Boolean)

  const turn = posting({ renew: renewAll }, async ({ lineId, sampleClothesId, categoryNum, isIn }: Piece) => {
    await (isIn ? reimbursementSampleClothesCancel : reimbursementSampleClothesCheck)({ id: lineId, sampleClothesId })
    toastSuccess(`【${categoryNum}】已${isIn ? '取消' : '确认'}一件`)
  })
  /** Until all that were tapped are through. */
  let last: Promise<unknown> = Promise.resolve()

  /** Counts a piece in, or takes that back. */
  function change(piece: Piece) {
    const turned = turn(piece)
    last = Promise.allSettled([last, turned])
    return turned
  }

  /** Each scan of a tag is one more piece of its SKU. */
  async function take({ skuCode }: ScannedCode) {
    if (!scans.value) return toast('请先开启点数确认')
    await last
    const piece = list.rows.find((each) => each.isIn === !!tab.value && each.skuCode === skuCode?.trim())
    if (piece) await change(piece)
    else toast('未找到当前样衣，请确认后再操作!')
  }

  return reactive({ tab, scans, list, show, change, take, renewAll })
}
