// Which way a new application goes through the company, and who gets a copy.
import { reactive, watch } from 'vue'
import { getCcUser, wfTemplateGetNodes, wfTemplateTemplateList } from '@/api/finance/reimbursementApi'
import type { ApplicationType, Filing } from '@/domain/approvals/application'
import { approverList, faultInNodes, type TemplateNode } from '@/domain/approvals/process'

export type Workflow = ReturnType<typeof useWorkflow>

export interface Template {
  id: number
  name: string
}

/** `own` asks for templates that go before those of the type: what is applied for can have some. */
export function useWorkflow(type: ApplicationType, own?: () => Promise<Template[] | undefined>) {
  let starts = 0
  const workflow = reactive({
    templates: [] as Template[],
    templateId: '' as number | '',
    nodes: [] as TemplateNode[],
    /** Who gets a copy: ids, joined by ",". */
    copied: '',
    sendMessage: 1 as 0 | 1,

    /** Offers the templates and chooses the first one. */
    async start() {
      const mine = ++starts
      Object.assign(workflow, { templates: [], templateId: '' })
      const before = await own?.()
      const templates = before?.length ? before : await wfTemplateTemplateList({ type })
      if (mine !== starts) return
      workflow.templates = templates
      workflow.templateId = templates[0]?.id ?? ''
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
      const { nodes, copied, templateId, sendMessage } = workflow
      const wfExamineVos = JSON.stringify(approverList(nodes, copied))
      return { wfExamineVos, templateId, version: nodes[0]?.version ?? '', sendMessage }
    },
  })

  /** The template whose nodes are there. */
  let shown: number | '' = ''

  async function showNodes() {
    const { templateId } = workflow
    if (!templateId) {
      workflow.nodes = []
      shown = ''
      return
    }
    const [nodes, people] = await Promise.all([wfTemplateGetNodes({ type, templateId }), getCcUser({ templateId })])
    if (templateId !== workflow.templateId) return
    Object.assign(workflow, { nodes, copied: people.map(({ id }) => id).join(',') })
    shown = templateId
  }
  watch(() => workflow.templateId, showNodes)

  return workflow
}
