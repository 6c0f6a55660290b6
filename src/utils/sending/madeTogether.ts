// One request makes several records, which it names as a list in its text:
//
//   await sendOnce(taskAdd, { jsonStr }, madeTogether('jsonStr', () => taskList(…)))

/** Of the records that `read` answers, the newest first, those that the last request of this kind has made. */
export const madeTogether =
  <Name extends string, Row extends { createTime?: string }>(name: Name, read: () => Promise<Row[]>) =>
  async (sent: Record<Name, string>) => {
    const rows = (await read()).slice(0, JSON.parse(sent[name]).length)
    return [{ [name]: rows, createTime: rows.at(-1)?.createTime }]
  }
