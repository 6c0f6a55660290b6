// Samples that were lent for a live show yesterday, and where the four of them are now.
import { applicationType } from '@/domain/approvals/application'
import { applications } from '../../approvals/applications'
import { agree, applyWith } from '../../approvals/story'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { story } from '../../records'
import { day, daysAgo, now } from '../../time'
import { issueAll } from '../../warehouse/outOrders/issuing'
import { linesOf, lotsFor } from '../../warehouse/outOrders/outOrders'
import { portion } from '../../warehouse/stock/stock'
import '../story'
import './borrowings'
import { followApproved } from './issuing'
import { makeMissing } from './lendable'
import { garmentsOf, issues, lentLinesOf, returningPieces } from './pieces'
import './returns'

const { administrator, keeper, merchandiser } = memberIds
const shirt = 'JY2044-Q卡其S'

story([issues, returningPieces], () => {
  // Always returns one piece of the borrowing, which therefore has to be filed first.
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
    agree(show, administrator)
    agree(show, keeper)
    // The issue record is read only after both approvals, and the out order it names leads to the
    // line to be issued.
    const [line] = linesOf(issues.all()[0].outOrderId)
    // The stock has to be issued before a return is filed: borrowingFor refuses a loan that has
    // not left the warehouse.
    issueAll([[line, { picks: portion(lotsFor(line), line.quantity), stripIds: [] }]], acting(keeper))
    followApproved([line], acting(keeper))
    const [first] = lentLinesOf(show).flatMap(garmentsOf)
    // Set before the returns are filed, so that bind passes this garment over and picks among the
    // other three.
    first.notBack = { reason: '客户看中，留样确认颜色', img: [] }

    const back = asReturn('直播结束，先还一件')
    // Confirmed before anybody agrees, because the approval makes only confirmed garments into
    // goods.
    returningPieces
      .all(({ applicationId }) => applicationId === back.id)
      .forEach((piece) => (piece.confirmTime = now()))
    agree(back, keeper)
    agree(back, administrator)
    // Stays under review. Of the 4 pieces, 1 is then kept, 1 is back, 1 is on its way and 1 is
    // simply out, so stillOut gives 4 - 1 - 1 = 2.
    asReturn('试穿完成')
  })
})
