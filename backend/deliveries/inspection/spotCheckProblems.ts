// The tree of problems that spot checks name.
import * as api from '@/api/production/productionOrderApi'
import { Refusal } from '../../refusal'
import { answer } from '../../server'
import { branchOf, spotCheckProblems } from './spotChecks'

/**
 * A blank name is refused; any other is returned just as it was typed, outer spaces included.
 */
const named = (name: string) => {
  if (!name.trim()) throw new Refusal('请输入问题名称')
  return name
}

answer(
  api.spotCheckProblemAdd,
  ({ name, sort, parentId }) => {
    // The text -1 stands for the top of the tree and has no record. Any other parent is looked up
    // and its id stored.
    const isTop = parentId === '-1'
    spotCheckProblems.add({
      name: named(name),
      sort: Number(sort) || 0,
      parentId: isTop ? -1 : spotCheckProblems.get(parentId).id,
    })
  },
  'spotCheckReasonManage',
)
// The parent isn't among the fields written, so a problem keeps its place in the tree and only its
// order among its siblings can change.
answer(
  api.spotCheckProblemUpdate,
  ({ id, name, sort }) => void Object.assign(spotCheckProblems.get(id), { name: named(name), sort: Number(sort) || 0 }),
  'spotCheckReasonManage',
)

/** Checks keep the names that they were given. */
answer(
  api.spotCheckProblemDelete,
  ({ id }) => branchOf(spotCheckProblems.get(id).id).forEach((each) => spotCheckProblems.remove(each)),
  'spotCheckReasonManage',
)
