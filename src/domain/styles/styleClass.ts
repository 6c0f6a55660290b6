import { enabling } from '../states'

/** A class of garments, with the classes below it. */
export interface StyleClass {
  id: number
  name: string
  num: string
  parentNum: string
  /** Stands in the numbers of its styles. */
  identifiCode: string
  /** A code of `enabling`: whether styles can be put into it. */
  enableStatus: number
  child: StyleClass[]
}

/** As pickers want them. */
interface ClassChoice {
  id: number
  value: number
  name: string
  text: string
  identifiCode: string
  children: ClassChoice[]
  /** All classes below it, also those that are switched off: their styles are still there. */
  below: number[]
}

const idsIn = (classes: StyleClass[] | null): number[] =>
  (classes ?? []).flatMap(({ id, child }) => [id, ...idsIn(child)])

/** A class that is switched off hides those below it, too. */
export const enabledClasses = (classes: StyleClass[] | null): ClassChoice[] =>
  (classes ?? [])
    .filter(({ enableStatus }) => Number(enableStatus) === enabling.on)
    .map(({ id, name, identifiCode, child }) => ({
      id,
      value: id,
      name,
      text: name,
      identifiCode,
      children: enabledClasses(child),
      below: idsIn(child),
    }))

/** The chosen classes with all below them; ids are joined by ",". */
export function withClassesBelow(ids: string, classes: ClassChoice[]): string {
  const chosen = ids.split(',')
  const found = (all: ClassChoice[]): number[] =>
    all.flatMap(({ id, below, children }) => (chosen.includes(String(id)) ? [id, ...below] : found(children)))
  return found(classes).join()
}

/** What each class is called with those above it, by its id: "女装/衬衫". A name that repeats stands there once. */
export function classPaths(classes: readonly StyleClass[] | null, above: readonly string[] = []): Map<string, string> {
  const paths = (classes ?? []).flatMap(({ id, name, child }): [string, string][] => {
    const names = [...new Set([...above, name])]
    return [[String(id), names.join('/')], ...classPaths(child, names)]
  })
  return new Map(paths)
}
