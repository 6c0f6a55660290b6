// What can be done with a style in its list. Some of it needs a dialog, which the page opens.
import { categoryCheckChengfenAd, commitPurchase } from '@/api/styles/styleApi'
import { confirmMaterial, updateDocumentExamineInfo } from '@/api/styles/styleMaterialApi'
import { rowActions, type RowAction } from '@/components/actions/actions'
import type { PagedList } from '@/components/lists/usePagedList'
import type { Id } from '@/domain/id'
import { enabling, openOrDone } from '@/domain/states'
import { partsWithoutMaterial } from '@/domain/styles/materials/billOfMaterials'
import { draftStatuses, goneStyle, styleStatuses } from '@/domain/styles/style'
import type { StyleDetail } from '@/domain/styles/styleDetail'
import type { StyleRow } from '@/domain/styles/styleList'
import { openPage } from '@/platform/pages/navigation'
import { ask, deleting, toastSuccess, type Looks } from '@/utils/messages'
import { existence } from '@/utils/permission'
import { sendOnce } from '@/utils/sending/sendOnce'
import type { ListedKind } from './styleKinds'

type Opens = (style: StyleRow) => unknown

interface Dialogs {
  finalReview: Opens
  newNumber: Opens
  sizes: Opens
}

/**
 * The kind passed in decides which calls are sent and, for the rights taken from it, who sees an
 * action. isPurchased alone switches the entries and wordings that differ between designs and
 * purchased styles, so a new difference belongs in the same branches.
 */
export function useStyleActions(
  { calls, rights, isPurchased, type }: ListedKind,
  list: PagedList<StyleRow>,
  dialogs: Dialogs,
) {
  /** The phone makes new styles only: nobody shall take the empty form for the style that he tapped. */
  const form: Pick<RowAction<StyleRow>, 'asks' | 'opens'> = {
    asks: ([{ num }]) => ask('已有的款式不能在手机上修改。要新增一个款式吗?', num),
    // The list is renewed when openPage comes back with something truthy. A page left without a
    // result leaves the list as it stands, and the user keeps his place.
    async opens() {
      if (await openPage('pages/categoryManagement/patternAdd')) void list.renew()
    },
  }

  /** What the style lacks is told before it passes. */
  async function mayPass([{ id, name }]: StyleRow[]) {
    const { listMajors = [] } = await calls.detail({ id })
    const question = partsWithoutMaterial(listMajors).length
      ? '当前款式物料的部位中存在有款式颜色没有启用物料的数据，您确定继续操作吗？'
      : `确认${name}通过初审?`
    // A no to the first question ends here, so the composition check is not even requested.
    if (!(await ask(question, ''))) return false
    // A truthy answer of the check passes without a second question. With a falsy one the user
    // decides, and his answer becomes the result.
    return (await categoryCheckChengfenAd({ id })) || ask('该款式的成分信息未填写，您确定要继续审核吗?', '')
  }

  /** After a lost answer the style itself tells whether it was done. */
  const told =
    (isDone: (style: StyleDetail) => boolean = () => true) =>
    async ({ id }: { id: Id }) =>
      [await calls.detail({ id })].filter(isDone)
  // Reads the style anew and gives a list of one style if its status is goneStyle, else an empty
  // list. isOff and isOn work the same way on isEnable, so each needs a fresh detail call.
  const isGone = told(({ status }) => status === goneStyle)
  const isOff = told(({ isEnable }) => isEnable === enabling.off)
  const isOn = told(({ isEnable }) => isEnable === enabling.on)

  // Builds the question from verb and name: for 作废 a design is asked about with 是否作废 before its
  // name and a question mark, a purchased style with 作废 alone.
  const asks =
    (verb: string, looks?: Looks) =>
    ([{ name }]: StyleRow[]) =>
      ask(`${isPurchased ? '' : '是否'}${verb}${name}?`, '', looks)

  // Gives the reason why a step is barred, or undefined where it may go on. An orderNum of 3 or
  // '3' bars it; 0, null or a missing one (NaN) does not.
  const ordered =
    (plan: string) =>
    ([{ orderNum }]: StyleRow[]) =>
      Number(orderNum) ? `该款式已有采购单，不能${plan}` : undefined
  // Shared by 删除 and 审核作废, so that both refuse an ordered style with the same words.
  const keepsIt = ordered('作废或删除，可以禁用')

  /** A design that is void is deleted as well; of a purchased style the user decides that. */
  async function annul([{ id, name }]: StyleRow[]) {
    // Voiding has to succeed before anything is deleted: if this call throws, neither the question
    // nor the removal follows.
    await sendOnce(calls.annul, { id }, isGone)
    // For a design the condition is false at once and the removal follows unasked. A no for a
    // purchased style leaves it void but not deleted, and the message says just that.
    if (isPurchased && !(await ask(`删除${name}?`, '已作废', deleting))) return toastSuccess('已作废')
    await sendOnce(calls.remove, { id }, isGone)
    // The menu entry for this has no text of its own to say, because the outcome differs: a design
    // reports 已作废 although it was removed too.
    toastSuccess(isPurchased ? '已删除' : '已作废')
  }

  // Defined once and placed twice: at the head of the list for purchased styles, after the reviews
  // for designs.
  const sizes: RowAction<StyleRow> = { text: '尺码表', right: rights.sizes, opens: ([style]) => dialogs.sizes(style) }

  const first: RowAction<StyleRow>[] = [
    {
      text: '修改',
      // categoryEdit is enough in each status, categoryExtendEdit until the style is final. It is
      // a function of the row, since the second right depends on the status.
      fits: ({ status }) =>
        existence('categoryEdit') || (existence('categoryExtendEdit') && status !== styleStatuses.final),
      ...form,
    },
    { text: '审核修改', right: 'categoryUpdate', fits: ({ status }) => status === styleStatuses.final, ...form },
  ]

  /** The phone can't change what was bought ready, either. */
  const reviewed: RowAction<StyleRow> = {
    text: '审核修改',
    right: 'purchasedCategoryUpdate',
    fits: ({ status }) => status === styleStatuses.final,
    asks: ([{ num }]) => ask('外采款式的资料请在电脑上修改。要查看它的资料吗?', num),
    // Leads to the detail page and not to the empty form, so nothing is renewed on return.
    opens: ([{ id }]) => openPage('pages/categoryManagement/categoryDetail', { ids: id, type }),
  }

  const handOver: RowAction<StyleRow> = {
    text: '移交采购',
    right: 'categoryCommitPurchase',
    // A row without designTransfer counts as not yet handed over and gets the button.
    fits: ({ designTransfer }) => designTransfer !== openOrDone.done,
    calls: ([{ id }]) => commitPurchase({ categoryId: id }),
    says: '已提交采购',
  }

  // The first ones become buttons of the card: what takes a style away stands last.
  return rowActions<StyleRow>(list, [
    ...(isPurchased ? [sizes, reviewed] : first),
    {
      text: '初审',
      right: rights.check,
      due: true,
      // A draft can already have the status of the first review. The second condition keeps it
      // from being passed before it is handed in.
      fits: ({ status, isDraft }) => status === styleStatuses.firstReview && isDraft !== draftStatuses.draft,
      asks: mayPass,
      calls: ([{ id }]) => sendOnce(calls.check, { id, status: 1 }, told()),
      says: '已初审',
    },
    {
      text: '终审',
      right: rights.finalCheck,
      due: true,
      fits: ({ status }) => status === styleStatuses.finalReview,
      opens: ([style]) => dialogs.finalReview(style),
    },
    {
      text: '资料已审核',
      right: rights.documents,
      // A missing status also shows the button; the same holds for the packaging below.
      fits: ({ documentExamineStatus }) => documentExamineStatus !== 1,
      calls: ([{ id }]) => updateDocumentExamineInfo({ categoryId: id }),
      says: '审核成功',
    },
    {
      text: '包材审核',
      right: rights.packaging,
      fits: ({ materialExamineStatus }) => materialExamineStatus !== 1,
      calls: ([{ id }]) => confirmMaterial({ categoryId: id }),
      says: '审核成功',
    },
    ...(isPurchased ? [] : [sizes]),
    {
      text: '禁用',
      undoes: 'takesBack',
      right: rights.disable,
      // Exact opposite of the condition of 启用, so a row fits one of the two. A row without
      // isEnable counts as enabled.
      fits: ({ isEnable }) => isEnable !== enabling.off,
      calls: ([{ id }]) => sendOnce(calls.disable, { id }, isOff),
      says: '已禁用',
    },
    {
      text: '启用',
      right: rights.enable,
      fits: ({ isEnable }) => isEnable === enabling.off,
      calls: ([{ id }]) => sendOnce(calls.enable, { id }, isOn),
      says: '已启用',
    },
    {
      text: '款号修改',
      right: rights.renumber,
      fault: ordered('修改款号'),
      opens: ([style]) => dialogs.newNumber(style),
    },
    ...(isPurchased ? [] : [handOver]),
    {
      text: '删除',
      undoes: 'deletes',
      right: rights.remove,
      fault: keepsIt,
      asks: asks('删除', deleting),
      calls: ([{ id }]) => sendOnce(calls.remove, { id }, isGone),
      says: '已删除',
    },
    { text: '审核作废', undoes: 'takesBack', right: rights.annul, fault: keepsIt, asks: asks('作废'), calls: annul },
  ])
}
