/**
 * For `sendOnce`, where one request makes several records. They lie beside each other among those that `read` answers, the newest
 * first, so each row of as many may be they.
 */
export const madeTogether =
  <Name extends string, Row extends { createTime?: string }>(name: Name, read: () => Promise<Row[]>) =>
  async (sent: Record<Name, string>) => {
    const all = await read()
    const { length } = JSON.parse(sent[name])
    const groups = all.map((_row, place) => all.slice(place, place + length)).filter((rows) => rows.length === length)
    return groups.map((rows) => {
      const told = { [name]: rows } as Record<Name, Row[]>
      return { ...told, createTime: rows.at(-1)!.createTime }
    })
  }
