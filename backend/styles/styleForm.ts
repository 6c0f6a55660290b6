// New designs: their numbers, and what the form sends.
import { categoryColorLogo } from '@/api/sampleApi'
import { categorySave } from '@/api/styles/styleApi'
import * as api from '@/api/styles/styleMaterialApi'
import { size } from '@/domain/styles/form/sizesAndColors'
import { cleanNumber, digitsOf } from '@/domain/styles/form/styleNumber'
import type { SentBillLine } from '@/domain/styles/materials/billOfMaterials'
import { isInUse } from '@/domain/styles/materials/material'
import type { SentCraft } from '@/domain/styles/steps'
import { blankNotes, coloursIn, goneStyle, type Style, type StyleNotes } from '@/domain/styles/style'
import { brands } from '../brands'
import { pictureAt, picturesIn } from '../formFields'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer, toAll } from '../server'
import { saveBill } from './materials/billsOfMaterials'
import { materials } from './materials/materials'
import { editsStyles } from './rights'
import { saveCrafts } from './steps/crafts'
import { giveUsualSteps } from './steps/styleSteps'
import { styleClasses } from './styleClasses'
import { newStyle, styles } from './styles'

/** Another store may have the same number. */
const numberTaken = (num: string, store: number, except?: number) =>
  styles.find(
    ({ id, categoryNum, brandId, status }) =>
      categoryNum === num && brandId === store && status !== goneStyle && id !== except,
  )

/** Codes and tags hold it. */
export function demandFreeNumber(num: string, store: number, except?: number) {
  // An empty number is refused first, with a message of its own, before its characters or other
  // styles are looked at.
  if (!num) throw new Refusal('请输入款号')
  // The number is compared with its cleaned form and refused if they differ, not quietly
  // corrected, so what is saved is exactly what was typed.
  if (num !== cleanNumber(num)) throw new Refusal('款号只能包含字母、数字、"-"和"."')
  // Passing a style's own id as except keeps it from clashing with itself when it is renumbered
  // within its store. Gone styles don't count in numberTaken, so the number of a voided style can
  // be given again.
  if (numberTaken(num, store, except)) throw new Refusal('该店铺已有相同款号')
}

// Lets the form ask early and names the style that holds the number. Saving still runs
// demandFreeNumber, because somebody else may take the number between the question and the save.
answer(
  api.verifyExistNumber,
  ({ brandId, num }) => {
    // The store is turned into a number because numberTaken compares it strictly with brandId; as
    // text it would match no style.
    const taken = numberTaken(num, Number(brandId))
    if (taken) throw new Refusal(`${num} 已被 ${taken.name} 使用`, 10000)
  },
  editsStyles,
)

/** The first one after those of the demonstration. */
const firstSerial = 2067

/** The next that is free: a number that somebody has typed far ahead doesn't shift it. */
answer(
  api.categoryGetMaxNum,
  () => {
    // Designs of every store and status are counted here, gone ones too. A serial can therefore be
    // passed over although demandFreeNumber would accept it for the store at hand.
    const taken = styles.all(({ kind }) => kind === 'design').map(({ categoryNum }) => Number(digitsOf(categoryNum)))
    let serial = firstSerial
    // With 2067, 2068 and 2090 taken, the loop stops at 2069: it fills the first gap and doesn't
    // go on from the highest number.
    while (taken.includes(serial)) serial++
    return serial
  },
  editsStyles,
)

answer(
  api.categoryValidateCreateNum,
  ({ brandId }) => {
    if (!brands.get(brandId).identifer) throw new Refusal('该店铺未设置款号前缀')
  },
  ['categoryList', 'purchasedCategoryList'],
)

/**
 * The id is the place in the size list counted from 1, so reordering that list, or inserting into
 * it, changes which group an id means.
 */
export const sizeGroups = size.map(({ title }, place) => ({ id: place + 1, name: title }))

answer(api.categorySizeGroupCommonList, () => sizeGroups, editsStyles)

/** The woven labels of the stores. */
const logos = new Records<{ id: number; brandId: number; logoName: string; logoImg: string }>(() =>
  ['锦云织唛', '云裳织唛'].map((logoName, place) => ({
    brandId: place + 1,
    logoName,
    logoImg: '/static/majors/c8a15a',
  })),
)

function logosFor(store: number, colours: string[]) {
  // The first label found for the store serves all its colours: two colours give two entries with
  // the same logoMngId. A store without a label gives an empty list.
  const logo = logos.find(({ brandId }) => brandId === store)
  return logo ? colours.map((color) => ({ color, logoMngId: logo.id })) : []
}

// Without a colour the answer is an empty list. Splitting an empty text would give one colour with
// an empty name, and a label for it.
answer(categoryColorLogo, ({ store, color }) => (color ? logosFor(Number(store), color.split(',')) : []), editsStyles)

/** Another store sews in labels of its own. */
export function relabel({ notes, colors }: Style, store: number) {
  // Styles that have no labels noted are left as they are. The others get new text in place, with
  // the label's id under refId, the name that categoryUsingList reads back. A store without a
  // label leaves '[]', which still counts as noted, so a later move can fill it again.
  if (notes.logos)
    notes.logos = JSON.stringify(logosFor(store, colors).map(({ color, logoMngId: refId }) => ({ color, refId })))
}

answer(
  api.categoryUsingList,
  ({ categoryId }) =>
    (JSON.parse(styles.get(categoryId).notes.logos || '[]') as { color: string; refId: number }[]).map((each) => {
      // The style keeps just the label's id for each colour; name and picture are looked up when
      // asked for.
      const { logoName, logoImg } = logos.get(each.refId)
      return { ...each, logoName, logoImg }
    }),
  toAll,
)

function notesIn(sent: Partial<StyleNotes>) {
  const names = Object.keys(blankNotes) as (keyof StyleNotes)[]
  for (const pictures of [sent.detailImg, sent.attach]) picturesIn(pictures)
  // Picks the fields that blankNotes has and drops the rest of the form. A field that is missing
  // or null takes its blank value, so the notes have all their keys; an empty text that was sent
  // stays.
  return Object.fromEntries(names.map((name) => [name, sent[name] ?? blankNotes[name]]))
}

answer(
  categorySave,
  (sent, caller) => {
    const { num, name, brandId, categoryClass, ksxxKsys, size: sizes, steps, majorsList, img } = sent
    const store = brands.get(brandId).id
    // No except is given, since the new style has no id yet. Like the checks of classes and
    // materials below, this comes before styles.add, so a refusal here leaves no half-made style
    // behind.
    demandFreeNumber(num, store)
    const classes = (JSON.parse(categoryClass) as number[]).map((id) => styleClasses.get(id).id)
    const bill = JSON.parse(majorsList || '[]') as SentBillLine[]
    // The bill may have been filled in while a material was still in use, so each line is looked
    // up again. The first one out of use is named in the refusal, even if there are several.
    const gone = bill.map(({ templateId }) => materials.get(templateId)).find((material) => !isInUse(material))
    if (gone) throw new Refusal(`物料${gone.templateName}已删除，请重新选择`)
    const made = styles.add(
      newStyle(
        {
          kind: 'design',
          categoryNum: num,
          name,
          img: pictureAt(img),
          classes,
          brandId: store,
          colors: coloursIn(ksxxKsys),
          sizes: sizes.split(','),
          creatorId: caller.member!.id,
        },
        notesIn(sent),
      ),
    )
    // Crafts need the id of the added style, and the bill needs the saved crafts, so the order is
    // style, crafts, bill.
    const crafts = saveCrafts(made.id, JSON.parse(steps || '[]') as SentCraft[])
    saveBill(made.id, bill, crafts, caller)
    giveUsualSteps(made.id)
    return made.id
  },
  ['categoryDraftEdit', 'categoryEdit', 'categoryExtendEdit', 'categoryUpdate'],
)
