// The form of one kind of application: a page for a new one, and a part of lists and of the approval pages for one that
// has been filed.
import { computed, reactive, ref, shallowRef } from 'vue'
import type { ApplicationType, FiledApplication, Filing } from '@/domain/approvals/application'
import { isSameCode } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { usePage } from '@/platform/page'
import { showLoading, toast } from '@/utils/messages'
import { useUploads } from '../pictures/useUploads'
import { useProcess, type ProcessEvents } from './useProcess'
import { useWorkflow } from './useWorkflow'

/** With `{ ebtn: true, ispage: true }` as defaults. */
export interface FormProps {
  /** Of a page: "1" only shows. In a host: "apply", "edit" or "info". */
  type?: string | number
  /** The filed application that a page shows. */
  id?: string | number
  /** 1 only shows. */
  etype?: string | number
  /** The filed application that a host shows. */
  eid?: string | number
  /** With its own button to send. */
  ebtn?: boolean
  /** The page goes back once the application is sent. */
  ispage?: boolean
  /** The host's copies of what the form tells it. */
  examine?: unknown
  node?: unknown
}

export type FormEvents = ProcessEvents

interface Kind<Stored> {
  type: ApplicationType
  load(id: { id: string | number }): Promise<Stored>
  /** An earlier application that a new one begins as a copy of. */
  copied?: Stored
  copy?(copied: Stored): void
  /** What is still to be mended. */
  fault(): string | undefined
  send(filing: Filing): Promise<unknown>
  /** Saves what can be changed in a filed application. */
  save?(application: Stored, filing: Filing): Promise<unknown>
  noTemplate?: string
  /** What is sent when there are no pictures. */
  noPictures?: string
}

export type ApplicationForm<Stored extends FiledApplication = FiledApplication> = ReturnType<
  typeof useApplicationForm<Stored>
>

export function useApplicationForm<Stored extends FiledApplication>(
  props: Readonly<FormProps>,
  emit: Parameters<typeof useProcess>[0],
  kind: Kind<Stored>,
) {
  const page = usePage()
  const uploaded = useUploads()
  const process = useProcess(emit)
  const workflow = useWorkflow(kind.type)
  const application = shallowRef<Stored>()
  const pictures = ref<Upload[]>([])
  const id = computed(() => props.eid ?? props.id)
  const edit = computed(() => !isSameCode(props.type, 1) && !isSameCode(props.etype, 1))

  let reading = 0
  const failed = ref(false)

  async function init() {
    if (!id.value) return workflow.start()
    const mine = ++reading
    failed.value = false
    const stored = await kind.load({ id: id.value }).catch((reason) => {
      failed.value = true
      throw reason
    })
    if (mine !== reading) return
    application.value = stored
    pictures.value = stored.imageList ?? []
    await process.load(stored.processId)
  }

  if (!id.value && kind.copied) {
    pictures.value = kind.copied.imageList ?? []
    kind.copy?.(kind.copied)
  }
  void init()

  const state = reactive({ busy: false })

  /** False once the user has read why nothing has been done. */
  async function sub() {
    if (state.busy) return false
    state.busy = true
    const hideLoading = showLoading()
    let answer: '新增' | '编辑' | false = false
    try {
      answer = await send()
    } catch (reason) {
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
    } finally {
      state.busy = answer === '新增' // it is filed once
      hideLoading()
    }
    if (answer && props.ispage) page.close(answer)
    return answer
  }

  async function send() {
    const filed = application.value
    const fault = filed ? faultInChange() : (kind.fault() ?? (await workflow.fault(kind.noTemplate)))
    if (fault) {
      toast(fault)
      return false
    }
    await uploaded()
    const img = pictures.value.length ? JSON.stringify(pictures.value, ['id', 'path']) : (kind.noPictures ?? '')
    const filing = { ...workflow.filing, oldId: kind.copied?.id ?? ('' as const), img }
    if (!filed) await kind.send(filing)
    else await kind.save!(filed, filing)
    return filed ? '编辑' : '新增'
  }

  const faultInChange = () => (kind.save ? kind.fault() : '该申请提交后不能修改')

  return reactive({
    /** The filed application, once it has come. */
    application,
    /** It did not come. */
    failed,
    isNew: computed(() => !id.value),
    /** It stands alone on its page. */
    isPage: computed(() => props.ispage && props.eid === undefined),
    canSend: computed(() => edit.value && props.ebtn && (!id.value || !!kind.save)),
    pictures,
    workflow,
    process,
    init,
    sub: Object.assign(sub, { state }),
    newgettemplate: process.reload,
  })
}
