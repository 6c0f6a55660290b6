/*
 * Two members take turns at the newest supplier to show that a save built on an outdated read is
 * refused, while one built on a fresh read goes through and keeps both changes. The watch is
 * switched on once for the file, and the records start afresh before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { supplierList, updataSupplier } from '@/api/partners/supplierApi'
import type { Supplier } from '@/domain/partners/supplier'
import { as } from '../tests/member'
import './all'
import { refuseBlindChanges } from './blindChanges'
import { memberIds } from './people/accounts'
import { startAfresh } from './records'

const { administrator, platform } = memberIds

refuseBlindChanges()
beforeEach(startAfresh)

const newest = async () => (await supplierList({ name: '', currentPage: 1, pageSize: 1 }))[0]
const save = (supplier: Supplier, changes: Partial<Supplier>) => updataSupplier({ ...supplier, ...changes })

test('who sends a whole record that a colleague has changed since he read it is refused', async () => {
  as(administrator)
  const mine = await newest()
  as(platform)
  await save(await newest(), { phone: '13612345678' })
  as(administrator)
  // `mine` still holds the old phone, so sending it whole would undo what `platform` has just
  // saved.
  await expect(save(mine, { contacts: '方小顺' })).rejects.toMatch('同事刚才修改过')
  await save(await newest(), { contacts: '方小顺' })
  expect(await newest()).toMatchObject({ phone: '13612345678', contacts: '方小顺' })
})
