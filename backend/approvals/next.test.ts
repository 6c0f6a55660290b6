/*
 * Checks that open to-dos stay with the people whose turn it is. Each test starts from fresh
 * records, hands work on with tellNext or a real request, and reads through waiting who still has
 * an open to-do for that record. The first test changes roles and lets somebody leave; the second
 * names a person and then ends the turn.
 */
import { expect, test } from 'vitest'
import { commitPurchase } from '@/api/styles/styleApi'
import { as } from '../../tests/member'
import { memberIds, members } from '../people/accounts'
import { acting } from '../people/acting'
import { leave } from '../people/leaving'
import { startAfresh } from '../records'
import { styles } from '../styles/styles'
import { endTurn, passTurnsOn, stations, tellNext } from './next'
import { toDos } from './toDos'

const { administrator, office, purchaser, designer, patternMaker } = memberIds
const waiting = (id: number) =>
  toDos.all(({ refId, status }) => refId === id && !status).map(({ toUserId }) => toUserId)

test('what waits for all who hold a right waits for those who hold it now, once for each', () => {
  startAfresh()
  // Nobody is named, so the to-dos remember the right, without which passTurnsOn would skip them.
  tellNext({ subject: '', title: '', right: 'assetApplyApproval' }, 1, '', acting(office))
  const before = waiting(1)
  expect(before).toEqual(expect.arrayContaining([administrator, office]))
  members.get(office).roleIds = [2]
  members.get(patternMaker).roleIds = [1]
  passTurnsOn()
  // The pattern maker takes the place of the office. Both lists are sorted, so only who is in them
  // counts, and a double entry would fail.
  const holders = before.map((id) => (id === office ? patternMaker : id))
  expect(waiting(1).sort()).toEqual(holders.sort())
  leave(members.get(patternMaker))
  expect(waiting(1).sort()).toEqual(holders.filter((id) => id !== patternMaker).sort())
})

test('who may take something on hears of it, until it is the turn of somebody else or of nobody', async () => {
  startAfresh()
  const { id } = styles.find(({ kind }) => kind === 'design')!
  as(administrator)
  await commitPurchase({ categoryId: id })
  expect(waiting(id)).toContain(purchaser)
  tellNext(stations.purchase, id, '', acting(purchaser), [designer])
  expect(waiting(id)).toEqual([designer])
  endTurn(stations.purchase, id, acting(designer))
  expect(waiting(id)).toEqual([])
})
