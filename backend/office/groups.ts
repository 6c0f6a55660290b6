// Groups of colleagues.
import { groupList } from '@/api/taskApi'
import { idsOf } from '@/domain/approvals/process'
import { groupTypes, type Group, type ListedGroup } from '@/domain/office/group'
import { nameOf } from '../people/accounts'
import { Records } from '../records'
import { answer } from '../server'

const merchandiser = 11

export const groups = new Records<Group>(() => [
  {
    type: groupTypes.styles,
    name: '款式组',
    director: merchandiser,
    groupUsers: `${merchandiser},16`,
    parentId: '',
  },
])

const listed = (group: Group): ListedGroup => ({
  ...group,
  directorName: group.director ? nameOf(group.director) : '',
  userList: idsOf(group.groupUsers).map((id) => ({ id: Number(id), username: nameOf(Number(id)) })),
  child: groups.inOrder(({ parentId }) => parentId === group.id).map(listed),
})

answer(groupList, ({ type }) => groups.inOrder((each) => !each.parentId && each.type === Number(type)).map(listed))
