// How the shots of a term are entered, put in order and taken out.
import * as api from '@/api/styles/styleMaterialApi'
import type { Choice } from '@/domain/options'
import { shotTypes, workFields, type Match, type Shot } from '@/domain/samples/shoots/shot'
import { goneStyle, type Style } from '@/domain/styles/style'
import { shotAt } from '../../formFields'
import type { Caller } from '../../people/sessions'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { styles } from '../../styles/styles'
import { now } from '../../time'
import { newTerms, termOf } from './newTerms'
import { matches, shots, shotsOf, type KeptMatch, type KeptShot } from './shots'

/**
 * Sorts the given array itself and returns it; rows with equal sort keep their order.
 */
export const inOrder = <Row extends { sort: number }>(rows: Row[]) => rows.sort((one, other) => one.sort - other.sort)

/**
 * The inner inOrder is the method of the records, the outer one puts the matches by their sort.
 */
const matchesOf = (id: number) => inOrder(matches.inOrder(({ shotId }) => shotId === id))

/** Colours are joined by ",". */
const joined = (colours: string[]) => [...new Set(colours.filter(Boolean))].join()

/** Whoever photographs a term sees which of its styles are gone. */
const numberOf = ({ categoryNum, status }: Style) => categoryNum + (status === goneStyle ? '（已删除）' : '')

export function shotRow(shot: KeptShot): Shot {
  const style = shot.categoryId ? styles.get(shot.categoryId) : undefined
  // Colours done are gathered from all shots of the style, not just this one. With colours A, B, C
  // and shots of "A" and "A,B", done shows "A,B" and C is left. A shot with none yet splits into
  // [''], which joined filters out.
  const done = style ? shotsOf(style.id).flatMap(({ shotedKsys }) => shotedKsys.split(',')) : []
  return {
    ...shot,
    num: style ? numberOf(style) : '',
    categoryShotedKsys: joined(done),
    categoryShotingdKsys: joined((style?.colors ?? []).filter((colour) => !done.includes(colour))),
  }
}

/**
 * A match that links to no style keeps its empty value as the number too.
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

// Each id passes shotOf before its matches are read, and the answer keeps the order of the ids.
answer(
  api.categoryShotListMatch,
  ({ ids }, caller) =>
    ids.split(',').map((id) => ({ id: shotOf(id, caller).id, matchVoList: matchesOf(Number(id)).map(matchRow) })),
  'newListing',
)

/**
 * The term is looked up for this caller before the shot is handed out, though its result is not
 * used. Handlers that change a shot by its id get it through here.
 */
function shotOf(id: string | number, caller: Caller) {
  const shot = shots.get(id)
  termOf(shot.termId, caller)
  return shot
}

type SentMatch = Partial<KeptMatch>
/**
 * The form may send '' for an id, details or matches that it does not have; save treats that like
 * a missing value.
 */
type SentShot = Partial<Omit<KeptShot, 'id' | 'takeDetail' | 'createTime'>> & {
  id?: number | ''
  termId: number
  takeDetail?: object[] | ''
  matchList?: SentMatch[] | ''
}

/**
 * Serves twice: its values fill a new shot, and its keys are the list of fields that save accepts.
 * A field missing here is dropped from what is sent, unless save sets it itself.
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
 * Defaults for a new match; together with workFields, its keys decide what saveMatch keeps.
 */
const blankMatch = { name: '搭配', matchStatus: '' as Choice, productionStatus: 0 as Choice, linkCategoryId: '' }

/** Of what was sent, only what the record keeps. */
const keptOf = <Sent extends object>(sent: Sent, names: readonly string[]) =>
  Object.fromEntries(Object.entries(sent).filter(([name]) => names.includes(name))) as Sent

/**
 * Enters a shot without an id and changes one that has it. The fields worked out here, such as img
 * and takeDetail, are written each time; the others only when they were sent.
 */
function save(sent: SentShot, caller: Caller) {
  const { id, matchList, takeDetail, sort } = sent
  const told = keptOf(sent, Object.keys(blankShot))
  const termId = termOf(sent.termId, caller).id
  // The style is looked up so that its id is stored as the record has it; '' stands for a shot
  // without a style.
  const categoryId = told.categoryId ? styles.get(told.categoryId).id : ''
  const fields = {
    ...told,
    termId,
    categoryId,
    type: Number(told.type ?? shotTypes.newStyle),
    img: shotAt(told.img),
    takeDetail: takeDetail ? JSON.stringify(takeDetail) : '',
  } as const
  // Places taken in the term. Without a sort, a new shot goes after the highest: 1, 2 and 5 give
  // 6, and an empty term gives 1 thanks to the 0 in Math.max.
  const places = shots.all((each) => each.termId === termId).map((each) => each.sort)
  // On a change, an empty or zero sort leaves the shot where it was.
  const shot = id
    ? Object.assign(shotOf(id, caller), fields, sort && { sort: Number(sort) })
    : shots.add({ ...blankShot, ...fields, createTime: now(), sort: Number(sort) || Math.max(0, ...places) + 1 })
  // Matches come after the shot, since a new one has its id only once it is added. Those not in
  // the list stay as they are.
  for (const match of matchList || []) saveMatch(match, shot.id)
}

function saveMatch({ id, ...sent }: SentMatch, shotId: number) {
  const told = keptOf(sent, [...Object.keys(blankMatch), ...workFields])
  const fields = { ...told, shotId, img: shotAt(sent.img), sort: Number(sent.sort) }
  const match = id ? matches.get(id) : undefined
  // A match can be changed only through its own shot; otherwise fields, which carries shotId,
  // would move it to this one.
  if (match && match.shotId !== shotId) throw new Refusal('数据不存在')
  if (match) Object.assign(match, fields)
  else matches.add({ ...blankMatch, ...fields })
}

/** The pages where styles wait for something enter them as well. */
answer(
  api.categoryShotAddOrUpdate,
  ({ jsonStr }, caller) => (JSON.parse(jsonStr) as SentShot[]).forEach((each) => save(each, caller)),
  ['categoryShotAddOrUpdate', 'orderNotice', 'designLook'],
)

answer(
  api.categoryShotDelete,
  ({ ids }, caller) => {
    // The ids are all resolved before the loop begins, so one that is refused stops the deletion
    // before anything is removed.
    for (const { id } of ids.split(',').map((each) => shotOf(each, caller))) {
      // The matches go with their shot, as they are found only by its id.
      matchesOf(id).forEach((match) => matches.remove(match.id))
      shots.remove(id)
    }
  },
  'categoryShotDelete',
)

answer(
  api.categoryShotMatchDelete,
  ({ id }, caller) => {
    // A match carries no term, so the caller is checked through the shot it belongs to.
    shotOf(matches.get(id).shotId, caller)
    matches.remove(id)
  },
  'categoryShotAddOrUpdate',
)

answer(
  api.categoryShotUpdateSort,
  ({ sorts }, caller) => {
    // Only the shots that were sent get a new place; the rest of the term keeps its numbers.
    for (const { id, sort } of JSON.parse(sorts) as { id: number; sort: number }[])
      shotOf(id, caller).sort = Number(sort)
  },
  ['newTableSortCategory', 'categoryShotAddOrUpdate', 'categoryShotUpdateTerm'],
)

/** It comes last in its new term. */
answer(
  api.categoryShotUpdateTerm,
  ({ id, termId }, caller) => {
    // Both terms are looked up for the caller: the present one by shotOf, the new one by termOf.
    const [shot, term] = [shotOf(id, caller), termOf(termId, caller)]
    if (newTerms.get(shot.termId).brandId !== term.brandId) throw new Refusal('只能转移到同一店铺的期数')
    // Read before the shot moves. Moving it within its own term works too: among 1, 2 and 3 it
    // gets 4 and so comes last.
    const places = shots.all((each) => each.termId === term.id).map(({ sort }) => sort)
    Object.assign(shot, { termId: term.id, sort: Math.max(0, ...places) + 1 })
  },
  'categoryShotUpdateTerm',
)
