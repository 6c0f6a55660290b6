/*
 * Checks that a problem holds on to the style and SKU it was filed for when their codes change. It
 * files a problem through the API, gives the style's old number to a second style, renames the
 * first and then searches by the new number.
 */
import { beforeEach, expect, test } from 'vitest'
import { addProblem, problemList } from '@/api/office/problemApi'
import { anyProblem } from '@/domain/office/problems/problem'
import { blankNotice, newProblem, problemFields } from '@/domain/office/problems/problemForm'
import { as } from '../../tests/member'
import '../all'
import { memberIds } from '../people/accounts'
import { startAfresh } from '../records'
import { skus, styles } from '../styles/styles'

const { inspector } = memberIds

// The test changes styles and SKUs in place, so the records have to be set up anew before it.
beforeEach(startAfresh)

test('a problem stays with its goods when their style gets another number, and another store takes the old one', async () => {
  const sku = skus.find(({ code }) => code.startsWith('JY2044-Q'))!
  const style = styles.get(sku.categoryId)
  const goods = [{ customer: '', code: style.categoryNum, skuCode: sku.code, orderId: '', id: '' }]
  const written = { ...newProblem(7), ...blankNotice, descr: '领口偏大', classId: 6, goods }
  as(inspector)
  await addProblem({ ...problemFields(written), id: '', bizType: 2, severity: '' })

  // The copy keeps the old number but has no picture, so a problem that slipped over to it would
  // show by its img.
  styles.add({ ...style, img: '' })
  Object.assign(style, { categoryNum: 'JY3000-Q' })
  // The SKU's code begins with the style's number and has to be changed separately.
  sku.code = `JY3000-Q${sku.color}${sku.size}`
  const { data } = await problemList({ ...anyProblem, code: 'JY3000', currentPage: 1, pageSize: 10 })
  // The second hit is a problem from the demonstration story, which was filed for the same style
  // and follows the new number as well.
  expect(data).toMatchObject([
    { descr: '领口偏大', problemCategory: [{ categoryId: style.id, skuCode: sku.code, img: style.img }] },
    { problemCategory: [{ categoryId: style.id }] },
  ])
})
