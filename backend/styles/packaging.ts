// The company's packaging.
import * as api from '@/api/styleMaterialApi'
import { packagingCode } from '@/domain/codes/warehouseLabels'
import { isSameCode } from '@/domain/options'
import type { ListedPackaging, Packaging, PackagingFields } from '@/domain/styles/packaging'
import { pageOf, Records } from '../records'
import { Refusal } from '../refusal'
import { offerCodes } from '../scannable'
import { answer, type Sent } from '../server'
import { day, now } from '../time'
import { brands } from './brands'
import { numberIn, pictureAt } from './formFields'
import { classesBelow, classesFrom, packagingClasses } from './packagingClasses'

/**
 * Fills in what most rows share and lets `more` replace it. consultPriceStatus and examineStatus
 * are texts here, while type, unit and isEnable are numbers, so strict comparisons have to use the
 * right kind.
 */
const packaging = (
  name: string,
  classId: number,
  price: number,
  swatch: string,
  more: Partial<Packaging> = {},
): Omit<Packaging, 'id'> => ({
  name,
  classId,
  price,
  img: `/static/majors/${swatch}`,
  type: 0,
  unit: 5,
  brandId: '1',
  size: '',
  consultPriceStatus: '12',
  memo: '',
  isEnable: 0,
  examineStatus: '1',
  createTime: `${day(-80)} 14:00:00`,
  ...more,
})

/**
 * The courier bag has examineStatus '0', the same as newly added packaging, and an empty brandId,
 * which means no brand is named.
 */
export const packagings = new Records<Packaging>(() => [
  packaging('自封袋30*40', 1, 0.18, 'dfe7ec', { brandId: '1,2', size: 'S,M,L' }),
  packaging('锦云吊牌', 2, 0.25, 'c8a15a'),
  packaging('快递袋38*52', 3, 0.32, '8d9499', { type: 2, brandId: '', examineStatus: '0' }),
])

// Built anew whenever the function is called, so packaging added later is offered too. Nothing is
// filtered out: packaging that is switched off keeps its code.
offerCodes(() => packagings.all().map(({ id, name }) => ({ title: `包材 ${name}`, text: packagingCode(id) })))

/**
 * Adds the names that the list shows without storing them, so a renamed class or brand appears at
 * once. An empty brandId is handled apart, because splitting it would give one empty id instead of
 * none.
 */
export const listed = (each: Packaging): ListedPackaging => ({
  ...each,
  className: packagingClasses.get(each.classId).name,
  brandNameList: each.brandId ? each.brandId.split(',').map((id) => brands.get(id).name) : [],
})

answer(api.materialList, (sent) => {
  const { id, name = '', type, brandId, classId, consultPriceStatus } = sent
  // An empty or missing filter accepts every record. Otherwise the sent text is compared as a
  // code, since some of the kept values are numbers and some are texts.
  const fits = (asked: string | undefined, value: string | number) => !asked || isSameCode(asked, value)
  const found = packagings
    .all((each) => fits(id, each.id) && fits(type, each.type) && fits(consultPriceStatus, each.consultPriceStatus))
    .filter((each) => each.name.includes(name) && (!brandId || each.brandId.split(',').includes(brandId)))
    .filter((each) => !classId || classesFrom(Number(classId)).includes(each.classId))
  // Filtering is finished before the page is cut, so pages are filled with matches only. A class
  // filter of 3 takes in its subclass 4, and brand 1 matches the list '1,2' by whole entries, not
  // by part of the text.
  return pageOf(found, sent).map(listed)
})

/**
 * Reads and checks a request for adding as well as for editing. States and creation time are not
 * part of the result, so an edit keeps them.
 */
function fieldsOf(sent: Sent<PackagingFields>): Omit<Packaging, 'id' | 'isEnable' | 'examineStatus' | 'createTime'> {
  const classId = packagingClasses.get(sent.classId).id
  const type = Number(sent.type) as Packaging['type']
  const isSame = (each: Packaging) => each.name === sent.name && each.type === type && each.classId === classId
  // Packaging counts as the same if name, type and class all agree. The record being edited is
  // passed over by its id, as it would otherwise collide with itself whenever these three stay as
  // they were.
  if (packagings.find((each) => isSame(each) && !isSameCode(each.id, sent.id))) throw new Refusal('已有相同包材', 10000)
  const { name, brandId = '', size = '', consultPriceStatus = '', memo = '' } = sent
  // The price goes through numberIn and the unit through Number.
  const [price, unit, img] = [numberIn(sent.price), Number(sent.unit), pictureAt(sent.img)]
  return { name, type, classId, unit, price, img, brandId, size, consultPriceStatus, memo }
}

answer(
  api.materialAdd,
  (sent) => {
    // Packaging starts switched on and not yet reviewed. The states follow the spread, so they are
    // set here whatever fieldsOf returns.
    packagings.add({ ...fieldsOf(sent), isEnable: 0, examineStatus: '0', createTime: now() })
    return null
  },
  'materialAdd',
)

answer(
  api.materialUpdata,
  (sent) => {
    // fieldsOf runs to its end before Object.assign writes anything, so a refused edit leaves the
    // record untouched.
    Object.assign(packagings.get(sent.id), fieldsOf(sent))
    return null
  },
  'materialUpdate',
)

/** All of them, or none. */
const change =
  (changes: Partial<Packaging>) =>
  ({ ids }: { ids: string }) => {
    // All ids are turned into records in a pass of their own before the first one is changed. The
    // changes are bound when the call is registered, so one function serves the four calls below.
    const chosen = ids.split(',').map((id) => packagings.get(id))
    chosen.forEach((each) => Object.assign(each, changes))
    return null
  }

// isEnable runs against its name: 0 means switched on and 1 switched off.
answer(api.materialSetEnable, change({ isEnable: 0 }), 'materialSetEnable')
answer(api.materialSetUnable, change({ isEnable: 1 }), 'materialSetUnable')
// Reviewing and taking the review back write '1' and '0' as texts, the form the records keep.
answer(api.materialExamine, change({ examineStatus: '1' }), 'materialExamine')
answer(api.materialCancelExamine, change({ examineStatus: '0' }), 'materialCancelExamine')

answer(
  api.materialBatchDelete,
  ({ ids }) => {
    ids.split(',').forEach((id) => packagings.remove(id))
    return null
  },
  'materialDelete',
)

answer(
  api.materialClassDelete,
  ({ id }) => {
    // The sent id is exchanged for the record's own, which is what parentId and classId are
    // compared with.
    const { id: classId } = packagingClasses.get(id)
    // A class can go only when it is empty, and subclasses are looked at first. Class 3 is refused
    // because of 4 and class 1 because of the zip bag, whereas 4 has neither and can be removed.
    // This keeps `listed` from looking up a class that no longer exists.
    if (classesBelow(classId).length) throw new Refusal('该分类还有下级分类，不能删除')
    if (packagings.find((each) => each.classId === classId)) throw new Refusal('该分类已有包材，不能删除')
    packagingClasses.remove(classId)
    return null
  },
  'materialClassDelete',
)
