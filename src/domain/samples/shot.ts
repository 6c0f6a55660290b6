// A shot: a style that is photographed in a term. Its matches are the pictures that show it worn with other styles.
import { optionTable } from '../options'
import { stateLabel, type StateLabel } from '../states'

export const shotTypes = { newStyle: '0', moreColours: '1', moreMatches: '2' } as const
export const shotStates: Record<string, StateLabel> = {
  [shotTypes.newStyle]: stateLabel('新款'),
  [shotTypes.moreColours]: stateLabel('加色'),
  [shotTypes.moreMatches]: stateLabel('加搭配'),
}

export const matchStatuses = optionTable(
  [
    { value: '0', label: '已加图' },
    { value: '2', label: '未加图' },
    { value: '4', label: '暂不加图' },
    { value: '6', label: '废弃' },
  ],
  undefined,
  '未设置',
)

export const productionStatuses = optionTable(
  [
    { value: '0', label: '未完成' },
    { value: '1', label: '已完成' },
  ],
  undefined,
  '未设置',
)

/** What people have still to do for a match. No page shows it; it is sent back as it came. */
export const workFields = [
  'chooseUser',
  'chooseStatus',
  'chooseCount',
  'repair',
  'repairStatus',
  'repairCount',
  'model',
  'modelStatus',
  'modelCount',
  'editer',
  'editStatus',
  'editCount',
]

export interface Match {
  id: number
  shotId: number
  name: string
  img: string
  /** From 1. */
  sort: number
  matchStatus: string
  productionStatus: string
  /** The styles worn with it: ids and numbers, joined by ",". */
  linkCategoryId: string
  linkCategoryNum: string
}

export interface Shot {
  id: number
  termId: number
  /** Its place in the term: the lowest comes first. */
  sort: number
  type: string
  categoryId: number | ''
  num: string
  img: string
  /** When it is announced. */
  onShelveTime: string
  /** Colours and sizes are joined by ",": what is photographed, what of it is done and what is not. */
  ksxxKsys: string
  size: string
  shotedKsys: string
  shotingKsys: string
  words: string
  memo: string
  /** These three are only carried. */
  takeCost: string
  isSpecial: number | ''
  takeDetail: string
  /** Of the style in all its terms. */
  categoryShotedKsys: string
  categoryShotingdKsys: string
}

/** With its matches and what its style offers. */
export interface ListedShot extends Shot {
  matchVoList: Match[]
  colours: string[]
  sizes: string[]
}

/** A shop's terms in which a style was photographed: pictures by the term's name. */
export interface TermsOfShop {
  brandId: number
  brandName: string
  termList: Record<string, string[]>
}

// Positions

interface Position {
  id: number
  sort: number
}

const firstPosition = 10

export const positionsOf = (shots: readonly { id: number }[]): Position[] =>
  shots.map(({ id }, place) => ({ id, sort: firstPosition + place }))

/** Leaves one free below the shot at this place; -1: above all. */
export const positionsAround = (shots: readonly { id: number }[], place: number) => ({
  free: firstPosition + place + 1,
  others: positionsOf(shots).map(({ id, sort }, index) => ({ id, sort: index > place ? sort + 1 : sort })),
})

export const lastPosition = (shots: readonly { sort?: number | '' }[]) => Number(shots.at(-1)?.sort || 0) + 1

/** Behind all that the next term has. */
export const movedPosition = 500

export function movedBy<Row>(rows: readonly Row[], row: Row, steps: number) {
  const place = rows.indexOf(row)
  return rows.toSpliced(place, 1).toSpliced(place + steps, 0, row)
}

// Pictures

const stored = /\/(category\/.*)$/

/** What a shot is sent to the server with in place of a picture's address. */
export const picturePath = (address: string) => stored.exec(address)?.[1]

/** What is typed of a match. Before it is stored it has no id yet, but it has its picture. */
export interface MatchFields extends Record<string, unknown> {
  /** The picture's address: by it the match is known, before it is stored and after. */
  key: string
  matchId: number | ''
  name: string
  matchStatus: string
  productionStatus: string
  linked: { categoryId: number; num: string }[]
}

export const matchFields = (match: Match): MatchFields => {
  const { id, img, name, matchStatus, productionStatus, linkCategoryId, linkCategoryNum } = match
  const numbers = (linkCategoryNum || '').split(',')
  const work = Object.fromEntries(workFields.map((field) => [field, match[field as keyof Match] ?? '']))
  return {
    ...work,
    key: img,
    matchId: id,
    name,
    matchStatus: matchStatus ?? '',
    productionStatus: productionStatus || '0',
    linked: (linkCategoryId || '')
      .split(',')
      .filter(Boolean)
      .map((categoryId, place) => ({ categoryId: Number(categoryId), num: numbers[place] ?? '' })),
  }
}

const newMatch = (key: string, place: number): MatchFields => ({
  key,
  matchId: '',
  name: `搭配${place + 1}`,
  matchStatus: '',
  productionStatus: '0',
  linked: [],
})

/** The matches as their pictures lie now; a new picture makes a new one. Those that wait for theirs come last. */
export function matchesOf(pictures: readonly { url: string }[], matches: readonly MatchFields[]) {
  const left = matches.filter(({ key }) => key)
  const paired = pictures.map(({ url }, place) => {
    const found = left.findIndex(({ key }) => key === url)
    return found < 0 ? newMatch(url, place) : left.splice(found, 1)[0]
  })
  return [...paired, ...matches.filter(({ key }) => !key)]
}

/** What is typed of a shot. */
export interface ShotFields extends Pick<
  Shot,
  'type' | 'categoryId' | 'num' | 'img' | 'onShelveTime' | 'words' | 'memo'
> {
  ksxxKsys: string
  size: string
  shotedKsys: string
  shotingKsys: string
  matches: MatchFields[]
}

export const shotFields = (shot?: ListedShot): ShotFields => ({
  type: shot?.type || shotTypes.newStyle,
  categoryId: shot?.categoryId ?? '',
  num: shot?.num ?? '',
  img: shot?.img ?? '',
  onShelveTime: (shot?.onShelveTime ?? '').split(' ')[0],
  ksxxKsys: shot?.ksxxKsys ?? '',
  size: shot?.size ?? '',
  shotedKsys: shot?.shotedKsys ?? '',
  shotingKsys: shot?.shotingKsys ?? '',
  words: shot?.words ?? '',
  memo: shot?.memo ?? '',
  matches: (shot?.matchVoList ?? []).map(matchFields),
})

export const coloursWithout = (colours: string, others: string) =>
  colours
    .split(',')
    .filter((colour) => !others.split(',').includes(colour))
    .join()

/** A shot as it is sent, with all its matches. */
export function sentShot({ matches, ...fields }: ShotFields, termId: string, sort: number, shot?: Shot) {
  const details = JSON.parse(shot?.takeDetail || '[]') as unknown[]
  return {
    ...fields,
    id: shot?.id ?? '',
    termId,
    sort,
    img: picturePath(fields.img) ?? '',
    takeCost: shot?.takeCost ?? '',
    isSpecial: shot ? shot.isSpecial : 1,
    takeDetail: details.length ? details : '',
    matchList: matches.length
      ? matches.map(({ key, matchId, linked, ...match }, place) => ({
          ...match,
          ...(matchId && { id: matchId }),
          shotId: shot?.id ?? '',
          categoryId: fields.categoryId,
          sort: place + 1,
          img: picturePath(key) ?? key,
          linkCategoryId: linked.map(({ categoryId }) => categoryId).join(),
        }))
      : '',
  }
}

/** One without a style yet, at its place in a term. */
export const emptyShot = (termId: number, sort: number) => ({
  ...sentShot(shotFields(), String(termId), sort),
  isSpecial: '',
})
