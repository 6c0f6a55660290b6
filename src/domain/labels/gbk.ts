let codes: Map<string, number> | undefined

/** Browsers only read GBK: this turns what they read of every pair of bytes around. */
function readAll() {
  const pairs: number[] = []
  for (let first = 0x81; first <= 0xfe; first++) {
    for (let second = 0x40; second <= 0xfe; second++) pairs.push((first << 8) | second)
  }
  const bytes = Uint8Array.from(pairs.flatMap((pair) => [pair >> 8, pair & 0xff, 0x0a]))
  const read = new TextDecoder('gbk').decode(bytes).split('\n')
  return new Map(read.map((character, index) => [character, pairs[index]]))
}

/** The bytes of a text as Chinese label printers read it, with "?" for what they can't print. */
export function toGbk(text: string) {
  codes ??= readAll()
  return Array.from(text).flatMap((character) => {
    if (character < '\x80') return character.charCodeAt(0)
    const pair = codes!.get(character)
    return pair ? [pair >> 8, pair & 0xff] : 0x3f
  })
}
