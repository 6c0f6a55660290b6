/*
 * Runs the materials' API calls as different members and checks what is listed, refused and
 * changed as a result. The tests work on the seeded records, so names, prices and ids in them must
 * match the seeds, and the records are reset before each test. Most tests look up a material by
 * its exact name, send it back with changes and read it again, or read the style that uses it.
 * Refusals are compared by their full message, so rewording one breaks a test.
 */
import { beforeEach, expect, test } from 'vitest'
import * as problemApi from '@/api/office/problemApi'
import { categoryGetDetail } from '@/api/styles/styleApi'
import * as api from '@/api/styles/styleMaterialApi'
import type { MaterialFields } from '@/domain/styles/materials/material'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { roles } from '../../people/roles'
import { startAfresh } from '../../records'
import { positions } from '../../warehouse/positions'
import { purchaseLines } from '../../warehouse/purchases/purchases'

const { administrator, keeper, purchaser } = memberIds
const denimName = '斜纹牛仔布XW1086'
/**
 * One page large enough to hold the seeded records, so that paging hides nothing.
 */
const everything = { currentPage: 1, pageSize: 99 }

// The tests convert, remove and rename seeded records; without this they would depend on their
// order.
beforeEach(startAfresh)

/**
 * The list matches parts of names, so the exact one is picked afterwards. Despite the ! the result
 * can be undefined, and the first test relies on that.
 */
const named = async (name: string) =>
  (await api.modelList({ ...everything, templateName: name })).data.find(({ templateName }) => templateName === name)!

/**
 * Makes a form from a listed material. The list shows pictures under /static/, while the form
 * expects the bare path, so the prefix is taken off; otherwise saving would not leave img as it
 * was.
 */
const asSent = ({ id, ...material }: Awaited<ReturnType<typeof named>>, changes: Partial<MaterialFields> = {}) =>
  ({ ...material, img: material.img.replace('/static/', ''), priceImg: '', id, ...changes }) as MaterialFields & {
    id: number
  }

test('a candidate for a replacement is no material until it is converted, and then stays one', async () => {
  as(purchaser)
  const name = '精梳棉汗布YF3108'
  expect(await named(name)).toBeUndefined()
  const { data } = await api.majorsReplaceList({ ...everything, status: 2 })
  expect(data).toMatchObject([{ templateName: name, replaceableTemplateName: '精梳棉汗布JM3201' }])
  await api.majorsSetNormal({ ids: data[0].id })
  expect(await named(name)).toMatchObject({ status: 0, supplierName: '远帆纺织', price: 39 })
  // The status is 0 by now and no longer that of a candidate, so open refuses a second conversion.
  await expect(api.majorsSetNormal({ ids: data[0].id })).rejects.toBe('只有未转状态的替换物料才能操作')
  // Deleting a converted one only clears its status: it leaves the list of replacements, and the
  // next lines find it among the materials with its price of 39.
  await api.majorsReplaceDelete({ id: data[0].id })
  expect((await api.majorsReplaceList({ ...everything, templateName: name })).data).toEqual([])
  expect(await named(name)).toMatchObject({ price: 39 })
})

test('what lies in stock is counted as it was; all else can be changed, and pushed into the styles', async () => {
  as(administrator)
  const denim = await named(denimName)
  expect(denim).toMatchObject({ isUsed: 1, isMajorTest: 1, usedCategoryNum: expect.stringContaining('JY2058-Q') })
  // The administrator is refused as well, because the stock check knows no exception by right.
  const recounted = api.updataModel(asSent(denim, { receiveWay: 1 }))
  await expect(recounted).rejects.toBe('该物料已有库存，不能修改计量单位和收货方式')
  await api.updataModel(asSent(denim, { price: 31.5 }))
  expect(await named(denimName)).toMatchObject({ price: 31.5, img: denim.img })
  const priceInStyle = async () =>
    (await categoryGetDetail({ id: 3 })).listMajors.find(({ templateId }) => templateId === denim.id)!.price
  // Saving a new price changes the material alone. The style keeps 28.5 until
  // categoryMajorsUpdatePrice pushes 31.5 into it.
  expect(await priceInStyle()).toBe(28.5)
  await api.categoryMajorsUpdatePrice({ templateId: denim.id, price: 31.5 })
  expect(await priceInStyle()).toBe(31.5)
})

test('what was bought keeps its unit and supplier; until then its styles follow the supplier', async () => {
  as(administrator)
  const jersey = await named('精梳棉汗布JM3201')
  // Both changes must meet the purchase check. The stock check comes first in update, so this also
  // relies on the jersey having no stock.
  for (const changes of [{ unit: 1 }, { supplier: 3 }])
    await expect(api.updataModel(asSent(jersey, changes))).rejects.toBe(
      '该物料已有采购，不能修改供应商和计量单位，可以复制为新物料',
    )
  // With its purchase lines gone the supplier may change, and update carries the new one into the
  // bill lines that named the old one.
  purchaseLines.all(({ templateId }) => templateId === jersey.id).forEach(({ id }) => purchaseLines.remove(id))
  await api.updataModel(asSent(jersey, { supplier: 3 }))
  const { listMajors } = await categoryGetDetail({ id: 1 })
  expect(listMajors.find(({ templateId }) => templateId === jersey.id)).toMatchObject({ supplier: 3 })
})

test('a garment part has its new name wherever it stands, and stays while it is used', async () => {
  as(administrator)
  const { data } = await api.commonCodeList({ type: 2 })
  const part = data.find(({ value }) => value === '袖口')!
  await api.commonCodeUpdate({ ...part, value: '袖克夫' })
  // Parts are stored as comma-separated names and not as ids, so a rename has to reach into each
  // list, here of a material and of a warehouse position.
  expect(await named('树脂纽扣NK1120')).toMatchObject({ part: '门襟,袖克夫' })
  expect(positions.find(({ position }) => position === 'M-02-01')?.part).toBe('前门襟,门襟,袖克夫,领口')
  await expect(api.commonCodeDelete({ id: part.id })).rejects.toBe('该部位已在使用，不能删除，可以禁用')
})

test('whoever may not see prices gets none', async () => {
  as(keeper)
  await expect(named(denimName)).rejects.toBe('您没有此操作的权限')
  // Gives the keeper's role the list but no right to see prices, which sets the two rights apart.
  roles.get(4).codes = ['majorsManage']
  const denim = await named(denimName)
  expect(denim.number).toBeGreaterThan(0)
  // The keys must be absent; an undefined or empty price would still show that something was held
  // back.
  expect(denim).not.toHaveProperty('price')
  expect(denim).not.toHaveProperty('priceImg')
})

test('failed tests and problems warn of a material, and stand in the register', async () => {
  as(administrator)
  // Three materials are asked for and two come back, as the third has nothing against it. The
  // jersey has a problem but no failed test, the denim has both.
  expect(await problemApi.majorsProblemNotifyList({ templateIds: '1,2,3' })).toMatchObject([
    { templateName: '精梳棉汗布JM3201', designItemList: [], problemList: [{ content: expect.any(String) }] },
    { templateName: denimName, designItemList: ['是否不掉色'], problemList: [{ content: expect.any(String) }] },
  ])
  const [{ name, purchaseOrderId, detailId, majorsTemplateId: refId }] = await problemApi.getMajors({
    purchaseCode: 'CG1002',
  })
  // The pictures are sent as JSON text; "[]" stands for none.
  const problem = { type: 1, refId, content: '抽丝', img: '[]' } as const
  await problemApi.purchaseProblemRecordAdd({ ...problem, purchaseOrderId, detailId })
  const [registered] = await problemApi.majorsList({ ...everything, name })
  expect(registered).toMatchObject({ content: '抽丝', orderId: 'CG1002', refId })
  // Type 0 asks for failed tests, so the jersey, which has only problems, must not appear.
  const failing = await problemApi.majorsSumList({ ...everything, problemType: 0 })
  expect(failing.map(({ templateName }) => templateName)).toEqual([denimName])
})

test('packaging is told apart by name, use and class; what is used keeps its unit and class', async () => {
  as(administrator)
  const { data: found } = await api.materialList({ ...everything, classId: 1 })
  expect(found).toMatchObject([{ className: '包装袋', brandNameList: ['锦云', '云裳'] }])
  // The id is taken out so that the bag can be sent as a new one, with the same name, use and
  // class as the one that exists.
  const { id, ...bag } = { ...found[0], img: '' }
  // The two codes differ: 10000 answers the exact double, 200 the bag that differs in type and is
  // therefore accepted.
  expect(await api.materialAdd(bag)).toMatchObject({ code: 10000 })
  expect(await api.materialAdd({ ...bag, type: 2 })).toMatchObject({ code: 200 })
  const recounted = api.materialUpdata({ ...bag, id, unit: 0 })
  await expect(recounted).rejects.toBe('该包材已有采购或库存，不能修改计量单位')
  await expect(api.materialClassDelete({ id: 1 })).rejects.toBe('该分类已有包材，不能删除')
  // The bag can still lose its approval although it is used; that touches neither unit nor class.
  await api.materialCancelExamine({ ids: id })
  expect((await api.materialList({ id })).data[0].examineStatus).toBe(0)
})
