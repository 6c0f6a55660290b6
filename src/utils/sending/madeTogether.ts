/** For `sendOnce`, where a request makes a list of records. Of those that `read` answers, the newest first, all that it may be. */
export const madeTogether =
  <Name extends string, Row extends { createTime?: string }>(name: Name, read: () => Promise<Row[]>) =>
  async (sent: Record<Name, string>) => {
    const all = await read()
    const { length } = JSON.parse(sent[name])
    const groups = all.map((_row, place) => all.slice(place, place + length)).filter((rows) => rows.length === length)
    return groups.map((rows) => ({ [name]: rows, createTime: rows.at(-1)!.createTime }))
  }
