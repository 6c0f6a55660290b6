// Marks that lists are narrowed by: some hold for everybody, some for the user who set them.
import { tagCommonList } from '@/api/sampleApi'
import { categoryFollow, categorySetTemplate } from '@/api/styles/styleApi'
import { categoryFollowCollect, categorySetCover, purchasedCategorySetCover } from '@/api/styles/styleMaterialApi'
import type { Style } from '@/domain/styles/style'
import { listRights, listsOf } from '@/domain/styles/styleRights'
import { memberIds } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { Records } from '../records'
import { answer, byRecord, demand } from '../server'
import { styles } from './styles'

const { administrator, designer } = memberIds

interface Tag {
  id: number
  userId: number
  name: string
  /**
   * Ids of the styles that carry the tag. A style can be under several tags, and rowFor joins
   * their names with commas.
   */
  categoryIds: number[]
}

/** Everybody's own tags. */
const tags = new Records<Tag>(() => [
  { userId: administrator, name: '秋季主推', categoryIds: [2, 3] },
  { userId: designer, name: '待改版', categoryIds: [4] },
])

/**
 * Both the owner and the style must match, so nobody sees or filters by the tags of somebody else.
 */
export const tagsOf = (user: number, style: number) =>
  tags.all(({ userId, categoryIds }) => userId === user && categoryIds.includes(style)).map(({ name }) => name)

// Without a member the comparison is with undefined, which equals no userId, and the list is
// empty.
answer(
  tagCommonList,
  (_sent, { member }) => tags.all(({ userId }) => userId === member?.id).map(({ id, name }) => ({ id, name })),
  ['categoryList', 'orderNotice', 'categoryMyselfDraft', 'purchasedCategoryList', 'purchasedCategoryMyselfDraftList'],
)

/**
 * Gives back a new list and leaves the old one alone, so the caller has to store the result. From
 * 3 and 5, flipping 5 leaves 3; flipping 5 again brings it back at the end.
 */
const flip = (users: number[], user: number) =>
  users.includes(user) ? users.filter((each) => each !== user) : [...users, user]

function demandMark(caller: Caller, style: Style, mark: 'follow' | 'template' | 'cover') {
  // A style can stand on several lists, each with its own right for a mark. They are gathered for
  // demand; a list that has none for this mark adds nothing.
  demand(caller, ...listsOf(style).flatMap((list) => listRights[list][mark] ?? []))
}

answer(
  categoryFollow,
  ({ categoryId }, caller) => {
    const style = styles.get(categoryId)
    demandMark(caller, style, 'follow')
    style.followers = flip(style.followers, caller.member!.id)
  },
  byRecord,
)

answer(
  categoryFollowCollect,
  ({ categoryId }, { member }) => {
    const style = styles.get(categoryId)
    // Kept per user like the followers, so collecting a style changes nothing in the lists of
    // others.
    style.collectors = flip(style.collectors, member!.id)
  },
  byRecord,
)

answer(
  categorySetTemplate,
  ({ id }, caller) => {
    const style = styles.get(id)
    demandMark(caller, style, 'template')
    // Holds for everybody. The lists test for exactly 1, so the mark has to stay 0 or 1 and not
    // become true or false.
    style.isTemplate = style.isTemplate ? 0 : 1
  },
  byRecord,
)

/**
 * Serves designs and purchased styles alike: the kind isn't checked here, as the rights come from
 * the lists the style is on.
 */
function setCover({ id }: { id: string }, caller: Caller) {
  const style = styles.get(id)
  demandMark(caller, style, 'cover')
  style.isCover = style.isCover ? 0 : 1
}

answer(categorySetCover, setCover, byRecord)
answer(purchasedCategorySetCover, setCover, byRecord)
