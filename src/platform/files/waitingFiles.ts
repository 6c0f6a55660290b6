// Picked files that wait for their upload lie on the phone: they outlive a closed app. Old browsers keep none, nor do those
// that have no room or may store nothing.

const shelf = async () => globalThis.caches?.open('waiting files').catch(() => undefined)

const addressOf = (id: string) => `/waiting/${encodeURIComponent(id)}`

export async function keepFile(id: string, file: File) {
  const headers = { 'Content-Type': file.type, 'X-Name': encodeURIComponent(file.name) }
  await (await shelf())?.put(addressOf(id), new Response(file, { headers })).catch(() => undefined)
}

export async function keptFile(id: string) {
  const found = await (await shelf())?.match(addressOf(id))
  if (!found) return
  const content = await found.blob()
  return new File([content], decodeURIComponent(found.headers.get('X-Name')!), { type: content.type })
}

export async function dropFiles(...ids: string[]) {
  const kept = await shelf()
  await Promise.all(ids.map((id) => kept?.delete(addressOf(id))))
}

/** Their ids begin with whose they are. */
export async function dropFilesOf(owner: number) {
  const kept = await shelf()
  const all = (await kept?.keys()) ?? []
  const own = all.filter(({ url }) => new URL(url).pathname.startsWith(addressOf(`${owner} `)))
  await Promise.all(own.map((file) => kept!.delete(file)))
}
