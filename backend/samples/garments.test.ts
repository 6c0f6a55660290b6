/*
 * Drives the sample garment API as different members and checks who may move a garment, where it
 * ends up and what the refusals say. A test usually reads a garment's row first, because the row
 * carries the record id that the next move has to name; a row read before a move is refused
 * afterwards as late. The signed-in member is shared state: as() sets him, and find leaves the
 * administrator signed in. So the order of find and as() decides who acts. Some tests call pass
 * and endRecord directly to set up a chain of holders without going through rights.
 */
import { beforeEach, expect, test } from 'vitest'
import { divertToSampleCloth } from '@/api/production/productionApi'
import * as api from '@/api/sampleApi'
import { userStatus } from '@/domain/people/user'
import type { SampleGarment } from '@/domain/samples/garment'
import { blankHandOn, handedOn, taken } from '@/domain/samples/handingOn'
import { as } from '../../tests/member'
import { preProductionSamples } from '../production/puttingOut/preProductionSamples'
import { toDos } from '../approvals/toDos'
import { memberIds, members } from '../people/accounts'
import { leave } from '../people/leaving'
import { startAfresh } from '../records'
import { skus } from '../styles/styles'
import { lenderOf } from './garmentMoves'
import { endRecord, factory, garments, holderName, pass, person } from './garments'

const { administrator, worker, merchandiser, patternMaker, purchaser, designer } = memberIds
const everything = { currentPage: 1, pageSize: 99 }
/**
 * At the start 3001 lies in the store, and 3002 is with the designer, who has it from the
 * administrator.
 */
const [stored, withDesigner] = [3001, 3002]

// Tests move garments, let members leave and change their status, so each begins with fresh
// records.
beforeEach(startAfresh)

/**
 * Signs in the administrator and leaves him signed in; call as() afterwards if somebody else is to
 * act. A deleted garment gives undefined.
 */
async function find(id: number) {
  as(administrator)
  return (await api.clothesListBySample({ ...everything, id })).data[0]
}

/**
 * The line carries the record id of the row given, so a row from before the last move is refused.
 */
const take = (garment: SampleGarment) =>
  api.sampleClothesRecordBatchGet({ jsonStr: JSON.stringify([taken(garment, '')]) })
const handOn = (garment: SampleGarment, to: object) =>
  api.clothesBatchTransferTo({ jsonStr: JSON.stringify([handedOn(garment, { ...blankHandOn(), ...to })]) })
const giveBack = ({ id, recordId }: SampleGarment) => api.returnRecord({ sampleClothesId: id, id: recordId, status: 2 })
const giveToLender = ({ id, recordId }: SampleGarment) =>
  api.returnRecordToPerson({ sampleClothesId: id, id: recordId, userId: '', status: 2 })

test('a garment has one holder, and only he gives it back', async () => {
  const garment = await find(withDesigner)
  expect(garment).toMatchObject({ currentUser: '唐雨欣', orgName: '设计部', stockStatus: 2 })
  // The administrator is still signed in from find, and the garment is with the designer.
  await expect(giveBack(garment)).rejects.toBe('只能归还自己的样衣')
  as(designer)
  await expect(take(garment)).rejects.toBe('不能领取自己的样衣YY003002')
  await expect(handOn(garment, { currentUser: designer })).rejects.toBe('样衣YY003002已经在唐雨欣手中')
  await giveBack(garment)
  expect(await find(withDesigner)).toMatchObject({ currentUser: '', stockStatus: 0, recordId: '' })
})

test('what was borrowed from a colleague goes back to him, and waits until he receives it', async () => {
  const garment = await find(withDesigner)
  as(designer)
  await giveToLender(garment)
  as(administrator)
  const waiting = await api.sampleClothesWaitRecList(everything)
  const back = waiting.find(({ id }) => id === withDesigner)!
  expect(back.currentUser).toBe('周敏')
  // It is his already but not received, so the refusal sends him to receive it instead of calling
  // it his own.
  await expect(take(back)).rejects.toContain('请到“我的样衣”接收')
  await api.sampleClothesRecordBatchRec({ ids: String(back.recordId) })
  // The same row still serves, as receiving keeps the record. The chain was administrator,
  // designer and is cut back to the administrator, before whom there is nobody.
  await expect(giveToLender(back)).rejects.toBe('该样衣没有出借人，请归还样衣库')
  const { selfListNum, selfListRecNum } = await api.sampleClothesSelfListCount()
  // One garment has gone from waiting to held, so one fewer waits than before.
  expect([selfListNum, selfListRecNum]).toEqual([1, waiting.length - 1])
})

test('whoever has garments to receive reads which, until none is left', async () => {
  const told = () =>
    toDos.find(({ subject, toUserId, status }) => subject === '样衣' && toUserId === purchaser && !status)
  const toBuyer = async (id: number) => handOn(await find(id), { currentUser: purchaser })
  for (const id of [stored, withDesigner, 3003]) await toBuyer(id)
  // The newest garment comes first. Three moves share one open to-do, whose text is rewritten.
  expect(told()?.content1).toBe('YY003003、YY003002、YY003001')
  as(purchaser)
  const waiting = await api.sampleClothesWaitRecList(everything)
  await api.sampleClothesRecordBatchRec({ ids: String(waiting[0].recordId) })
  expect(told()?.content1).toBe('YY003002、YY003001')
  // find runs before take and signs in the administrator, so it is he who takes the garment away
  // from the purchaser, and the purchaser's to-do shrinks.
  await take(await find(withDesigner))
  expect(told()?.content1).toBe('YY003001')
  await handOn(await find(stored), { currentUser: designer })
  expect(told()).toBeUndefined()
})

test('what somebody was to receive who has left is received by his successor, and goes back to its giver', async () => {
  // Puts the garment in the designer's hands directly, so that she is the lender further down.
  pass(garments.get(stored), person(designer))
  const garment = await find(stored)
  as(designer)
  await handOn(garment, { currentUser: purchaser })
  leave(members.get(purchaser))
  expect(toDos.find(({ toUserId, subject }) => toUserId === administrator && subject === '样衣')).toMatchObject({
    content1: expect.stringContaining('YY003001'),
    status: 0,
  })
  // The successor has the same record with its holder replaced, not a new one. The chain therefore
  // reads designer, administrator, and the garment goes back to the designer.
  const handed = await find(stored)
  await api.sampleClothesRecordBatchRec({ ids: String(handed.recordId) })
  await giveToLender(handed)
  expect((await find(stored)).currentUser).toBe('唐雨欣')
})

test('who has a garment back gives it to the one who had lent it to him', async () => {
  const garment = await find(withDesigner)
  as(merchandiser)
  await take(garment)
  const lent = await find(withDesigner)
  // find has signed in the administrator in between, so the merchandiser has to come back before
  // giving.
  as(merchandiser)
  await giveToLender(lent)
  const back = await find(withDesigner)
  expect(back.currentUser).toBe('唐雨欣')
  as(designer)
  members.get(administrator).status = userStatus.left
  // The designer gives on what she has not yet received, which is allowed. The refusal changes
  // nothing, so the same row works again once the lender is present.
  await expect(giveToLender(back)).rejects.toBe('周敏已离职，请归还样衣库')
  members.get(administrator).status = userStatus.present
  await giveToLender(back)
  expect((await find(withDesigner)).currentUser).toBe('周敏')
})

// In the first case the second turn of the designer cuts the chain to administrator, designer. In
// the second the factory is skipped; in the third nobody but a factory comes before the holder.
test.each([
  ['who has it again', [person(administrator), person(designer), person(patternMaker), person(designer)], '周敏'],
  ['after a factory', [person(designer), factory(2), person(merchandiser)], '唐雨欣'],
  ['from a factory alone', [factory(2), person(merchandiser)], undefined],
])('the lender is who lent it first: %s', (_case, way, name) => {
  const garment = garments.get(stored)
  way.forEach((holder) => pass(garment, holder))
  const lender = lenderOf(garment)
  expect(lender && holderName(lender)).toBe(name)
  // Back in the store the old chain ends, so the purchaser has the garment from nobody although
  // others had it before.
  endRecord(garment)
  pass(garment, person(purchaser))
  expect(lenderOf(garment)).toBeUndefined()
})

test('a factory and a member with the same number are told apart', async () => {
  await handOn(await find(stored), { type: 2, factoryId: 2 })
  const held = async (userType: number) =>
    (await api.clothesListBySample({ ...everything, currentUser: worker, userType })).data.map(({ id }) => id)
  // The same number is asked for once as a factory and once as a member: the garment just handed
  // on shows up under the factory alone.
  expect([await held(1), await held(0)]).toEqual([[3003, stored], []])
})

test('who had a garment and who took it from him stands in the record of borrowings', async () => {
  as(merchandiser)
  const filter = { num: '', sampleNum: '', currentUser: '', userType: '', borrowUser: '', borrowUserType: '' } as const
  const { data } = await api.listBorrowedRecord({ ...filter, ...everything, createTimeStart: '', createTimeEnd: '' })
  expect(data.map(({ sampleNum, currentUser, nextUserName }) => [sampleNum, currentUser, nextUserName])).toEqual([
    ['YY003005', '许文静', '周敏'],
    ['YY003002', '周敏', '唐雨欣'],
  ])
})

test('each piece of a pre-production sample becomes a garment of the sample room', async () => {
  as(merchandiser)
  const sample = preProductionSamples.find(({ handleStatus }) => !handleStatus)!
  // Two pieces have to give two garments, both in the size of the sample's SKU.
  sample.quantity = 2
  await divertToSampleCloth({ ids: String(sample.id) })
  const made = garments.all(({ preProductionSampleId }) => preProductionSampleId === sample.id)
  expect(made.map(({ size }) => size)).toEqual([skus.get(sample.skuId).size, skus.get(sample.skuId).size])
})

test('nothing that somebody has is deleted', async () => {
  as(administrator)
  // One of the two could be deleted, but the one in somebody's hands stops the whole request; the
  // next line proves that the other is still there.
  await expect(api.sampleClothesBatchDelete({ ids: `${stored},${withDesigner}` })).rejects.toContain('唐雨欣手中')
  expect(await find(stored)).toBeTruthy()
  await api.sampleClothesDelete({ id: stored })
  expect(await find(stored)).toBeUndefined()
})

test('only those who have or had a garment and the sample room write its remark', async () => {
  const write = () => api.sampleClothesUpdateMemo({ id: withDesigner, memo: '领口偏大' })
  as(merchandiser)
  await expect(write()).rejects.toBe('您没有此操作的权限')
  // find signs in the administrator, so the merchandiser is put back before take runs. From then
  // on he has the garment and may write.
  await take(await find(withDesigner).finally(() => as(merchandiser)))
  await write()
  // She had the garment until it was taken from her, and a past record is enough.
  as(designer)
  await write()
  expect(garments.get(withDesigner).memo).toBe('领口偏大')
})

test('without the right nobody looks into the sample room or moves what others have', async () => {
  const garment = await find(withDesigner)
  as(purchaser)
  await expect(api.clothesListBySample(everything)).rejects.toBe('您没有此操作的权限')
  as(merchandiser)
  // He is not the holder, so the rights of the sample room are asked for before the receiver is
  // looked at.
  await expect(handOn(garment, { currentUser: merchandiser })).rejects.toBe('您没有此操作的权限')
})
