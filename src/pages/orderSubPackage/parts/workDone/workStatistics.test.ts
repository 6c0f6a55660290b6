/*
 * Compares one worker's figures as he sees them himself with those his leader sees after switching
 * to him. A correction is sent first, so both pages have to count it in. The expected numbers rest
 * on the registers of a single share of a step, which `made` adds up.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { carRegisterUpdate } from '@/api/production/feiApi'
import { sumBy } from '@/domain/arithmetic'
import { tickets } from '../../../../../backend/production/cutting/tickets'
import { feiSteps } from '../../../../../backend/production/pieceWork/feiSteps'
import { registers } from '../../../../../backend/production/pieceWork/registers'
import { front, openApp, shows } from '../../../../../tests/app'

const bundle = tickets.find(({ orderId, number }) => orderId === 4 && number === 2)!
const share = feiSteps.find(({ refId, flowId }) => flowId === 3 && refId === bundle.id)!

/** What the worker has made of a step in the last days. */
const made = () =>
  sumBy(
    registers.all(({ feiStepId }) => feiStepId === share.id),
    'quantity',
  )
/**
 * The score before the pieces is optional, since not everyone sees it: for 10 both `统计： 10件` and
 * `统计： 5分 10件` fit, but `统计： 110件` doesn't.
 */
const totals = (pieces: number) =>
  expect.element(front.getByText('统计：')).toHaveTextContent(new RegExp(`^统计： ?(\\S+分 ?)?${pieces}件`))

test('a worker sees what he has made, and his leader the same of him, also after a correction', async () => {
  await openApp('pages/orderSubPackage/statistics/index', {}, 'worker')
  await expect.element(page.getByText('切换其他人')).not.toBeInTheDocument()
  // Sets the total to 10 rather than adding 10.
  await carRegisterUpdate({ feiStepId: share.id, qualifiedQuantity: 10 })
  expect(made()).toBe(10)
  const chooseStep = async () => {
    await page.getByRole('button', { name: '最近3天' }).click()
    await page.getByRole('combobox', { name: '工序' }).click()
    await page.getByRole('dialog').getByText('合肩缝').click()
  }
  await chooseStep()
  await totals(10)

  await openApp('pages/orderSubPackage/carAndTailStatistics/index')
  await page.getByText('切换其他人').click()
  await page.getByRole('tab', { name: '合肩缝' }).click()
  await page.getByRole('button', { name: '李秀英' }).click()
  await page.getByText('确认', { exact: true }).click()
  await chooseStep()
  await totals(10)

  await page.getByRole('button', { name: '今日合肩缝' }).click()
  await shows('pages/orderSubPackage/carAndTailStatistics/detail')
  // The correction is booked as a negative register of today: 12 pieces from the days before and
  // -2 today make the 10 above.
  await totals(-2)
})
