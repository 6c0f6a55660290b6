/*
 * Checks that a term's list still names a style after its deletion, with a mark behind the number.
 */
import { beforeEach, expect, test } from 'vitest'
import { categoryDel } from '@/api/styles/styleApi'
import { categoryShotList } from '@/api/styles/styleMaterialApi'
import { as } from '../../../tests/member'
import { memberIds } from '../../people/accounts'
import { startAfresh } from '../../records'
import { styles } from '../../styles/styles'
import { shots } from './shots'

beforeEach(startAfresh)

test('a term tells which of its styles were deleted', async () => {
  as(memberIds.administrator)
  const { id } = styles.find(({ categoryNum }) => categoryNum === 'JY2063-C')!
  // Set directly in the records, so that the term is sure to list this style before it is deleted.
  shots.all()[0].categoryId = id
  const { termId } = shots.all()[0]
  const numbers = async () => (await categoryShotList({ termId })).map(({ num }) => num)
  expect(await numbers()).toContain('JY2063-C')
  await categoryDel({ id })
  expect(await numbers()).toContain('JY2063-C（已删除）')
})
