// The form of one kind of application: a page for a new one, and a part of lists and of the approval pages for one that
// has been filed.
import { computed, reactive, ref } from 'vue'
import type { ApplicationType, FiledApplication, Filing } from '@/domain/approvals/application'
import { isSameCode } from '@/domain/options'
import type { Upload } from '@/domain/uploads'
import { usePage } from '@/platform/page'
import { showLoading, toast } from '@/utils/messages'
import { posting } from '@/utils/posting'
import { useDraft } from '../forms/useDraft'
import { useUploads } from '../pictures/useUploads'
import { useRecord } from '../records/useRecord'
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
  /** What is typed into a new one. */
  fields: object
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
  const pictures = ref<Upload[]>([])
  const id = computed(() => props.eid ?? props.id)
  const edit = computed(() => !isSameCode(props.type, 1) && !isSameCode(props.etype, 1))

  if (!id.value && kind.copied) {
    pictures.value = kind.copied.imageList ?? []
    kind.copy?.(kind.copied)
  }
  const draft = id.value ? undefined : useDraft(reactive({ typed: kind.fields, pictures }))

  /** The filed application; a new one needs its workflow instead. */
  const filed = useRecord(async () => {
    if (!id.value) return void workflow.start()
    const stored = await kind.load({ id: id.value })
    pictures.value = stored.imageList ?? []
    void process.load(stored.processId)
    return stored
  })

  /** Nothing once the user has read why it was not sent. */
  const sub = posting(async () => {
    const answer = await send().finally(showLoading())
    if (answer && props.ispage) page.close(answer)
    return answer
  }, draft)

  async function send() {
    const application = filed.data
    const fault = application ? faultInChange() : (kind.fault() ?? (await workflow.fault(kind.noTemplate)))
    if (fault) return toast(fault)
    await uploaded()
    const img = pictures.value.length ? JSON.stringify(pictures.value, ['id', 'path']) : (kind.noPictures ?? '')
    const filing = { ...workflow.filing, oldId: kind.copied?.id ?? ('' as const), img }
    if (!application) await kind.send(filing)
    else await kind.save!(application, filing)
    return application ? '编辑' : '新增'
  }

  const faultInChange = () => (kind.save ? kind.fault() : '该申请提交后不能修改')

  return reactive({
    filed,
    isNew: computed(() => !id.value),
    /** It stands alone on its page. */
    isPage: computed(() => props.ispage && props.eid === undefined),
    canSend: computed(() => edit.value && props.ebtn && (!id.value || !!kind.save)),
    pictures,
    workflow,
    process,
    init: filed.renew,
    sub,
    newgettemplate: process.reload,
  })
}
