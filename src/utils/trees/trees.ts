// What is asked of a tree by a node's id.
import type { Code } from '@/domain/options'
import { treeRows, type TreeNode } from './treeRows'

const findNode = (tree: TreeNode[], id: Code, children = 'child', label = 'name') =>
  treeRows(tree, { idKey: 'id', rangeKey: label, children }).find((row) => row.id === String(id))

/** The label of a node; nothing when there is none. */
export const getTreeDataName = (tree: TreeNode[], id: Code, children?: string, label?: string) =>
  findNode(tree, id, children, label)?.name ?? ''

/** The way from the root down to a node: the ids, or with another mode the names as one text. */
export function getTreeDataAllName(tree: TreeNode[], id: Code, mode?: 1): Code[] | ''
export function getTreeDataAllName(tree: TreeNode[], id: Code, mode: 2): string
export function getTreeDataAllName(tree: TreeNode[], id: Code, mode = 1) {
  const row = findNode(tree, id)
  if (!row) return ''
  const path = [...row.parents, row.source]
  return mode === 1 ? path.map((node) => node.id) : path.map((node) => node.name).join('/')
}
