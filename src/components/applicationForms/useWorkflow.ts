// Which way a new application goes through the company, and who gets a copy.
import { reactive, watch } from 'vue'
import { getCcUser, wfTemplateGetNodes, wfTemplateTemplateList } from '@/api/finance/reimbursementApi'
import type { ApplicationType, Filing } from '@/domain/approvals/application'
import { approverList, faultInNodes, type TemplateNode } from '@/domain/approvals/process'
import { joinIds } from '@/utils/lists'

export type Workflow = ReturnType<typeof useWorkflow>

export interface Template {
  id: number
  name: string
}

/** `own` asks for templates that go before those of the type: what is applied for can have some. */
export function useWorkflow(type: ApplicationType, own?: () => Promise<Template[] | undefined>) {
  let starts = 0
  /** What the user has chosen himself, for the form's draft: copies by template. */
  const chosen = reactive({
    templateId: '' as number | '',
    copied: {} as Record<string, string>,
    sendMessage: 1 as 0 | 1,
  })
  const workflow = reactive({
    chosen,
    templates: [] as Template[],
    nodes: [] as TemplateNode[],
    /** Who gets a copy by the template. */
    usual: '',

    /** The first one, unless he has chosen another. */
    get templateId(): number | '' {
      const { templates } = workflow
      return (templates.find(({ id }) => id === chosen.templateId) ?? templates[0])?.id ?? ''
    },
    set templateId(id) {
      chosen.templateId = id
    },

    /** Who gets a copy: ids, joined by ",". */
    get copied(): string {
      return chosen.copied[workflow.templateId] ?? chosen.copied[''] ?? workflow.usual // '': chosen before it had come
    },
    set copied(ids) {
      chosen.copied[workflow.templateId] = ids
    },

    async start() {
      const mine = ++starts
      workflow.templates = []
      const before = await own?.()
      const templates = before?.length ? before : await wfTemplateTemplateList({ type })
      if (mine === starts) workflow.templates = templates
    },

    /** What stops an application from being sent; what has not come before is asked for once more. */
    async fault(noTemplate = '请选择流程') {
      if (!workflow.templates.length) {
        await workflow.start()
        if (workflow.templateId) return '请核对审核流程' // nobody has seen it yet
      }
      if (!workflow.templateId) return noTemplate
      if (shown !== workflow.templateId) await showNodes()
      return faultInNodes(workflow.nodes)
    },

    get filing(): Pick<Filing, 'wfExamineVos' | 'templateId' | 'version' | 'sendMessage'> {
      const { nodes, copied, templateId } = workflow
      const wfExamineVos = JSON.stringify(approverList(nodes, copied))
      return { wfExamineVos, templateId, version: nodes[0]?.version ?? '', sendMessage: chosen.sendMessage }
    },
  })

  /** The template whose nodes are there. */
  let shown: number | '' = ''

  async function showNodes() {
    const { templateId } = workflow
    shown = ''
    Object.assign(workflow, { nodes: [], usual: '' })
    if (!templateId) return
    const [nodes, people] = await Promise.all([wfTemplateGetNodes({ type, templateId }), getCcUser({ templateId })])
    if (templateId !== workflow.templateId) return
    Object.assign(workflow, { nodes, usual: joinIds(people) })
    shown = templateId
  }
  watch(() => workflow.templateId, showNodes)

  return workflow
}
