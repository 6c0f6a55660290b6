// People who are given tasks or order notices together.
import type { CodeOf } from '../options'

export const groupTypes = { tasks: 4, styles: 10 } as const

export interface Group {
  id: number
  type: CodeOf<typeof groupTypes>
  name: string
  /** The member who leads it. */
  director: number | ''
  /** Ids, joined by ",". */
  groupUsers: string
  parentId: number | ''
}

/** As lists answer it: groups can lie in groups. */
export interface ListedGroup extends Group {
  directorName: string
  userList: { id: number; username: string }[]
  child: ListedGroup[]
}

export const allGroups = (groups: readonly ListedGroup[]): ListedGroup[] =>
  groups.flatMap((group) => [group, ...allGroups(group.child ?? [])])
