// Picked files on their way to the server, while the user fills in the rest of the form.
import { computed, inject, nextTick, onBeforeUnmount, provide, ref, watch, type InjectionKey, type Ref } from 'vue'
import type { Upload, UploadFolder } from '@/domain/uploads'
import { dropFiles, keepFile, keptFile } from '@/platform/files/waitingFiles'
import { store } from '@/store'
import { toast, warn } from '@/utils/messages'
import { upload } from '@/utils/request/req'
import { useDraftFiles } from '../forms/draftFiles'

interface Waiting {
  id: string
  name: string
  url?: string
  file: File
  progress: number
  errMsg?: string
  /** It is taken away while it goes up. */
  end?: () => void
}

/** Ends when nothing is on its way any more; false when something could not be uploaded. */
type Settle = () => Promise<boolean>

const fieldsOfForm: InjectionKey<Set<Settle>> = Symbol('upload fields')

/**
 * For a form with upload fields. What it answers is awaited before the form is sent: it ends when all uploads are
 * through; when one has failed it tells the user and rejects.
 */
export function useUploads() {
  const fields = new Set<Settle>()
  provide(fieldsOfForm, fields)
  return async () => {
    const through = await Promise.all([...fields].map((settle) => settle()))
    if (through.every(Boolean)) return
    toast('有文件上传失败，请重试或删除')
    throw 'an upload has failed'
  }
}

let picked = 0
const newId = () => `${store.user?.id} ${Date.now()} ${++picked}`

interface Options {
  pathKey: UploadFolder
  limit: number
  /** What stands for a file while it waits. */
  look?: (file: File) => Promise<string>
  /** Makes a file ready for its upload. */
  prepare?: (file: File) => Promise<File>
  /** Hears of each that is through, with the file as it was picked. */
  stored?: (upload: Upload, file: File) => void
}

/**
 * For a field: uploads one file after the other, and adds each that is through to the files of the form. In a form with a
 * draft, those that still wait go on after a reload or in a closed and reopened app; a form that has to know their ids
 * holds them in `own`.
 */
export function useUploadQueue(files: Ref<Upload[]>, options: () => Options, own?: Ref<string[] | undefined>) {
  const kept = own?.value ? own : useDraftFiles()
  const waiting = ref<Waiting[]>([])
  const shown = computed(() => [...files.value, ...waiting.value])
  let running = Promise.resolve()

  const tellKept = () => kept?.value && (kept.value = waiting.value.map(({ id }) => id))

  async function takeKept(ids: string[]) {
    const found = await Promise.all(ids.map(async (id) => ({ id, file: await keptFile(id).catch(() => undefined) })))
    for (const { id, file } of found) if (file) waiting.value.push({ id, name: file.name, file, progress: 0 })
    void draw()
    if (found.some(({ file }) => !file)) warn('有图片或文件没有上传完，请重新选择')
    tellKept()
    running = running.then(run)
  }
  if (kept?.value?.length) void takeKept([...kept.value])

  // The draft has been given up.
  watch(
    () => kept?.value,
    (ids) => ids && !ids.length && [...waiting.value].forEach(remove),
  )

  /** One after the other: a phone can't hold many large pictures at once. */
  async function draw() {
    const { look } = options()
    for (const each of look ? [...waiting.value] : []) each.url ??= await look!(each.file).catch(() => '')
  }

  function add(chosen: { file: File }[]) {
    for (const { file } of chosen) waiting.value.push({ id: newId(), name: file.name, file, progress: 0 })
    void draw()
    if (kept?.value) waiting.value.forEach(({ id, file }) => void keepFile(id, file).catch(() => undefined))
    tellKept()
    running = running.then(run)
  }

  function retry(failed: object) {
    waiting.value.find((each) => each === failed)!.errMsg = undefined
    running = running.then(run)
  }

  /** The network is back. */
  function retryAll() {
    waiting.value.forEach((each) => (each.errMsg = undefined))
    running = running.then(run)
  }
  window.addEventListener('online', retryAll)

  async function run() {
    let next: Waiting | undefined
    while ((next = waiting.value.find(({ errMsg }) => !errMsg))) {
      const { pathKey, limit, prepare, stored: tellStored } = options()
      try {
        const going = prepare ? prepare(next.file).then((file) => upload(file, pathKey)) : upload(next.file, pathKey)
        const stored = await Promise.race([going, new Promise<void>((end) => (next!.end = end))])
        if (!stored || !waiting.value.includes(next)) continue // taken away meanwhile
        remove(next)
        files.value = [...(limit === 1 ? [] : files.value), { ...stored, name: next.name }]
        tellStored?.({ ...stored, name: next.name }, next.file)
        await nextTick() // the form has its list
      } catch {
        next.errMsg = '点击重试' // the request layer has told why
      }
    }
  }

  function remove(gone: object) {
    const place = waiting.value.findIndex((each) => each === gone)
    if (place < 0) files.value = files.value.filter((each) => each !== gone)
    else {
      const [{ id, end }] = waiting.value.splice(place, 1)
      end?.()
      if (kept?.value) void dropFiles(id)
      tellKept()
    }
  }

  /** The form is gone, and must not be sent without them. */
  let isLeft = false
  async function settle() {
    while (waiting.value.some(({ errMsg }) => !errMsg)) await running
    return !isLeft && !waiting.value.length
  }
  const fields = inject(fieldsOfForm, undefined)
  fields?.add(settle)
  onBeforeUnmount(() => {
    window.removeEventListener('online', retryAll)
    isLeft = !!waiting.value.length
    waiting.value.splice(0).forEach(({ end }) => end?.())
    fields?.delete(settle)
  })

  return { shown, add, retry, remove }
}
