/*
 * Checks in the browser how the sample room finds garments by holder and moves them between
 * shelves. The first test moves a shelf with nothing ticked, the second moves ticked garments
 * while others change the backend's records. Together they fix the rule that an empty selection at
 * the start means the whole shelf, but one that became empty on the way does not.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { garments } from '../../../../backend/samples/garments'
import { cardOf, choose, openApp, pick, press, says } from '../../../../tests/app'

const shelf = 'pages/categoryManagement/sample/scatterStatistics'

test('the sample room finds garments by who has them, and moves a whole shelf', async () => {
  await openApp('pages/categoryManagement/sampleInformation')
  await page.getByRole('tab', { name: '样衣分布统计' }).click()
  await page.getByRole('button', { name: '远山制衣厂' }).click()
  await expect.element(cardOf('YY003003')).toHaveTextContent('远山制衣厂')

  await openApp(shelf, { locationId: 1 })
  await expect.element(cardOf('YY003001')).toBeVisible()
  await choose('批量转移')
  // Confirmed without a target on purpose; the dialog has to stay open for the choice that
  // follows.
  await press('确定')
  await says(/请选择转移后的位置/)
  await pick('转移后的位置', /B架/)
  await press('确定')
  await says(/转移成功/)
  expect(garments.all(({ locationId }) => locationId === 1)).toEqual([])
})

test('of several garments one that has left its place is named and stays; the others move, and never the whole shelf', async () => {
  const [gone, ticked, other] = [3001, 3002, 3003].map((id) => garments.get(id))
  // Puts all three on one shelf before the page opens, so the test does not depend on where they
  // lay.
  for (const garment of [gone, ticked, other]) garment.locationId = 2
  await openApp(shelf, { locationId: 2 })
  const tick = (num: string) => cardOf(num).getByRole('checkbox').click()
  await tick('YY003001')
  await tick('YY003002')
  await choose('批量转移')
  await pick('转移后的位置', /A架/)
  // Leaves the shelf after it was ticked and the dialog opened, so the page's list is out of date.
  gone.locationId = 3
  await press('确定')
  await says(/样衣YY003001已不在该位置/)
  await says('已勾选1件')
  // The first attempt moved nothing and dropped the missing garment from the selection; this one
  // moves the garment that is left.
  await press('确定')
  await says(/转移成功/)
  // The first stays where it was taken (3), the ticked one arrives (1), and the one not ticked
  // keeps its place (2).
  expect([gone, ticked, other].map(({ locationId }) => locationId)).toEqual([3, 1, 2])

  await tick('YY003003')
  await choose('批量转移')
  await pick('转移后的位置', /A架/)
  other.locationId = 3
  // A newcomer that the user has not seen. With the last tick gone, a move of the whole shelf
  // would carry it along; its place is checked at the end.
  garments.get(3004).locationId = 2
  await press('确定')
  await says(/样衣YY003003已不在该位置/)
  await expect.element(page.getByText('样衣位置批量转移')).not.toBeInTheDocument()
  expect(garments.get(3004).locationId).toBe(2)
})
