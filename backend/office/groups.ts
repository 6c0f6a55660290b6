// Groups of colleagues.
import { groupAdd, groupDelete, groupList, groupUpdate } from '@/api/office/taskApi'
import { idsOf } from '@/domain/approvals/process'
import { groupTypes, type Group, type ListedGroup } from '@/domain/office/group'
import { hasLeft, memberIds, nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { colleaguesIn, workmateOf } from '../people/users'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent, toAll } from '../server'

/**
 * Keeps groups as flat records linked by parentId and tells them as a tree, with ids turned into
 * names. Adding and updating share fieldsOf, which checks the people sent and passes on only the
 * fields that were sent.
 */
const { keeper, inspector, merchandiser } = memberIds

/**
 * groupUsers holds ids joined by commas. The parentId 2 of the last group means the second one,
 * 仓库组, so the order of these entries matters.
 */
export const groups = new Records<Group>(() => [
  {
    type: groupTypes.styles,
    name: '款式组',
    director: merchandiser,
    groupUsers: `${merchandiser},16`,
    parentId: '',
  },
  { type: groupTypes.tasks, name: '仓库组', director: keeper, groupUsers: `${keeper},${inspector}`, parentId: '' },
  { type: groupTypes.tasks, name: '收货小组', director: inspector, groupUsers: `${inspector}`, parentId: 2 },
])

/** Whoever has left the company gets nothing through his groups. */
const listed = (group: Group): ListedGroup => ({
  ...group,
  directorName: nameOf(group.director),
  userList: idsOf(group.groupUsers)
    .map(Number)
    .filter((id) => !hasLeft(id))
    .map((id) => ({ id, username: nameOf(id) })),
  child: groups.inOrder(({ parentId }) => parentId === group.id).map(listed),
})

answer(
  groupList,
  ({ type }) => groups.inOrder((each) => !each.parentId && each.type === Number(type)).map(listed),
  toAll,
)

/** What is not sent stays. */
function fieldsOf({ name, director, groupUsers }: Partial<Sent<Group>>, caller: Caller) {
  // A missing name passes here and leaves the old one, while a blank one is refused. groupAdd
  // turns a missing name into '' to have it refused as well.
  if (name?.trim() === '') throw new Refusal('请输入组名')
  return {
    ...(name && { name }),
    ...(director !== undefined && { director: colleaguesIn(director, caller, workmateOf)[0] ?? ('' as const) }),
    ...(groupUsers !== undefined && { groupUsers: colleaguesIn(groupUsers, caller, workmateOf).join() }),
  }
}

answer(
  groupAdd,
  ({ type, parentId, ...sent }, caller) => {
    const parent = parentId ? groups.get(parentId) : undefined
    const blank = { name: '', director: '' as const, groupUsers: '' }
    // A subgroup takes the type of its parent, whatever type was sent.
    const kind = parent?.type ?? (Number(type) as Group['type'])
    groups.add({
      ...blank,
      ...fieldsOf({ ...sent, name: sent.name ?? '' }, caller),
      type: kind,
      parentId: parent?.id ?? '',
    })
  },
  'taskGroupAdd',
)

answer(
  groupUpdate,
  ({ id, ...sent }, caller) => void Object.assign(groups.get(id), fieldsOf(sent, caller)),
  'taskGroupAdd',
)

answer(
  groupDelete,
  ({ id }) => {
    // Subgroups left without their parent would appear in no list, since groupList reaches them
    // only through it.
    if (groups.find(({ parentId }) => parentId === Number(id))) throw new Refusal('请先删除下级分组')
    groups.remove(id)
  },
  'taskGroupAdd',
)
