// Picked files on their way to the server, while the user fills in the rest of the form.
import { computed, inject, nextTick, onBeforeUnmount, provide, ref, type InjectionKey, type Ref } from 'vue'
import type { Upload, UploadFolder } from '@/domain/uploads'
import { toast } from '@/utils/messages'
import { upload } from '@/utils/request/req'

interface Waiting {
  id: string
  name: string
  url?: string
  file: File
  progress: number
  errMsg?: string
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

interface Options {
  pathKey: UploadFolder
  limit: number
  /** Makes a file ready for its upload. */
  prepare?: (file: File) => Promise<File>
}

/** For a field: uploads one file after the other, and adds each that is through to the files of the form. */
export function useUploadQueue(files: Ref<Upload[]>, options: () => Options) {
  const waiting = ref<Waiting[]>([])
  const shown = computed(() => [...files.value, ...waiting.value])
  let picked = 0
  let running = Promise.resolve()

  function add(chosen: { file: File; path?: string }[]) {
    for (const { file, path } of chosen)
      waiting.value.push({ id: `waiting ${++picked}`, name: file.name, url: path, file, progress: 0 })
    running = running.then(run)
  }

  function retry(failed: object) {
    waiting.value.find((each) => each === failed)!.errMsg = undefined
    running = running.then(run)
  }

  async function run() {
    let next: Waiting | undefined
    while ((next = waiting.value.find(({ errMsg }) => !errMsg))) {
      const { pathKey, limit, prepare } = options()
      try {
        const stored = await upload(prepare ? await prepare(next.file) : next.file, pathKey)
        if (!waiting.value.includes(next)) continue // taken away meanwhile
        remove(next)
        files.value = [...(limit === 1 ? [] : files.value), { ...stored, name: next.name }]
        await nextTick() // the form has its list
      } catch {
        next.errMsg = '点击重试' // the request layer has told why
      }
    }
  }

  function remove(gone: object) {
    const place = waiting.value.findIndex((each) => each === gone)
    if (place < 0) files.value = files.value.filter((each) => each !== gone)
    else URL.revokeObjectURL(waiting.value.splice(place, 1)[0].url ?? '')
  }

  async function settle() {
    while (waiting.value.some(({ errMsg }) => !errMsg)) await running
    return !waiting.value.length
  }
  const fields = inject(fieldsOfForm, undefined)
  fields?.add(settle)
  onBeforeUnmount(() => {
    waiting.value = []
    fields?.delete(settle)
  })

  return { shown, add, retry, remove }
}
