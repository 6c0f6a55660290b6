// The ways that applications take through the company, for each kind of application.
import { getCcUser, wfTemplateGetNodes, wfTemplateTemplateList } from '@/api/finance/reimbursementApi'
import { applicationType, type ApplicationType } from '@/domain/approvals/application'
import { memberIds } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { successorsOf } from '../people/users'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, toAll } from '../server'

interface Template {
  id: number
  tenantId: number
  type: ApplicationType
  /** Only for this business of the type. */
  business?: string
  name: string
  version: string
  nodes: { name: string; people: number[] }[]
  /** Who gets a copy, unless the applicant chooses others. */
  copied: number[]
  /** Who does what has been approved. */
  doers: number[]
}

const template = (
  type: ApplicationType,
  name: string,
  nodes: Record<string, number[]>,
  copied: number[] = [],
  doers: number[] = [],
): Omit<Template, 'id'> => ({
  tenantId: 1,
  type,
  name,
  version: '1',
  nodes: Object.entries(nodes).map(([node, people]) => ({ name: node, people })),
  copied,
  doers,
})

const { keeper, purchaser, accountant } = memberIds

export const templates = new Records<Template>(() => [
  template(applicationType.assets, '大额资产采购', { 行政审核: [6], 董事会审批: [] }),
  template(applicationType.reimbursement, '日常报销', { 行政审核: [6], 总经理审批: [1] }, [accountant], [accountant]),
  template(applicationType.payment, '付款审批', { 总经理审批: [1], 财务复核: [accountant] }, [], [accountant]),
  template(applicationType.offShelf, '下架出库审批', { 总经理审批: [1], 仓库确认: [9] }, [6], [keeper]),
  template(applicationType.assets, '资产采购审批', { 行政审核: [6], 总经理审批: [1] }, [9], [purchaser]),
  template(applicationType.borrowing, '借样衣审批', { 总经理审批: [1], 仓库确认: [9] }, [12], [keeper]),
  template(applicationType.wages, '工资结算审批', { 行政审核: [6], 总经理审批: [1] }, [accountant], [accountant]),
  template(applicationType.returning, '样衣归还审批', { 仓库确认: [9, 1], 跟单确认: [11] }, [12], [keeper]),
  template(applicationType.material, '工厂补料审批', { 跟单审核: [11], 总经理审批: [1] }, [6], [keeper, purchaser]),
  template(applicationType.style, '款式流程审批', { 跟单审核: [11], 总经理审批: [1] }, [9], [purchaser]),
  {
    ...template(applicationType.style, '取消与重下单审批', { 跟单审核: [11], 总经理审批: [1] }, [9], [purchaser]),
    business: '1',
  },
])

/** A node has the same id in the template and in every process that passes it. */
export const nodesOf = ({ id, version, nodes }: Template) =>
  nodes.map(({ name, people }, index) => ({
    nodeId: id * 100 + index + 1,
    nodeName: name,
    nodePerson: successorsOf(people).join(','),
    sort: index + 1,
    version,
  }))

/** A template of the caller's own company. */
export function templateOf(id: string | number, { member }: Caller) {
  const found = templates.get(id)
  if (found.tenantId !== member?.tenantId) throw new Refusal('数据不存在')
  return found
}

/** Those of one of its businesses, or those of all others. */
export const templatesFor = (type: number, { member }: Caller, business?: string) =>
  templates
    .all((each) => each.type === type && each.business === business && each.tenantId === member?.tenantId)
    .map(({ id, name }) => ({ id, name }))

answer(wfTemplateTemplateList, ({ type }, caller) => templatesFor(Number(type), caller), toAll)

answer(
  wfTemplateGetNodes,
  ({ templateId }, caller) => (templateId ? nodesOf(templateOf(templateId, caller)) : []),
  toAll,
)

answer(getCcUser, ({ templateId }, caller) => templateOf(templateId, caller).copied.map((id) => ({ id })), toAll)
