// The form of one kind of application: a page for a new one, and a part of lists and of the approval pages for one that
// has been filed.
import { reactive, ref, shallowRef, watch } from 'vue'
import { formMode, type ApplicationType, type FiledApplication, type Filing } from '@/domain/approvals/application'
import type { Faults } from '@/domain/faults'
import { isSameCode } from '@/domain/options'
import { uploadsOf, uploadsText, type Upload } from '@/domain/uploads'
import { usePage } from '@/platform/pages/page'
import { showLoading, toast } from '@/utils/messages'
import type { RowNames } from '@/utils/changes/merging'
import { posting } from '@/utils/sending/posting'
import type { EmbeddedForm } from '../approvals/forms'
import { useProcess, type ProcessEvents } from '../approvals/process/useProcess'
import { useDraft } from '../forms/useDraft'
import { useFaults } from '../forms/useFaults'
import { useUploads } from '../pictures/useUploads'
import { useRecord } from '../records/useRecord'
import { createOnce, type Create } from './createOnce'
import { useWorkflow, type Template } from './useWorkflow'

/** With `{ ebtn: true, ispage: true }` as defaults. */
export interface FormProps {
  /** Of a page: a code of `formMode`. In a host: "apply", "edit" or "info". */
  type?: string | number
  /** The filed application that a page shows. */
  id?: string | number
  /** A code of `formMode`. */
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
  /** What is typed; reactive. */
  fields: object
  /** The filed application, with all that its lines need. */
  load(id: { id: string | number }): Promise<Stored>
  /** An earlier application that a new one begins as a copy of. */
  copied?: Stored
  /** What its fields hold of a filed one: of that which is copied or edited, or may be this one already. */
  fieldsOf(application: Stored): object
  /** What they held when it was filed, where a copy leaves something out. */
  filedAs?(application: Stored): object
  /** What is still to be mended: by field, for `form.wrong`, or as one text. */
  fault(): Faults | string | undefined
  /** Opens the part of a new one where this field is, if it has several. */
  reveal?(field: string): void
  /** Earlier applications that a new one may repeat: the user sees them before it is sent. */
  similar?(): Promise<{ id: number }[] | null>
  /** The last question before a new one is sent: false when he would rather not. */
  asks?(): Promise<boolean>
  /** By `create`, which does nothing where the application is there already because the last answer got lost. */
  send(filing: Filing, create: Create): Promise<unknown>
  /** Where approvers add something to a filed one. */
  change?: {
    fault(): Faults | string | undefined
    save(application: Stored, filing: Filing): Promise<unknown>
  }
  /** Tells apart what is typed into several forms on one page. */
  draft?: string
  /** By what its new rows are told apart: see `useDraft`. */
  rows?: RowNames
  /** Whoever leaves it goes on later where he was. */
  waits?: boolean
  /** It also takes files. */
  files?: boolean
  /** At most so many pictures. */
  pictureLimit?: number
  /** Templates of what is applied for, in place of the type's; `form.workflow.start()` asks for them anew. */
  templates?(): Promise<Template[] | undefined>
  noTemplate?: string
  /** Whoever gets a copy hears nothing of it. */
  silent?: boolean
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
  const workflow = useWorkflow(kind.type, kind.templates)
  const pictures = ref<Upload[]>([])
  const files = ref<Upload[]>([])
  const id = props.eid ?? props.id
  const edit = !isSameCode(props.type, formMode.show) && !isSameCode(props.etype, formMode.show)
  const isEdited = !!id && edit && !!kind.change

  function takeUploads({ imageList, attachment }: Stored) {
    pictures.value = uploadsOf(imageList)
    files.value = uploadsOf(attachment)
  }

  if (!id && kind.copied) {
    takeUploads(kind.copied)
    Object.assign(kind.fields, kind.fieldsOf(kind.copied))
  }
  const draft = id
    ? useDraft(isEdited ? kind.fields : {}, `application ${id}`, { rows: kind.rows })
    : useDraft(
        reactive({ typed: kind.fields, pictures, files, workflow: workflow.chosen }),
        kind.draft ?? (kind.copied ? `copy of ${kind.copied.id}` : ''),
        { waits: kind.waits },
      )

  const create = createOnce(kind)

  /** The filed application; a new one needs its workflow instead. */
  const filed = useRecord(async () => (id ? kind.load({ id }) : void workflow.start()))
  watch(
    () => filed.data as Stored | undefined,
    (application) => {
      if (!application) return
      takeUploads(application)
      if (isEdited) draft.refill(() => Object.assign(kind.fields, kind.fieldsOf(application)))
      void process.load(application.processId)
    },
    { flush: 'sync' },
  )

  const repeated = shallowRef<{ rows: { id: number }[]; answer(goOn: boolean): void }>()

  async function mayRepeat() {
    const rows = await kind.similar?.()
    if (!rows?.length) return true
    const goesOn = await new Promise<boolean>((answer) => (repeated.value = { rows, answer }))
    repeated.value = undefined
    return goesOn
  }

  /** The server has it: there is no draft to keep. */
  const sent = ref(false)

  const { wrong, isRight } = useFaults(() => {
    const fault = (isEdited ? kind.change! : kind).fault() ?? {}
    return typeof fault === 'string' ? { form: fault } : fault
  }, kind.reveal)

  /** Nothing once the user has read why it was not sent. */
  const newest = async () => kind.fieldsOf(await kind.load({ id: id! }))
  const sub = posting({ draft, newest: isEdited ? newest : undefined }, async () => {
    const application = filed.data as Stored | undefined
    if (application && !isEdited) return toast('该申请提交后不能修改')
    if (!isRight()) return
    const fault = !application && (await workflow.fault(kind.noTemplate))
    if (fault) return toast(fault)
    if (!application && !((await mayRepeat()) && (await (kind.asks?.() ?? true)))) return
    await send(application).finally(showLoading())
    sent.value = true
    const answer = application ? '编辑' : '新增'
    if (props.ispage) page.close(answer)
    return answer
  })

  async function send(application?: Stored) {
    await uploaded()
    const filing = {
      ...workflow.filing,
      oldId: kind.copied?.id ?? ('' as const),
      img: uploadsText(pictures.value, 'id', 'path') || (kind.noPictures ?? ''),
      ...(kind.files && { attachment: uploadsText(files.value, 'id', 'path', 'name') }),
    }
    if (application) await kind.change!.save(application, filing)
    else await kind.send(filing, create)
  }

  /** For `defineExpose`. */
  const offers: EmbeddedForm = { init: filed.renew, sub, newgettemplate: process.reload, draft }

  return reactive({
    type: kind.type,
    filed,
    isNew: !id,
    /** Its lines can be changed, though it has been filed. */
    isEdited,
    /** It stands alone on its page. */
    isPage: props.ispage && props.eid === undefined,
    canSend: edit && props.ebtn && (!id || !!kind.change),
    takesFiles: kind.files,
    pictureLimit: kind.pictureLimit ?? 20,
    silent: kind.silent,
    pictures,
    files,
    workflow,
    process,
    repeated,
    draft,
    sent,
    wrong,
    sub,
    offers,
  })
}
