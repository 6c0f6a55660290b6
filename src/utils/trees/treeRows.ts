// A tree as one flat list of rows: a branch, what lies below it, then the next one.
import { toRaw } from 'vue'
import { holds } from '../texts/typedTexts'

export type TreeNode = Record<string, any>

/** Under which names the nodes keep their id, their label and the nodes below them. */
interface NodeKeys {
  idKey: string
  rangeKey: string
  children: string
}

export class TreeRow {
  constructor(
    readonly source: TreeNode,
    /** How deep it lies, from 0. */
    readonly rank: number,
    readonly branch: TreeRow | undefined,
    private keys: NodeKeys,
  ) {}

  get name() {
    return String(this.source[this.keys.rangeKey] ?? '')
  }

  /** Ticks are kept by it; a node without an id is known by its label. */
  get id() {
    return String(this.source[this.keys.idKey] ?? this.name)
  }

  /** Nothing lies below it. */
  get lastRank() {
    return !this.source[this.keys.children]?.length
  }

  /** The branches above it, the root first. */
  get branches(): TreeRow[] {
    return this.branch ? [...this.branch.branches, this.branch] : []
  }

  /** The same with their ids and labels alone. */
  get parents(): TreeNode[] {
    const { idKey, rangeKey } = this.keys
    return this.branches.map(({ source }) => ({ [idKey]: source[idKey], [rangeKey]: source[rangeKey] }))
  }
}

/** People who have left carry the status 1. */
export const hasLeft = (node: TreeNode) => Number(node.status) === 1

/** Reads the nodes without watching them, or 10,000 would take too long: a changed tree has to be another list. */
export function treeRows(nodes: TreeNode[], keys: NodeKeys, isLeftOut?: (node: TreeNode) => boolean) {
  const rows: TreeRow[] = []
  const add = (siblings: TreeNode[], rank: number, branch?: TreeRow) => {
    for (const source of siblings) {
      if (isLeftOut?.(source)) continue
      const row = new TreeRow(source, rank, branch, keys)
      rows.push(row)
      if (source[keys.children]?.length) add(source[keys.children], rank + 1, row)
    }
  }
  add(toRaw(nodes), 0)
  return rows
}

export function rowsBelow(rows: TreeRow[], branch: TreeRow) {
  const start = rows.indexOf(branch) + 1
  const end = rows.findIndex(({ rank }, place) => place >= start && rank <= branch.rank)
  return rows.slice(start, end < 0 ? undefined : end)
}

/** The rows with the word in their label, each after the branches above it. */
export const findRows = (rows: TreeRow[], word: string) =>
  word ? rows.flatMap((row) => (holds(row.name, word) ? [...row.branches, row] : [])) : rows

/** The rows that can be seen, with their places. Those of a `peeping` branch are, even if it lies in a folded one. */
export function rowsInView(rows: TreeRow[], unfolded: Set<TreeRow>, peeping: Set<TreeRow>) {
  const isInView = [true] // by rank, below the branches passed last
  return rows.flatMap((row, place) => {
    const inView = isInView[row.rank]
    isInView[row.rank + 1] = unfolded.has(row) && (inView || peeping.has(row))
    return inView ? { row, place } : []
  })
}

/** The ids of the rows whose nodes came with a tick. */
export const markedIds = (rows: TreeRow[]) => new Set(rows.filter(({ source }) => source.checked).map(({ id }) => id))

/** What a picker hands over: the nodes of the ticked rows, once each, with the branches above in place of those below. */
export function chosenNodes(ticked: TreeRow[], children: string) {
  const nodes = new Map<string, TreeNode>()
  for (const { id, source, parents } of ticked) {
    if (source.notOptional || nodes.has(id)) continue
    const node: TreeNode = { ...source, parents }
    delete node[children]
    nodes.set(id, node)
  }
  return [...nodes.values()]
}

/** The same choice with one more or, where it holds that one, without it. */
export function toggled<Each>(chosen: Iterable<Each>, each: Each) {
  const others = new Set(chosen)
  if (!others.delete(each)) others.add(each)
  return others
}

/** Branches named after what their nodes have in common, in the order in which each is first met. */
export function groupBy<Node extends TreeNode>(nodes: Node[], member: string) {
  const groups = new Map<string, Node[]>()
  for (const node of nodes) {
    const name = String(node[member] ?? '')
    const group = groups.get(name)
    if (group) group.push(node)
    else groups.set(name, [node])
  }
  return [...groups].map(([name, children], index) => ({
    name,
    title: name,
    value: index,
    key: index,
    selectable: true,
    children,
  }))
}

const shortNode = ({ id, parentOrg, value, showOrgId, name }: TreeNode) => ({ id, parentOrg, value, showOrgId, name })

/**
 * Finds nodes of a flat list by their names. In place of a node that belongs to another one of the list, that one
 * stands there under the found one's id, with the texts below it that hold the word, too.
 */
export function searchList(list: TreeNode[], word: string, labelName: string): TreeNode[] {
  const byId = new Map([...list].reverse().map((node) => [node.id, node]))
  const hits = list.filter(({ name }) => holds(name, word))
  const owners = hits.flatMap((hit) => {
    const owner = hit.parentOrg === undefined ? undefined : byId.get(hit.parentOrg)
    if (!owner) return []
    const children = (owner.children ?? []).map((child: TreeNode) => ({
      ...shortNode(child),
      children: (child.children ?? []).filter(({ text }: TreeNode) => holds(text, word)),
    }))
    return { ...shortNode(owner), id: hit.id, children: children.filter((child: TreeNode) => child.children.length) }
  })
  const found = owners.length ? owners : hits
  return labelName === 'name' ? found : groupBy(found, labelName)
}
