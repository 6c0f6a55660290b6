import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import { booked, inspectionOf, lineOf } from '../../../../../backend/deliveries/flows'
import { submittedOfShare } from '../../../../../backend/deliveries/stockIn'
import { sharesOfFlow } from '../../../../../backend/production/deliveredWork'
import { reworkBatches, type FeiStep } from '../../../../../backend/production/floor'
import { doneAt } from '../../../../../backend/production/shares'
import { numbered } from '../../../../../backend/records'
import { skus } from '../../../../../backend/styles/styles'
import { choose, openApp } from '../../../../../tests/app'

const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click()
const says = (text: string) => expect.element(page.getByText(text, { exact: true }).last()).toBeVisible()

const inspected = () => booked(({ id }) => inspectionOf(id)?.finished === false)[0]
const codeOf = ({ refId }: FeiStep) => skus.get(refId).code

/** The first step of a SKU, of which nothing is on its way into stock. */
const checked = () => {
  const shares = sharesOfFlow(3, inspected().id)
  return shares.find((share) => doneAt(share).inferiorQuantity > 1 && !shares.some((each) => each.refId === share.refId && submittedOfShare(each)))!
}

async function openCounts({ flowId, refId }: FeiStep) {
  await openApp('pages/order/receivingInspection/maintain/index')
  await page.getByRole('tab', { name: '质检' }).click()
  await page.getByRole('article').filter({ hasText: numbered('SH', flowId) }).getByRole('button', { name: '修改' }).click()
  await press(skus.get(refId).code)
}

const countsOf = (step: string) => page.locator('section').filter({ hasText: `工序：${step}` })
