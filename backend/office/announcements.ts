// What the company tells all its people, and who has read it.
import { announcementList, announcementView } from '@/api/office/announcementApi'
import type { Announcement } from '@/domain/office/announcement'
import { memberIds, nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { Records } from '../records'
import { answer } from '../server'
import { day } from '../time'

const { administrator, cutter } = memberIds

interface StoredAnnouncement {
  id: number
  tenantId: number
  title: string
  content: string
  userId: number
  time: string
  /**
   * Ids of the members who have opened it; the read mark is worked out from this list for whoever
   * asks.
   */
  readers: number[]
}

export const announcements = new Records<StoredAnnouncement>(() => [
  {
    tenantId: 1,
    title: '月底盘点安排',
    content: '<p>本月最后两天盘点，仓库<b>停止收发货</b>。</p><p>急用的物料请提前一天领取。</p>',
    userId: administrator,
    time: `${day(-6)} 09:30:00`,
    readers: [administrator],
  },
  {
    tenantId: 1,
    title: '裁床车间周六检修电路',
    content: '周六上午停电检修，下午一点恢复。\n请提前排好当天的裁剪计划。',
    userId: cutter,
    time: `${day(-1)} 16:05:00`,
    readers: [],
  },
])

/**
 * Takes the caller first, so that the result can be handed to map. The assertion on member holds
 * because isFor lets nothing through for a caller without one. The division by 1000 turns
 * milliseconds into seconds.
 */
const shownTo =
  ({ member }: Caller) =>
  ({ id, title, content, userId, time, readers }: StoredAnnouncement): Announcement => ({
    id,
    title,
    content,
    username: nameOf(userId),
    created_at: new Date(time).getTime() / 1000,
    is_read: readers.includes(member!.id) ? 1 : 0,
  })

/**
 * For a caller without a member the comparison is with undefined, which no tenantId equals, so he
 * gets an empty list.
 */
const isFor =
  ({ member }: Caller) =>
  ({ tenantId }: StoredAnnouncement) =>
    tenantId === member?.tenantId

answer(
  announcementList,
  (paging, caller) => announcements.page(paging, isFor(caller)).map(shownTo(caller)),
  'noticeList',
)

answer(
  announcementView,
  ({ id }, caller) => {
    // Searches only the caller's own company, so an id of another company is answered with null,
    // just like an unknown one.
    const announcement = announcements.all(isFor(caller)).find((each) => each.id === Number(id))
    if (!announcement) return null
    // Marks it before the answer is built, so the first view already says is_read 1; the check
    // keeps a member from being entered twice.
    if (!announcement.readers.includes(caller.member!.id)) announcement.readers.push(caller.member!.id)
    return shownTo(caller)(announcement)
  },
  'noticeList',
)
