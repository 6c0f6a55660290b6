// Picked files on their way to the server, while the user fills in the rest of the form.
import { computed, inject, nextTick, onBeforeUnmount, provide, ref, shallowReactive, watch } from 'vue'
import type { InjectionKey, Ref } from 'vue'
import type { Upload, UploadFolder } from '@/domain/uploads'
import { dropFiles, keepFile, keptFile } from '@/platform/files/waitingFiles'
import { store } from '@/store'
import { toast, warn } from '@/utils/messages'
import { upload } from '@/utils/request/req'
import { useDraftFiles } from '../forms/draftFiles'

interface Waiting {
  id: string
  file: File
  name: string
  /** A small copy to look at. */
  url?: string
  /** In percent. */
  progress: number
  errMsg?: string
  /** Calls it back. */
  leaving: AbortController
}

interface Field {
  isSending: () => boolean
  hasFailed: () => boolean
}

const fieldsOfForm: InjectionKey<Set<Field>> = Symbol('upload fields')

/**
 * For a form with upload fields. What it answers is awaited before the form is sent: it ends when all uploads are
 * through; when one has failed, or the user has left the form meanwhile, it tells him and rejects.
 */
export function useUploads() {
  const fields = shallowReactive(new Set<Field>())
  provide(fieldsOfForm, fields)
  const isSending = () => [...fields].some((field) => field.isSending())
  return async () => {
    if (isSending()) {
      await new Promise((end) => watch(isSending, end, { once: true }))
      if (!fields.size) refuse('文件还没有上传完，刚才填写的内容没有提交')
    }
    if ([...fields].some((field) => field.hasFailed())) refuse('有文件上传失败，请重试或删除')
  }
}

function refuse(reason: string): never {
  toast(reason)
  throw reason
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
 * For a field: uploads one file after the other, and adds each that is through to the files of the form. Those that still
 * wait go on after a reload or in a closed and reopened app: the form's draft has their ids, or the row of the form (`own`).
 */
export function useUploadQueue(files: Ref<Upload[]>, options: () => Options, own: Ref<string[] | undefined>) {
  const kept = own.value ? own : (useDraftFiles() ?? ref<string[]>())
  const waiting = ref<Waiting[]>([])
  const shown = computed(() => [...files.value, ...waiting.value])
  const tellKept = () => void (kept.value = waiting.value.map(({ id }) => id))

  function take(found: { id: string; file: File }[]) {
    for (const { id, file } of found)
      waiting.value.push({ id, file, name: file.name, progress: 0, leaving: new AbortController() })
    tellKept()
    void draw()
    void send()
  }

  function add(chosen: File[]) {
    const found = chosen.map((file) => ({ id: newId(), file }))
    for (const { id, file } of found) void keepFile(id, file)
    take(found)
  }

  const isReading = ref(false)
  async function takeKept(ids: string[]) {
    isReading.value = true
    const found = await Promise.all(ids.map(async (id) => ({ id, file: await keptFile(id) })))
    take(found.flatMap(({ id, file }) => (file ? { id, file } : [])))
    isReading.value = false
    if (found.some(({ file }) => !file)) warn('有图片或文件没有上传完，请重新选择')
  }
  if (kept.value?.length) void takeKept(kept.value)

  // The draft has been given up.
  watch(kept, (ids) => ids?.length || [...waiting.value].forEach(remove))

  /** One after the other: a phone can't hold many large pictures at once. */
  async function draw() {
    const { look } = options()
    for (const each of look ? [...waiting.value] : []) each.url ??= await look!(each.file).catch(() => '')
  }

  let isRunning = false
  async function send() {
    if (isRunning) return
    isRunning = true
    for (let next; (next = waiting.value.find(({ errMsg }) => !errMsg));) await sendOne(next)
    isRunning = false
  }

  async function sendOne(each: Waiting) {
    const { pathKey, limit, prepare, stored: tellStored } = options()
    try {
      const file = prepare ? await prepare(each.file) : each.file
      const moved = (percent: number) => (each.progress = percent)
      const { signal } = each.leaving
      const { id, path, url } = await upload(file, pathKey, { moved, signal })
      const stored = { id, path, url, name: each.name }
      if (signal.aborted) return
      remove(each)
      files.value = [...(limit === 1 ? [] : files.value), stored]
      tellStored?.(stored, each.file)
      await nextTick() // the form has its list
    } catch {
      each.errMsg = '点击重试' // the user has been told why
    }
  }

  function retry(failed: object) {
    waiting.value.find((each) => each === failed)!.errMsg = undefined
    void send()
  }

  /** The network is back. */
  function retryAll() {
    waiting.value.forEach((each) => (each.errMsg = undefined))
    void send()
  }
  window.addEventListener('online', retryAll)

  function remove(gone: object) {
    const place = waiting.value.findIndex((each) => each === gone)
    if (place < 0) return void (files.value = files.value.filter((each) => each !== gone))
    const [{ id, leaving }] = waiting.value.splice(place, 1)
    leaving.abort()
    void dropFiles(id)
    tellKept()
  }

  const fields = inject(fieldsOfForm, undefined)
  const field = {
    isSending: () => isReading.value || waiting.value.some(({ errMsg }) => !errMsg),
    hasFailed: () => waiting.value.length > 0,
  }
  fields?.add(field)
  onBeforeUnmount(() => {
    fields?.delete(field)
    window.removeEventListener('online', retryAll)
    waiting.value.splice(0).forEach(({ leaving }) => leaving.abort())
  })

  return { shown, add, retry, remove }
}
