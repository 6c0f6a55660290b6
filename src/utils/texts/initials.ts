// Chinese names by letter: each sorts at or behind the first character of its letter.
const letters = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const first = '阿八嚓哒妸发旮哈讥咔垃痳拏噢妑七呥扨它穵夕丫帀'
const { compare } = new Intl.Collator('zh-CN')

/** The letter that a name begins with as it is spoken; "#" for none. */
function initialOf(name: string) {
  const [character = ''] = name
  if (/[a-z]/i.test(character)) return character.toUpperCase()
  if (!/\p{Script=Han}/u.test(character)) return '#'
  return letters[[...first].findLastIndex((each) => compare(each, character) <= 0)] ?? 'A'
}

/** By their letters, in order; those without one last. */
export function byInitial<Row>(rows: readonly Row[], nameOf: (row: Row) => string) {
  const groups = new Map<string, Row[]>()
  for (const row of rows) {
    const letter = initialOf(nameOf(row))
    groups.set(letter, [...(groups.get(letter) ?? []), row])
  }
  return [...groups]
    .map(([letter, own]) => ({ letter, rows: own }))
    .sort(
      (one, other) => Number(one.letter === '#') - Number(other.letter === '#') || (one.letter < other.letter ? -1 : 1),
    )
}
