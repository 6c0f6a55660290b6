// All that is recorded about one style.
import * as styleApi from '@/api/styles/styleApi'
import { coloursText } from '@/domain/styles/style'
import type { StyleDetail, StyleParticipant } from '@/domain/styles/styleDetail'
import { listsOf, seesWholeBill, type StyleList } from '@/domain/styles/styleRights'
import { picturesIn } from '../formFields'
import { nameOf } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { answer, demand } from '../server'
import { shownBill } from './materials/billsOfMaterials'
import { opensStyles } from './rights'
import { sizeGroups } from './styleForm'
import { styles } from './styles'

/** Prices and suppliers are not for everybody who works on a style. */
function billFor(style: number, list: StyleList, { may }: Caller): StyleDetail['listMajors'] {
  // The right to the whole bill depends on the list in which the style stands. Without it, the
  // supplier's details and the prices are taken out of each material altogether, not blanked.
  if (seesWholeBill(list, may)) return shownBill(style)
  return shownBill(style).map(
    ({ supplier: _supplier, price: _price, priceImg: _priceImg, phone: _phone, address: _address, ...rest }) => rest,
  )
}

/**
 * Gathers what is kept in several places of a style into the one answer that the pages for
 * designed, purchased and sample styles share. Each of those answers settles for itself who may
 * ask.
 */
function detail({ id }: { id: string }, caller: Caller): StyleDetail {
  const style = styles.get(id)
  const { name, img, brandId, status, isEnable, notes, extras } = style
  // These two are split off because they are told in another form: the documenter as a name, the
  // attachment as pictures. Left in the rest, they would go out as they are stored.
  const { designDocumenter, paperAttachImg, ...extension } = style.extension
  const { packingMethod, netWeight, additionalWeight, categoryCharacter, orderMemo } = notes
  const lists = listsOf(style)
  // The spreads come first so that the fields below win. The detailImg of the notes, for one, is
  // replaced by the pictures read from it.
  return {
    ...notes,
    ...extras,
    id: style.id,
    name,
    img,
    brandId,
    status,
    isEnable,
    num: style.categoryNum,
    categoryClass: JSON.stringify(style.classes),
    ksxxKsys: coloursText(style.colors),
    size: style.sizes.join(','),
    detailImg: picturesIn(notes.detailImg),
    categoryExtend: {
      ...extension,
      packingMethod,
      netWeight,
      additionalWeight,
      categoryCharacter,
      orderMemo,
      attach: picturesIn(notes.attach),
      paperAttachImg: picturesIn(paperAttachImg),
      designDocumenterName: nameOf(designDocumenter),
      typographerName: nameOf(Number(notes.typographer)),
      carTypographerName: nameOf(Number(notes.carTypographer)),
      sizeGroupName: sizeGroups.find((each) => String(each.id) === notes.sizeGroupId)?.name ?? '',
    },
    listMajors: billFor(style.id, lists[lists.length - 1], caller),
  }
}

/** Reviews and size charts read it, too. */
answer(
  styleApi.categoryGetDetail,
  (sent, caller) => {
    // Reviewers and those who work on size charts reach a style by rights of their own, so these
    // are named here beside the ones for its page.
    demand(
      caller,
      'categoryDetail',
      'categoryDraftDetail',
      'categoryCheck',
      'categoryFinalCheck',
      'categoryDetailToArt',
    )
    return detail(sent, caller)
  },
  [...opensStyles, 'purchasedCategoryUpdate', 'categoryList'],
)

answer(
  styleApi.purchasedCategoryGetDetail,
  (sent, caller) => {
    const [style, draft] = ['purchasedCategoryGetDetail', 'purchasedDraftCategoryGetDetail'] as const
    const reviews = ['purchasedCategoryCheckCategory', 'purchasedCategoryFinalCheck'] as const
    demand(caller, style, draft, ...reviews, 'purchasedCategoryUpdate', 'outCategoryDetailToArt')
    return detail(sent, caller)
  },
  [...opensStyles, 'purchasedCategoryUpdate', 'purchasedCategoryList'],
)

answer(styleApi.sampleCategoryGetDetail, detail, 'categoryDetail')

answer(
  styleApi.categoryParticipantList,
  ({ categoryId }) => {
    // Both people come from the notes, where they are kept as ids in text, hence the conversion
    // before the lookup of the name. Only the second is shown with a colour, the first of the
    // style.
    const { colors, notes } = styles.get(categoryId)
    const { typographer, carTypographer, sample } = notes
    const people: StyleParticipant[] = [
      { userType: 2, userName: nameOf(Number(typographer)), color: '', size: sample },
      { userType: 4, userName: nameOf(Number(carTypographer)), color: colors[0], size: sample },
    ]
    // Someone who is not assigned has no name to show and is left out, so the list may be empty.
    return people.filter(({ userName }) => userName)
  },
  [...opensStyles, 'purchasedCategoryUpdate'],
)

// Answers only whether anything is recorded under minor, not what it says.
answer(styleApi.categoryCheckChengfenAd, ({ id }) => !!styles.get(id).notes.minor, [
  'categoryList',
  'purchasedCategoryList',
])
