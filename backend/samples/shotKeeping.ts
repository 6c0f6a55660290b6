// What people do with the shots of a term, and what others read of them.
import * as api from '@/api/styles/styleMaterialApi'
import { toDoType } from '@/domain/approvals/toDo'
import { shotTypes, workFields, type Match, type Shot } from '@/domain/samples/shot'
import type { sentReminder } from '@/domain/samples/shotReminder'
import { draftStatuses, goneStyle } from '@/domain/styles/style'
import { giveToDo } from '../approvals/toDos'
import { brandsOf } from '../brands'
import { pictureAt } from '../formFields'
import type { Caller } from '../people/sessions'
import { colleagueOf } from '../people/users'
import { pageOf, together } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { styles } from '../styles/styles'
import { day, now } from '../time'
import { newTerms, termOf } from './newTerms'
import { matches, shots, shotsOf, type KeptMatch, type KeptShot } from './shots'

/**
 * Sorts the given array itself. Rows with an equal sort keep the order in which they came.
 */
const inOrder = <Row extends { sort: number }>(rows: Row[]) => rows.sort((one, other) => one.sort - other.sort)

const matchesOf = (id: number) => inOrder(matches.inOrder(({ shotId }) => shotId === id))

/** Colours are joined by ",". */
const joined = (colours: string[]) => [...new Set(colours.filter(Boolean))].join()

/**
 * Adds what the style tells: its number, and its colours divided into photographed and still open.
 * All shots of the style count, in whatever term. If a style has 米白, 黑色 and 卡其, and its two shots
 * hold "米白,黑色" and "", then done is 米白, 黑色 and a blank; joined drops the blank, and 卡其 remains
 * open.
 */
function shotRow(shot: KeptShot): Shot {
  // A shot may have no style yet; its number and both colour lists are then empty.
  const style = shot.categoryId ? styles.get(shot.categoryId) : undefined
  const done = style ? shotsOf(style.id).flatMap(({ shotedKsys }) => shotedKsys.split(',')) : []
  return {
    ...shot,
    num: style?.categoryNum ?? '',
    categoryShotedKsys: joined(done),
    categoryShotingdKsys: joined((style?.colors ?? []).filter((colour) => !done.includes(colour))),
  }
}

/**
 * The linked ids may be several, and their numbers are joined in one text. Without a link the
 * empty text is passed on and no style is looked up.
 */
const matchRow = (match: KeptMatch): Match => ({
  ...match,
  linkCategoryNum:
    match.linkCategoryId &&
    styles
      .named(match.linkCategoryId)
      .map((style) => style.categoryNum)
      .join(),
})

answer(
  api.categoryShotList,
  ({ termId }, caller) => inOrder(shots.inOrder((shot) => shot.termId === termOf(termId, caller).id)).map(shotRow),
  ['newListing', 'orderNotice', 'designLook'],
)

// Each id goes through shotOf, so a single shot of another company refuses the whole request.
answer(
  api.categoryShotListMatch,
  ({ ids }, caller) =>
    ids.split(',').map((id) => ({ id: shotOf(id, caller).id, matchVoList: matchesOf(Number(id)).map(matchRow) })),
  'newListing',
)

/**
 * A shot carries no brand, so whose it is gets asked of its term: termOf throws if that belongs to
 * another company. Its result isn't needed here.
 */
function shotOf(id: string | number, caller: Caller) {
  const shot = shots.get(id)
  termOf(shot.termId, caller)
  return shot
}

/** Uploaded pictures come as paths, others by their address. */
const pictureOf = (img = '') => (img.startsWith('category/') ? pictureAt(img) : img)

type SentMatch = Partial<KeptMatch>
/**
 * A shot as the form sends it. A missing or empty id means a new one, and takeDetail comes as
 * objects but is kept as JSON text.
 */
type SentShot = Partial<Omit<KeptShot, 'id' | 'takeDetail' | 'createTime'>> & {
  id?: number | ''
  termId: number
  takeDetail?: object[] | ''
  matchList?: SentMatch[] | ''
}

/**
 * Serves twice: as the defaults of a new shot, and by its keys as the list of fields that save
 * accepts. A field that isn't named here is dropped from what was sent, unless save sets it apart,
 * as it does termId and sort.
 */
const blankShot = {
  type: shotTypes.newStyle,
  categoryId: '',
  img: '',
  onShelveTime: '',
  ksxxKsys: '',
  size: '',
  shotedKsys: '',
  shotingKsys: '',
  words: '',
  memo: '',
  takeCost: '',
  isSpecial: '',
  takeDetail: '',
} as const

/**
 * Its keys, together with workFields, are what saveMatch accepts; picture, place and shot are set
 * there separately.
 */
const blankMatch = { name: '搭配', matchStatus: '', productionStatus: '0', linkCategoryId: '' }

/** Of what was sent, only what the record keeps. */
const keptOf = <Sent extends object>(sent: Sent, names: readonly string[]) =>
  Object.fromEntries(Object.entries(sent).filter(([name]) => names.includes(name))) as Sent

/**
 * Adds a shot or changes one, then its matches. Fields from blankShot that weren't sent keep their
 * value on a change, but categoryId, type, img and takeDetail are written each time, so leaving
 * them out resets them.
 */
function save(sent: SentShot, caller: Caller) {
  const { id, matchList, takeDetail, sort } = sent
  const told = keptOf(sent, Object.keys(blankShot))
  const termId = termOf(sent.termId, caller).id
  // The id is taken from the style's record, not from what was sent: shotsOf compares with ===, so
  // a text "3" would never be found for style 3.
  const categoryId = told.categoryId ? styles.get(told.categoryId).id : ''
  const fields = {
    ...told,
    termId,
    categoryId,
    type: String(told.type ?? shotTypes.newStyle),
    img: pictureOf(told.img),
    takeDetail: takeDetail ? JSON.stringify(takeDetail) : '',
  } as const
  // A new shot without a place goes to the end: in a term with the places 10 and 11 it gets 12, in
  // an empty one 1.
  const places = shots.all((each) => each.termId === termId).map((each) => each.sort)
  // On a change, a missing, empty or zero sort leaves the place as it is.
  const shot = id
    ? Object.assign(shotOf(id, caller), fields, sort && { sort: Number(sort) })
    : shots.add({ ...blankShot, ...fields, createTime: now(), sort: Number(sort) || Math.max(0, ...places) + 1 })
  // Matches come last because a new shot has its id only after it was added. Those that weren't
  // sent stay as they are.
  for (const match of matchList || []) saveMatch(match, shot.id)
}

function saveMatch({ id, ...sent }: SentMatch, shotId: number) {
  const told = keptOf(sent, [...Object.keys(blankMatch), ...workFields])
  const fields = { ...told, shotId, img: pictureOf(sent.img), sort: Number(sent.sort) }
  const match = id ? matches.get(id) : undefined
  // Without this a match of another shot would be moved to this one, as shotId is among the fields
  // written below.
  if (match && match.shotId !== shotId) throw new Refusal('数据不存在')
  if (match) Object.assign(match, fields)
  else matches.add({ ...blankMatch, ...fields })
}

/** The pages where styles wait for something enter them as well. */
answer(
  api.categoryShotAddOrUpdate,
  ({ jsonStr }, caller) => together(() => (JSON.parse(jsonStr) as SentShot[]).forEach((each) => save(each, caller))),
  ['categoryShotAddOrUpdate', 'orderNotice', 'designLook'],
)

answer(
  api.categoryShotDelete,
  ({ ids }, caller) => {
    // All ids are checked before the first shot is removed, so a refusal for the last one leaves
    // the others in place.
    for (const { id } of ids.split(',').map((each) => shotOf(each, caller))) {
      // The matches go with their shot; one left behind could no longer be traced to a term and
      // its company.
      matchesOf(id).forEach((match) => matches.remove(match.id))
      shots.remove(id)
    }
  },
  'categoryShotDelete',
)

answer(
  api.categoryShotMatchDelete,
  ({ id }, caller) => {
    // Whose a match is runs from match to shot to term to brand, so this check comes before the
    // removal.
    shotOf(matches.get(id).shotId, caller)
    matches.remove(id)
  },
  'categoryShotAddOrUpdate',
)

answer(
  api.categoryShotUpdateSort,
  ({ sorts }, caller) =>
    together(() => {
      for (const { id, sort } of JSON.parse(sorts) as { id: number; sort: number }[])
        shotOf(id, caller).sort = Number(sort)
    }),
  ['newTableSortCategory', 'categoryShotAddOrUpdate', 'categoryShotUpdateTerm'],
)

/** It comes last in its new term. */
answer(
  api.categoryShotUpdateTerm,
  ({ id, termId }, caller) => {
    const [shot, term] = [shotOf(id, caller), termOf(termId, caller)]
    // Both terms are the caller's by now, but a company may have several shops, and a shot stays
    // within its own.
    if (newTerms.get(shot.termId).brandId !== term.brandId) throw new Refusal('只能转移到同一店铺的期数')
    // If the new term has the places 10 and 11, the shot gets 12; in an empty term it gets 1.
    const places = shots.all((each) => each.termId === term.id).map(({ sort }) => sort)
    Object.assign(shot, { termId: term.id, sort: Math.max(0, ...places) + 1 })
  },
  'categoryShotUpdateTerm',
)

// Drafts and styles with the status goneStyle can't be entered. An empty num lets all others
// through, since every text contains ''.
answer(api.listStoreNewCategory, ({ num, ...paging }) =>
  pageOf(
    styles.all(
      ({ categoryNum, isDraft, status }) =>
        isDraft === draftStatuses.submitted && status !== goneStyle && categoryNum.includes(num),
    ),
    paging,
  ).map(({ id, categoryNum, img }) => ({ id, num: categoryNum, img })),
)

answer(
  api.listGroupByBrand,
  ({ num }, caller) =>
    brandsOf(caller).flatMap((shop) => {
      const found = newTerms
        .all(({ brandId }) => brandId === shop.id)
        .map((term) => {
          // Shots are turned into rows before the search, because the number that is searched is
          // not kept on the shot.
          const shown = inOrder(shots.inOrder(({ termId }) => termId === term.id)).map(shotRow)
          const like = shown.filter((shot) => shot.num.includes(num) && shot.categoryId)
          return [term.name, like.map(({ img, categoryId }) => img || styles.get(Number(categoryId)).img)] as const
        })
        .filter(([, pictures]) => pictures.length)
      // A shop where no term has a fitting picture disappears, as flatMap drops the empty list.
      return found.length ? { brandId: shop.id, brandName: shop.name, termList: Object.fromEntries(found) } : []
    }),
  'newListing',
)

/** Of each style the next day on which it is photographed, or else the last one. */
answer(api.categoryShotTimeList, ({ categoryIds }) =>
  categoryIds.split(',').flatMap((id) => {
    const days = shotsOf(Number(id))
      .map(({ termId }) => newTerms.get(termId).startTime)
      .sort()
    // The days were sorted as texts, so the first that isn't before today is the nearest and
    // at(-1) the latest.
    const startTime = days.find((each) => each >= day()) ?? days.at(-1)
    return startTime ? { categoryId: Number(id), startTime } : []
  }),
)

answer(
  api.toDoNewItemInform,
  ({ toDoStr }, caller) => {
    for (const { title, content1, toUserId } of JSON.parse(toDoStr) as ReturnType<typeof sentReminder>[]) {
      // Blank parts are dropped, so "5,,7" gives two people and an empty text none.
      const people = toUserId.split(',').filter(Boolean)
      giveToDo(
        people.map((id) => colleagueOf(id, caller).id),
        { type: toDoType.newListing, title, content1, userId: caller.member!.id },
      )
    }
  },
  'toDoNewItemInform',
)
