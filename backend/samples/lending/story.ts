// Samples that were lent for a live show yesterday, and where the four of them are now.
import { applicationType } from '@/domain/approvals/application'
import { applications } from '../../approvals/applications'
import { agree, applyWith } from '../../approvals/story'
import { story } from '../../records'
import { day, daysAgo, now } from '../../time'
import '../story'
import { makeMissing } from './borrowings'
import { garmentsOf, lentLinesOf, returningPieces } from './pieces'
import './returns'

const [boss, keeper, merchandiser] = [1, 9, 11]
const shirt = 'JY2044-Q卡其S'

story([returningPieces], () => {
  const asReturn = (applyReason: string) => {
    const { id, brandId } = applications.find(({ type }) => type === applicationType.borrowing)!
    const sent = { refId: `${id}`, brandId: `${brandId}`, applyReason }
    return applyWith(applicationType.returning, merchandiser, sent, [{ applySkuCode: shirt, applyNumber: 1 }])
  }
  daysAgo(1, () => {
    const show = applyWith(
      applicationType.borrowing,
      merchandiser,
      { applyReason: '直播试穿', returnDate: day(-1), brandId: '1' },
      [
        { applySkuCode: shirt, applyNumber: 4 },
        { extSkuCode: shirt, extNumber: 4 },
      ],
    )
    makeMissing(show)
    agree(show, boss)
    agree(show, keeper)
    const [first] = lentLinesOf(show).flatMap(garmentsOf)
    first.notBack = { reason: '客户看中，留样确认颜色', img: [] }

    const back = asReturn('直播结束，先还一件')
    returningPieces
      .all(({ applicationId }) => applicationId === back.id)
      .forEach((piece) => (piece.confirmTime = now()))
    agree(back, keeper)
    agree(back, boss)
    agree(back, merchandiser)
    asReturn('试穿完成')
  })
})
