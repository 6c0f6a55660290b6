import { expect, test } from 'vitest'
import { commitPurchase } from '@/api/styles/styleApi'
import { as } from '../../tests/member'
import { acting } from '../people/acting'
import { startAfresh } from '../records'
import { styles } from '../styles/styles'
import { endTurn, stations, tellNext } from './next'
import { toDos } from './toDos'

const [boss, buyer, designer] = [1, 16, 17]
const waiting = (id: number) =>
  toDos.all(({ refId, status }) => refId === id && !status).map(({ toUserId }) => toUserId)

test('who may take something on hears of it, until it is the turn of somebody else or of nobody', async () => {
  startAfresh()
  const { id } = styles.find(({ kind }) => kind === 'design')!
  as(boss)
  await commitPurchase({ categoryId: id })
  expect(waiting(id)).toContain(buyer)
  tellNext(stations.purchase, id, '', acting(buyer), [designer])
  expect(waiting(id)).toEqual([designer])
  endTurn(stations.purchase, id, acting(designer))
  expect(waiting(id)).toEqual([])
})
