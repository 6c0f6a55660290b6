/*
 * Browser tests for noting expenses, claiming them and following them up, with the backend's
 * stores open to inspection. An entry starts as a draft on the device, becomes a stored entry, and
 * is then gathered into a claim that approvers refuse or pass. Failures are staged by replacing
 * the file store or `fetch`, or by losing an answer. Decisions on claims are made directly in the
 * backend, so the page has to query again before it shows them.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { router } from '@/platform/pages/navigation'
import { applications } from '../../../backend/approvals/applications'
import { decide } from '../../../backend/approvals/process'
import { files } from '../../../backend/files'
import { claimOf, entries } from '../../../backend/finance/entries'
import { expenseClasses } from '../../../backend/finance/expenseClasses'
import { linesOf } from '../../../backend/finance/receipts'
import { memberIds } from '../../../backend/people/accounts'
import { cardOf, choose, fill, front, loseAnswer, openApp, photo, press, says, shows } from '../../../tests/app'

const book = 'pages/applyForSubPackage/markAccount/markAccountIndex'
const form = 'pages/applyForSubPackage/markAccountAdd'
/**
 * Decides on the claims that get refused below.
 */
const { office } = memberIds

async function chooseClass(name: string) {
  await front.getByRole('combobox', { name: '报销类别' }).click()
  // The name may occur more than once in the dialog, so the last exact match is taken.
  await page.getByRole('dialog').getByRole('button', { name, exact: true }).last().click()
  await press('确定')
}

/**
 * Ends by waiting for the invoice field. What a class asks for is loaded after it is chosen, and
 * an upload before that would find no place to go.
 */
async function spend(amount: string, detail: string) {
  await fill('消费金额', amount)
  await chooseClass('出租车')
  await fill('费用说明', detail)
  await expect.element(page.getByText('1、发票')).toBeVisible()
}

// Two drafts are kept side by side, one with a failed picture and one without. Both must survive a
// reopening, and finishing or discarding one must leave the other alone.
test('receipts that were photographed without a network are there when the app opens again', async () => {
  await openApp(book)
  await choose('新增记账')
  await shows(form)
  await spend('45.80', '去布料市场')
  await choose('确定')
  await says('【发票】 项必须上传，如果发票延后才能开，请填写延迟开票时间。')
  // Only storing files fails; other requests are still answered, so the form itself loads as
  // usual.
  const down = vi.spyOn(files, 'add').mockImplementation(() => {
    throw new Error('down')
  })
  // The failures are provoked, so their messages are kept out of the output.
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await userEvent.upload(page.getByLabelText('选择图片').first(), photo('车票.jpg'))
  await says('点击重试')
  // An entry cannot be sent while one of its pictures has failed.
  await choose('确定')
  await says('有文件上传失败，请重试或删除')

  router.back()
  await shows(book)
  await choose('新增记账')
  await shows(form)
  // A new entry starts empty although an unfinished one exists.
  await expect.element(front.getByLabelText('消费金额')).toHaveValue('')
  await spend('30', '回公司')
  router.back()

  await openApp(book)
  await says('回公司')
  await page.getByText('去布料市场').click()
  await expect.element(page.getByLabelText('消费金额')).toHaveValue('45.80')
  await says('点击重试')
  down.mockRestore()
  // Coming online sets off the waiting upload without a press on retry. The file store has to work
  // again by then, or the upload would fail once more.
  window.dispatchEvent(new Event('online'))
  await choose('确定')
  await says('成功')
  // The picture must lie with the first proof and leave the second one empty.
  const [{ amount, proofs }] = entries.all()
  expect({ amount, proofs }).toMatchObject({ amount: 45.8, proofs: [{ img: [{ name: '车票.jpg' }] }, { img: [] }] })
  await shows(book)
  await page.getByText('回公司').click()
  await expect.element(page.getByLabelText('消费金额')).toHaveValue('30')
  await choose('放弃')
  await press('确认')
  await shows(book)
  // This was the last draft, so no card may still be marked as not submitted.
  await expect.element(page.getByText('还没有提交')).not.toBeInTheDocument()
})

// The first ride is entered and discarded just to have the questions of its class answered once.
// `lastKnown` keeps those answers in memory per user and question, and gives them out again when
// asking fails.
test('the second receipt of a ride is noted without any network', async () => {
  await openApp(book)
  await choose('新增记账')
  await shows(form)
  await spend('45.80', '去布料市场')
  await choose('放弃')
  await press('确认')
  await shows(book)

  // Rejects as a browser does when it cannot reach the network, so every request made through
  // `fetch` fails from here on.
  const network = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  await choose('新增记账')
  await shows(form)
  await spend('30', '回公司')
  await userEvent.upload(page.getByLabelText('选择图片').first(), photo('车票.jpg'))
  await says('点击重试')
  network.mockRestore()
  window.dispatchEvent(new Event('online'))
  await choose('确定')
  await says('成功')
  // `{}` accepts whatever the second proof holds, but the length of the array counts: there must
  // be exactly two.
  expect(entries.all()[0]).toMatchObject({
    amount: 30,
    detail: '回公司',
    proofs: [{ img: [{ name: '车票.jpg' }] }, {}],
  })
})

// The same two entries pass through a refused claim, a resubmission and a paid claim, and their
// cards have to follow each change.
test('receipts are claimed once; refused ones are taken up again', async () => {
  await openApp(book)
  for (const amount of ['655.56', '20.04']) {
    await choose('新增记账')
    await spend(amount, `机场${amount}`)
    await userEvent.upload(page.getByLabelText('选择图片').first(), photo(`${amount}.jpg`))
    await choose('确定')
    await shows(book)
    await expect.element(cardOf(`机场${amount}`)).toHaveTextContent('未报销')
  }

  // Claims both entries together and returns the application made for them. The total is 655.56 +
  // 20.04 = 675.60. It needs both to be unclaimed, so it can run again only after they have been
  // resubmitted.
  const claim = async () => {
    for (const amount of ['655.56', '20.04']) await cardOf(`机场${amount}`).getByRole('checkbox').click()
    await choose('生成报销')
    await says('￥675.60')
    await choose('提交')
    await shows(book)
    await expect.element(cardOf('机场20.04')).toHaveTextContent('已提报')
    return applications.all()[0]
  }
  const refused = await claim()
  // An entry that lies in a running claim cannot be put into a second one.
  await cardOf('机场20.04').getByRole('checkbox').click()
  await choose('生成报销')
  await says('已报销/已提报/已驳回的数据无法提交')

  // Here 2 refuses the claim at the step where it currently stands.
  decide(refused, refused.at!, office, 2)
  await press('查询')
  await expect.element(cardOf('机场20.04')).toHaveTextContent('已驳回')
  for (const amount of ['655.56', '20.04']) await cardOf(`机场${amount}`).getByRole('checkbox').click()
  // Resubmitting sets refused entries back to unclaimed, which is what lets `claim` run a second
  // time.
  await choose('重新提交')
  await says('已提交')
  await expect.element(cardOf('机场20.04')).toHaveTextContent('未报销')

  const paid = await claim()
  // Passes one step after another in the name of its first approver, until no step is left.
  while (paid.at) decide(paid, paid.at, paid.at.people[0], 0)
  // The payment is entered by hand, since no screen for it is visited here.
  paid.actualPayTime = '2026-12-31 10:00:00'
  await press('查询')
  await expect.element(cardOf('机场20.04')).toHaveTextContent('已报销')
  await cardOf('机场20.04').click()
  // A claimed entry can be looked at but no longer changed, even by its owner.
  await expect.element(page.getByLabelText('消费金额')).toBeDisabled()
})

test('a copy of a refused claim claims the same entry, so that nobody is paid for it twice', async () => {
  await openApp(book)
  await cardOf('色卡寄绍兴').getByRole('checkbox').click()
  await choose('生成报销')
  await shows('pages/applyFor/markToOrder')
  await choose('提交')
  await shows(book)
  const [refused] = applications.all()
  decide(refused, refused.at!, office, 2)
  await openApp('pages/applyFor/applyForReimbursement/index', {}, 'administrator')
  await page.getByRole('tab', { name: '查看数据' }).click()
  await cardOf(/审批不通过/)
    .first()
    .getByRole('button', { name: '复制申请' })
    .click()
  await says('报销明细1')
  await choose('提交')
  await says('报销申请成功')
  // The copy has to name the same entry as the refused claim. With a new entry, the old one could
  // be claimed a second time.
  const [{ entryId }] = refused.fields.detail
  expect(applications.all()[0]).toMatchObject({ status: 0, fields: { detail: [{ entryId }] } })
})

test('whoever reads everybody’s books sees whose an entry is, and changes his own only', async () => {
  await openApp(book)
  await page.getByText('高级搜索').click()
  await page.getByText('查看全部记账').click()
  await press('查询')
  const entry = cardOf('林晓梅 | 寄大货样')
  await entry.getByRole('checkbox').click()
  await choose('生成报销')
  // Ownership is decided by the user name on the entry, so seeing another person's entry gives no
  // right to claim or edit it.
  await says('只能操作自己的记账')
  await entry.click()
  await expect.element(page.getByLabelText('消费金额')).toBeDisabled()
})

test('an entry is corrected, though the answer gets lost', async () => {
  const entry = entries.find(({ detail }) => detail === '色卡寄绍兴')!
  // The answer is put on the entry and the question on its class, so the form has an item that it
  // could lose while saving.
  entry.items = [{ id: 1, name: '快递单号', inputWay: 1, must: 1, chooseItem: '', content: 'SF1001' }]
  expenseClasses.get(entry.reimbursementClassId).items = entry.items
  await openApp(book)
  await cardOf('色卡寄绍兴').click()
  await fill('消费金额', '13.5')
  // Set just before sending, so that it strikes this very update. The page must still report
  // success, and the server must hold the new amount.
  loseAnswer('markAccountUpdate')
  await choose('确定')
  await says('成功')
  expect(entry).toMatchObject({ amount: 13.5, items: [{ content: 'SF1001' }] })
})

test('an invoice that comes later is followed up', async () => {
  await openApp(book)
  await page.getByRole('tab', { name: '延迟开票追踪' }).click()
  await expect.element(cardOf('去佛山看工厂')).toHaveTextContent('待补交')
  await cardOf('去佛山看工厂').click()
  await userEvent.upload(page.getByLabelText('选择图片').first(), photo('发票.jpg'))
  // With the answer lost, the page might send the picture again; the check on the entry below
  // accepts exactly one.
  loseAnswer('addProof')
  await press('补交')
  await says('成功')
  await says('暂无数据')
  const entry = entries.find(({ detail }) => detail === '去佛山看工厂')!
  expect(entry.proofs[0].img).toMatchObject([{ name: '发票.jpg' }])
  // The claim carries its own list of pictures for the entry, so the late invoice has to be added
  // there as well.
  const line = linesOf(claimOf(entry)!.application).find(({ entryId }) => entryId === entry.id)
  expect(line!.img!.at(-1)).toMatchObject({ name: '发票.jpg' })
})

test('another class asks for other things; a cancelled choice changes nothing', async () => {
  await openApp(form)
  await chooseClass('出租车')
  await userEvent.upload(page.getByLabelText('选择图片').first(), photo('车票.jpg'))
  await page.getByRole('combobox', { name: '报销类别' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '住宿费' }).last().click()
  // Cancelling keeps the former class and with it the picture already taken.
  await press('取消')
  await expect.element(page.getByRole('combobox', { name: '报销类别' })).toHaveTextContent('出租车')
  await expect.element(page.getByLabelText('删除图片')).toBeVisible()
  await chooseClass('住宿费')
  await says('2、水单')
  // A confirmed change drops the pictures, even for a proof of the same name, because the new
  // class starts from empty proofs.
  await expect.element(page.getByLabelText('删除图片')).not.toBeInTheDocument()
  await page.getByRole('tab', { name: '辅助项' }).click()
  await expect.element(page.getByRole('combobox', { name: '房型' })).toBeVisible()
})
