/*
 * Mounts the correction dialog for single SKUs of an unfinished inspection and compares the
 * counts, read through the API, before and after. `correct` opens the dialog for the SKU at a
 * given place and returns a list that fills once the dialog reports success.
 */
import { expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { qualityDistributeDetail } from '@/api/production/productionApi'
import type { CorrectionKind } from '@/domain/deliveries/inspection/skuCorrection'
import { deliveries, inspectionOf } from '../../../../../backend/deliveries/deliveries'
import { openApp, pick, press, says } from '../../../../../tests/app'
import { showWidget } from '../../../../../tests/widget'
import UpdateSku from './updateSku.vue'

/**
 * Both ids belong to the first delivery with an unfinished inspection, and all the helpers work on
 * it.
 */
const { id: deliveryFlowId } = deliveries.find(({ id }) => inspectionOf(id)?.finished === false)!
const flowId = inspectionOf(deliveryFlowId)!.id

/** Pieces that were found good, defective and to be done again at its first step, SKU by SKU. */
async function counts() {
  const goods = await qualityDistributeDetail({ flowId })
  // Each registration adds three numbers to one flat list, so two workers on a SKU would give six.
  return goods.map(({ step: [{ registerUser }] }) =>
    registerUser.flatMap((work) => [work.quantity, work.inferiorQuantity, work.reworkQuantity].map(Number)),
  )
}

async function correct(place: number, showType: CorrectionKind) {
  const goods = await qualityDistributeDetail({ flowId })
  const told: string[] = []
  showWidget(UpdateSku, {
    orderInfo: { showType, skuInfo: { ...goods[place], flowId, deliveryFlowId } },
    // The list is returned while still empty and filled later, which is why the test polls it.
    onHandleOk: () => told.push('ok'),
  })
  return told
}

test('defects turn out to need no more than rework, and a wrong registration is deleted', async () => {
  await openApp('pages/profile/profile')
  const [first, [good, defects, rework], third] = await counts()

  const turned = await correct(1, 7)
  await press('确认')
  await says('请输入数量')
  // One more than the defects there are, the smallest number that must be refused.
  await page.getByPlaceholder('次品转返工').fill(String(defects + 1))
  await press('确认')
  await says('填写次品转返工的数量必须小于目前查货的次品数')
  await page.getByPlaceholder('次品转返工').fill('1')
  await press('确认')
  await says('是否确认该操作')
  await press('确认')
  await expect.poll(() => turned).toEqual(['ok'])
  // With 5 good, 3 defective and 0 rework this expects 5, 2 and 1, and the SKUs beside it
  // unchanged.
  expect(await counts()).toEqual([first, [good, defects - 1, rework + 1], third])

  // The first SKU already has pieces in stock, so clearing it must be refused.
  await correct(0, 9)
  await page.getByRole('radio', { name: '清除全部数据' }).click()
  await press('确认')
  await says('当前SKU已经有入库数，不能进行此操作！')

  const cleared = await correct(2, 9)
  await page.getByRole('radio', { name: '只清除个人完工数据' }).click()
  await pick('需要操作的工序', /查货/)
  await press('确定')
  await press('确认')
  await says('请选择选择工序下已经分配的人')
  await page.getByRole('combobox', { name: '人员' }).click()
  await page.getByRole('option').first().click()
  await press('确定')
  await press('确认')
  await says('是否确认该操作')
  await press('删除')
  await expect.poll(() => cleared).toEqual(['ok'])
  // The registration stays in the list with zeros instead of vanishing from it.
  expect((await counts())[2]).toEqual([0, 0, 0])
})
