/*
 * Calls the client's own api functions against the backend and checks what the ledger of assets
 * accepts, refuses and remembers. The tests change shared records, so each of them starts from
 * fresh ones, signed in as the administrator, and none relies on another. Several read the stored
 * records directly after a call, to see the effect as well as the answer.
 */
import { beforeEach, expect, test } from 'vitest'
import { assetAllotAdd } from '@/api/office/assetAllotApi'
import { assetAdd, assetAddStock, assetCommonList, assetUpdate } from '@/api/office/assetApi'
import { assetApplyAdd, assetApplyUpdate } from '@/api/office/assetApplyApi'
import { assetSettleAdd } from '@/api/office/assetSettleApi'
import { assetState } from '@/domain/office/asset'
import { blankDisposal } from '@/domain/office/assetMoves'
import { blankRequest, requestKind } from '@/domain/office/assetRequest'
import { as } from '../../../tests/member'
import '../../all'
import { startAfresh } from '../../records'
import { toDos } from '../../approvals/toDos'
import { memberIds } from '../../people/accounts'
import { assets, isFixed } from './assets'
import { assetRequests, heldOf } from './requests'

const { administrator, factory, foreman } = memberIds

beforeEach(() => {
  startAfresh()
  as(administrator)
})

const scissors = { type: 0, classId: '7', name: '电剪', storeArea: '3', companyId: '3', quantity: '' }
/**
 * Lays the differences over the scissors, so a test names only what matters to it.
 */
const add = (more = {}) => assetAdd({ ...scissors, ...more } as never)

test('a number that somebody has typed is not given again', async () => {
  // Aims at the number that the asset after the next one would get. If the newest id is 10, asset
  // 11 is typed in as ZC000012; asset 12 then finds its own number taken and moves on to ZC000013,
  // which in turn pushes asset 13 to ZC000014.
  const next = assets.all()[0].id + 2
  await add({ code: `ZC${String(next).padStart(6, '0')}` })
  await add()
  await add()
  const codes = assets.all().map(({ code }) => code)
  expect(new Set(codes).size).toBe(codes.length)
})

test('whoever decides on a request reads what is asked for by now', async () => {
  const { id: assertId } = assets.find(({ quantity }) => Number(quantity) > 5)!
  const line = { ...blankRequest, type: requestKind.receive, assertId, applyUserId: administrator, quantity: '2' }
  await assetApplyAdd({ jsonStr: JSON.stringify([line]) })
  const { id } = assetRequests.all()[0]
  await assetApplyUpdate({ ...line, id, quantity: '5', imgs: '', attachments: '' })
  const open = toDos.all(({ refId, status, title }) => refId === id && !status && title === '资产领用待审核')
  // As a set, equal texts fall together, so one entry means that the open to-dos all speak of 5. A
  // to-do still naming 2 would add a second entry, and having none at all would fail as well.
  expect(new Set(open.map(({ content1 }) => content1))).toEqual(new Set([expect.stringMatching(' 5')]))
})

test('what colleagues have of it comes back before it is disposed of; then nothing is added', async () => {
  const scissors = assets.find((asset) => !isFixed(asset) && heldOf(asset) > 0)!
  const disposal = {
    ...blankDisposal,
    assertId: scissors.id,
    settleDate: '2026-05-01',
    settleType: 0,
    settleUserId: administrator,
  }
  // A function, because the same disposal is tried twice: first while colleagues hold some, then
  // after their requests are gone.
  const dispose = () => assetSettleAdd({ jsonStr: JSON.stringify([disposal]) })
  await expect(dispose()).rejects.toMatch('在同事手中')
  // What is held is told by the requests, so removing them stands for everything having come back.
  assetRequests.all(({ assertId }) => assertId === scissors.id).forEach(({ id }) => assetRequests.remove(id))
  await dispose()
  await expect(assetAddStock({ id: scissors.id, quantity: '5' })).rejects.toMatch('已处置')
})

test('whoever is entered as the user of a machine has it', async () => {
  const machine = assets.find((asset) => isFixed(asset) && asset.assetStatus === assetState.inUse)!
  // The form sends files and answers as text, so these replace the arrays of the stored machine
  // that is spread before them.
  const files = { imgs: '', img: '', attachments: '', assistItemDetailStr: '[]' }
  await assetUpdate({ ...machine, ...files, usingCompanyUserId: foreman } as never)
  // Reads the object found before the update, which works because the update changes the stored
  // row in place.
  expect(machine.holderId).toBe(19)
  await expect(assetUpdate({ ...machine, ...files, usingCompanyUserId: factory } as never)).rejects.toMatch('本单位')
})

test('a place or a person that is not there is refused, and the list goes on', async () => {
  for (const unknown of ['storeArea', 'companyId', 'companyUserId', 'usingCompanyId', 'classId'])
    await expect(add({ [unknown]: '999' }), unknown).rejects.toBe('数据不存在')
  const { id: assertId, companyId: outCompanyId } = assets
    .all()
    .find(({ assetStatus, companyId }) => companyId && !assetStatus)!
  const line = { assertId, outCompanyId, allotDate: '2026-05-01', inCompanyId: 3 }
  for (const unknown of ['inCompanyId', 'inUserId', 'allotArea', 'allotConfirmUser'])
    await expect(assetAllotAdd({ jsonStr: JSON.stringify([{ ...line, [unknown]: 999 }]) })).rejects.toBe('数据不存在')
  // The list looks up names by id, so a refused entry that had been stored anyway would break it.
  // The page of 100 has to be large enough for the whole ledger.
  expect(await assetCommonList({ currentPage: 1, pageSize: 100 } as never)).toHaveLength(assets.all().length)
})
