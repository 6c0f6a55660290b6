// New designs: their numbers, and what the form sends.
import { categoryColorLogo } from '@/api/sampleApi'
import { categorySave } from '@/api/styles/styleApi'
import * as api from '@/api/styles/styleMaterialApi'
import { size } from '@/domain/styles/form/sizesAndColors'
import { digitsOf } from '@/domain/styles/form/styleNumber'
import type { SentBillLine } from '@/domain/styles/materials/billOfMaterials'
import type { SentCraft } from '@/domain/styles/steps'
import { blankNotes, coloursIn, goneStyle, type StyleNotes } from '@/domain/styles/style'
import { brands } from '../brands'
import { pictureAt, picturesIn } from '../formFields'
import { Records } from '../records'
import { Refusal } from '../refusal'
import { answer } from '../server'
import { saveBill } from './materials/billsOfMaterials'
import { materials } from './materials/materials'
import { saveCrafts } from './steps/crafts'
import { styleClasses } from './styleClasses'
import { ordersOf } from './styleLists'
import { newStyle, styles } from './styles'

/** A number is unique within its store; once a style is ordered, everywhere: orders and tags know it by that alone. */
export const numberTaken = (num: string, store: number, except?: number) =>
  styles.find(
    (each) =>
      each.categoryNum === num &&
      (each.brandId === store || ordersOf(each).length > 0) &&
      each.status !== goneStyle &&
      each.id !== except,
  )

answer(api.verifyExistNumber, ({ brandId, num }) => {
  const taken = numberTaken(num, Number(brandId))
  if (taken) throw new Refusal(`${num} 已被 ${taken.name} 使用`, 10000)
})

answer(api.categoryGetMaxNum, () => {
  const serials = styles.all(({ kind }) => kind === 'design').map(({ categoryNum }) => Number(digitsOf(categoryNum)))
  return Math.max(...serials) + 1
})

answer(api.categoryValidateCreateNum, ({ brandId }) => {
  if (!brands.get(brandId).identifer) throw new Refusal('该店铺未设置款号前缀')
})

export const sizeGroups = size.map(({ title }, place) => ({ id: place + 1, name: title }))

answer(api.categorySizeGroupCommonList, () => sizeGroups)

/** The woven labels of the stores. */
const logos = new Records<{ id: number; brandId: number; logoName: string; logoImg: string }>(() =>
  ['锦云织唛', '云裳织唛'].map((logoName, place) => ({
    brandId: place + 1,
    logoName,
    logoImg: '/static/majors/c8a15a',
  })),
)

answer(categoryColorLogo, ({ store, color }) => {
  const logo = logos.find(({ brandId }) => brandId === Number(store))
  return logo && color ? color.split(',').map((each) => ({ color: each, logoMngId: logo.id })) : []
})

answer(api.categoryUsingList, ({ categoryId }) =>
  (JSON.parse(styles.get(categoryId).notes.logos || '[]') as { color: string; refId: number }[]).map((each) => {
    const { logoName, logoImg } = logos.get(each.refId)
    return { ...each, logoName, logoImg }
  }),
)

function notesIn(sent: Partial<StyleNotes>) {
  const names = Object.keys(blankNotes) as (keyof StyleNotes)[]
  for (const pictures of [sent.detailImg, sent.attach]) picturesIn(pictures)
  return Object.fromEntries(names.map((name) => [name, sent[name] ?? blankNotes[name]]))
}

answer(
  categorySave,
  (sent, caller) => {
    const { num, name, brandId, categoryClass, ksxxKsys, size: sizes, steps, majorsList, img } = sent
    const store = brands.get(brandId).id
    if (!num) throw new Refusal('请输入款号')
    if (numberTaken(num, store)) throw new Refusal('该店铺已有相同款号')
    const classes = (JSON.parse(categoryClass) as number[]).map((id) => styleClasses.get(id).id)
    const bill = JSON.parse(majorsList || '[]') as SentBillLine[]
    for (const { templateId } of bill) materials.get(templateId)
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
    const crafts = saveCrafts(made.id, JSON.parse(steps || '[]') as SentCraft[])
    saveBill(made.id, bill, crafts, caller)
    return made.id
  },
  ['categoryDraftEdit', 'categoryEdit', 'categoryExtendEdit', 'categoryUpdate'],
)
