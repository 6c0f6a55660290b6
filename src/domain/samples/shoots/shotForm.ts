// What is typed of a shot and its matches, and how it is sent.
import { dayOf } from '../../days'
import { asId } from '../../id'
import type { Choice } from '../../options'
import { picturePath } from '../../uploads'
import { shotTypes, workFields, type ListedShot, type Match, type Shot } from './shot'

/** What is typed of a match. Before it is stored it has no id yet, but it has its picture. */
export interface MatchFields extends Record<string, unknown> {
  /** The picture's address: by it the match is known, before it is stored and after. */
  key: string
  matchId: number | ''
  name: string
  matchStatus: Choice
  productionStatus: Choice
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
    productionStatus: productionStatus || 0,
    linked: (linkCategoryId || '')
      .split(',')
      .filter(Boolean)
      .map((categoryId, place) => ({ categoryId: asId(categoryId), num: numbers[place] ?? '' })),
  }
}

const newMatch = (key: string, place: number): MatchFields => ({
  key,
  matchId: '',
  name: `搭配${place + 1}`,
  matchStatus: '',
  productionStatus: 0,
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
  onShelveTime: dayOf(shot?.onShelveTime),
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
  isSpecial: '' as Choice,
})
