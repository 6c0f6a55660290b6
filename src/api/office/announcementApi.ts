/*
 * Lists announcements and opens one, which may be answered with null; both paths are built from
 * constants of `../urlConstants`.
 */
import type { Id } from '@/domain/id'
import type { Announcement } from '@/domain/office/announcement'
import { get, type Paging } from '../action'
import { notifyAnnounce, notifyAnnounceIndex } from '../urlConstants'

export const announcementList = get<Paging, Announcement[]>(notifyAnnounceIndex, { rows: true })
/** Whoever opens one has read it. */
export const announcementView = get<{ id: Id }, Announcement | null>(`${notifyAnnounce}/view`)
