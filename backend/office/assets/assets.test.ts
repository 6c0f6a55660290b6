import { beforeEach, expect, test } from 'vitest'
import { assetAllotAdd } from '@/api/office/assetAllotApi'
import { assetAdd, assetCommonList } from '@/api/office/assetApi'
import { as } from '../../../tests/member'
import '../../all'
import { startAfresh } from '../../records'
import { assets } from './assets'

beforeEach(() => {
  startAfresh()
  as(1)
})

const scissors = { type: '0', classId: '7', name: '电剪', storeArea: '3', companyId: '3', quantity: '' }
const add = (more = {}) => assetAdd({ ...scissors, ...more } as never)

test('a number that somebody has typed is not given again', async () => {
  const next = assets.all()[0].id + 2
  await add({ code: `ZC${String(next).padStart(6, '0')}` })
  await add()
  await add()
  const codes = assets.all().map(({ code }) => code)
  expect(new Set(codes).size).toBe(codes.length)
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
  expect(await assetCommonList({ currentPage: 1, pageSize: 100 } as never)).toHaveLength(assets.all().length)
})
