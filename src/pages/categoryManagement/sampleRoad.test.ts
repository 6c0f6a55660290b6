/*
 * Follows sample garments from hand to hand through the scanning stations, the personal lists and
 * the sample room. The tests act through the pages, while pass changes the holder directly in the
 * backend, as if somebody else had been faster. The common thread is that a garment moves only if
 * the page knows its present holder; otherwise the user is told who has it. Lost answers, a
 * restart of the app and garments lent by the warehouse are covered as well.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { sampleCode, sampleLocationCode } from '@/domain/codes/linkCodes'
import { sampleSources } from '@/domain/samples/garment'
import { memberIds } from '../../../backend/people/accounts'
import { factory, garmentRow, garments, pass, person } from '../../../backend/samples/garments'
import {
  cardOf,
  choose,
  loseAnswer,
  openApp,
  type people,
  photo,
  pick,
  press,
  reply,
  says,
  scanNext,
} from '../../../tests/app'

const { merchandiser, purchaser, designer } = memberIds

const folder = 'pages/categoryManagement'

/**
 * Id and number of the same garment: labels are built from the id, cards are found by the number.
 */
const [scannedId, num] = [3001, 'YY003001']
/**
 * Asks the backend anew at each call. An empty string means that nobody has the garment.
 */
const holder = () => garmentRow(garments.get(scannedId)).currentUser

/** The camera opens by itself; the terminal's scanner is quicker. */
async function openStation(name: string, as: keyof typeof people) {
  await openApp(`${folder}/sample/${name}`, {}, as)
  // Waits until the camera view is there, so that the next scan reaches it.
  await says(/相册/)
}

/** What a page offers for a garment: as a button of its card, or in its menu. */
async function does(num: string, action: string) {
  // The lookup of the button below does not wait. Without this line a card still loading would
  // send the test to a menu that isn't there.
  await expect.element(cardOf(num)).toBeVisible()
  const direct = cardOf(num).getByRole('button', { name: action, exact: true })
  if (direct.query()) return direct.click()
  await cardOf(num).getByRole('button', { name: '更多' }).click()
  await page.getByRole('menuitem', { name: action, exact: true }).click()
}

async function handTo(person: string) {
  await page.getByRole('combobox', { name: '转交人' }).click()
  await page.getByPlaceholder('按输入搜索').fill(person)
  await page.getByRole('checkbox', { name: person }).click()
  await press('确定')
}

const addPhoto = () => userEvent.upload(page.getByLabelText('选择图片'), photo('正面.png'))

test('a garment goes from its shelf from hand to hand, to a factory and back, and every page names who has it', async () => {
  await openApp(`${folder}/sampleInformation`)
  await page.getByPlaceholder('请输入款式编号').fill('JY2031-C')
  await press('查询')
  await scanNext(sampleCode(scannedId))
  await expect.element(cardOf(num)).toBeVisible()
  await cardOf(num).getByRole('button', { name: '库存位置' }).click()
  // The button on the card opens the camera; the next scan is therefore taken as the garment's new
  // place.
  await says(/相册/)
  await scanNext(sampleLocationCode(3))
  await says('修改成功')
  await expect.element(cardOf(num)).toHaveTextContent('库存位置 拍摄间')

  await openStation('takeSample', 'designer')
  await scanNext(sampleCode(scannedId))
  await expect.element(cardOf(num)).toHaveTextContent('拍摄间')
  await choose('领取')
  await says(/领取成功/)
  expect(holder()).toBe('唐雨欣')

  await openApp(`${folder}/personSampleTab`, {}, 'designer')
  await does(num, '转交')
  await handTo('林晓梅')
  await addPhoto()
  await press('提交')
  await says(/转交成功/)
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  // The receiver counts as the holder at once, though he has yet to confirm the receipt in the
  // next step.
  expect(holder()).toBe('林晓梅')

  await openApp(`${folder}/personSampleTab`, {}, 'merchandiser')
  await page.getByRole('tab', { name: '待接收样衣' }).click()
  await does(num, '接收')
  await says(/接收成功/)
  await page.getByRole('tab', { name: '已借样衣' }).click()
  await does(num, '归还出借人')
  await says(/归还成功/)
  // Giving back to the lender returns the garment to the designer who handed it on, not to the
  // sample room.
  expect(holder()).toBe('唐雨欣')

  await openStation('transfer', 'administrator')
  // A shelf label with the garment's own id: the number would fit, so it is the kind of label that
  // must be refused.
  await scanNext(sampleLocationCode(scannedId))
  await says(/请扫描样衣二维码/)
  await scanNext(sampleCode(scannedId))
  await says(/设计部-唐雨欣/)
  await page.getByRole('radio', { name: '厂' }).click()
  // Tried twice too early: first the photo is demanded, then the factory. Neither attempt may move
  // the garment.
  await choose('转交')
  await says(/请上传图片/)
  await addPhoto()
  await choose('转交')
  await says(/请选择转交厂/)
  await pick('转交厂', /远山制衣厂/)
  await choose('转交')
  await says(/转交成功/)
  expect(holder()).toBe('远山制衣厂')

  // A factory can't hand anything on in the app, so the designer fetches the garment by scanning
  // it.
  await openStation('takeSample', 'designer')
  await scanNext(sampleCode(scannedId))
  await expect.element(cardOf(num)).toHaveTextContent('远山制衣厂')
  await choose('领取')
  await says(/领取成功/)
  await openApp(`${folder}/personSampleTab`, {}, 'designer')
  await does(num, '归还样衣库')
  await says(/归还成功/)

  await openApp(`${folder}/sample/viewSample`, { num: 'JY2031-C' }, 'designer')
  await expect.element(cardOf(num)).toHaveTextContent('仓库中')
  await does(num, '记录')
  const steps = cardOf('流转类型')
  await expect.element(steps.first()).toHaveTextContent('设计部-唐雨欣已归还')
  // Newest first. Read from the bottom: the designer takes it, the merchandiser gets it, the
  // designer has it back, the factory follows, then the designer again. The return to the sample
  // room adds no step; it marks the latest one as 已归还.
  expect(steps.elements().map((step) => step.querySelector('h3')!.textContent)).toEqual([
    '设计部-唐雨欣',
    '远山制衣厂',
    '设计部-唐雨欣',
    '跟单部-林晓梅',
    '设计部-唐雨欣',
  ])
})

test('only labels of garments that exist are taken, each once, and none that the user has', async () => {
  await openStation('takeSample', 'administrator')
  // The order counts: the label of 3001 is accepted first and refused as a double right after.
  // Before that come a label of the wrong kind, a text that is no proper label, and an id without
  // a garment.
  for (const [text, answer] of [
    [sampleLocationCode(3002), '请扫描样衣二维码'],
    ['id=3002#type=ML', '请扫描样衣二维码'],
    [sampleCode(2999), '这个版还未终审，样衣还未生成'],
    [sampleCode(3001), 'YY003001'],
    [sampleCode(3001), '当前样衣已存在列表中'],
  ]) {
    await scanNext(text)
    await says(answer)
  }
  await choose('领取')
  await says(/领取成功/)
  // Taking has emptied the list, so the same label is now refused for another reason: the garment
  // is already the user's own.
  await scanNext(sampleCode(3001))
  await says(/不能领取自己的样衣/)
})

test('of two who take the same garments the second learns who has them, and takes none until he scans them again', async () => {
  await openStation('takeSample', 'administrator')
  await scanNext(sampleCode(3004))
  await expect.element(cardOf('YY003004')).toBeVisible()
  await scanNext(sampleCode(3001))
  await expect.element(cardOf(num)).toBeVisible()
  // Changes hands after the scan, so the page still holds the earlier holder and sends an outdated
  // claim.
  pass(garments.get(3001), person(designer))
  await choose('领取')
  await says(/样衣YY003001现在在唐雨欣手中，请重新扫描/)
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  // One outdated garment stops the whole batch: the other one, though still free, has not been
  // taken either.
  expect(garmentRow(garments.get(3004)).currentUser).toBe('')
  await choose('领取')
  await says(/领取成功/)
  expect(garmentRow(garments.get(3004)).currentUser).toBe('周敏')
  expect(holder()).toBe('唐雨欣')

  // The new scan shows the present holder. Now that the user has seen him, taking the garment is
  // allowed.
  await scanNext(sampleCode(3001))
  await expect.element(cardOf(num)).toHaveTextContent('设计部-唐雨欣')
  await choose('领取')
  await says(/领取成功/)
  expect(holder()).toBe('周敏')
})

test('what was scanned before the app was closed is scanned again once somebody else has it', async () => {
  await openStation('takeSample', 'designer')
  await scanNext(sampleCode(scannedId))
  await expect.element(cardOf(num)).toBeVisible()
  pass(garments.get(scannedId), person(merchandiser))
  // Opened again without a scan: the list of scanned garments outlives the restart, and its
  // holders are compared with the backend on opening.
  await openApp(`${folder}/sample/takeSample`, {}, 'designer')
  await says(/样衣YY003001现在在林晓梅手中，请重新扫描/)
  await expect.element(cardOf(num)).not.toBeInTheDocument()
})

test('in the sample room a garment that somebody else was faster to get stays with him', async () => {
  pass(garments.get(scannedId), factory(2))
  await openApp(`${folder}/sampleInformation`)
  await expect.element(cardOf(num)).toHaveTextContent('远山制衣厂')
  // Done once the card shows the factory, so the click that follows rests on an outdated holder.
  pass(garments.get(scannedId), person(designer))
  await does(num, '领取')
  await says(/现在在唐雨欣手中，请核对后重试/)
  await expect.element(cardOf(num)).toHaveTextContent('设计部-唐雨欣')
  // The card now names the right holder, so the second attempt gets as far as the question.
  // Cancelling leaves the garment with him.
  await does(num, '领取')
  await reply(/样衣YY003001现在在唐雨欣手中，确定领取吗/, '取消')
  expect(holder()).toBe('唐雨欣')

  await does(num, '转交')
  await handTo('林晓梅')
  await addPhoto()
  // The garment changes hands while the dialog is filled in, so the check has to take place on
  // sending, not just on opening.
  pass(garments.get(scannedId), person(purchaser))
  await press('提交')
  await says(/现在在许文静手中，请核对后重试/)
  // The dialog closes after the refusal, so the same outdated request can't be sent again.
  await expect.element(page.getByRole('button', { name: '提交' })).not.toBeInTheDocument()
  expect(holder()).toBe('许文静')
})

test('the next garment is handed on with its own photo and receiver, also after a lost answer', async () => {
  await openStation('transfer', 'administrator')
  await scanNext(sampleCode(scannedId))
  await says(/JY2031-C/)
  await handTo('唐雨欣')
  await addPhoto()
  loseAnswer('clothesBatchTransferTo')
  await choose('转交')
  await says(/转交成功/)
  // The camera opens again by itself after a success, ready for the next garment.
  await says(/相册/)
  await scanNext(sampleCode(3002))
  await says(/JY2044-Q/)
  // Without a new photo this must fail, which shows that the photo of the garment before was not
  // carried over.
  await choose('转交')
  await says('请上传图片')

  await addPhoto()
  await handTo('林晓梅')
  // Here the photo was added but not sent. Scanning a different garment discards it all the same.
  await scanNext(sampleCode(3003))
  await says(/JY2058-Q/)
  await choose('转交')
  await says('请上传图片')
})

test('a scanned garment that somebody else was faster to get is not handed on before it is scanned again', async () => {
  await openStation('transfer', 'administrator')
  await scanNext(sampleCode(scannedId))
  await says(/JY2031-C/)
  await handTo('唐雨欣')
  await addPhoto()
  // The station is opened anew with photo, receiver and garment already entered. All three are
  // kept over the restart.
  await openStation('transfer', 'administrator')
  history.back() // closes the camera
  await says(/JY2031-C/)
  pass(garments.get(scannedId), person(purchaser))
  await choose('转交')
  await says(/样衣YY003001现在在许文静手中，请重新扫描/)
  // The refusal has removed the garment from the page, so pressing again asks for a scan and does
  // not repeat the request.
  await choose('转交')
  await says('请扫描样衣二维码')
  expect(holder()).toBe('许文静')

  await scanNext(sampleCode(scannedId))
  await says(/许文静/)
  // Neither photo nor receiver is entered again: scanning the same garment keeps them, whereas a
  // different one clears the photo.
  await choose('转交')
  await says(/转交成功/)
  expect(holder()).toBe('唐雨欣')
})

test('a garment that is given back without an answer is named, as done', async () => {
  pass(garments.get(scannedId), person(designer))
  await openApp(`${folder}/personSampleTab`, {}, 'designer')
  // The garment is returned but the answer does not arrive; the page still has to report success
  // and drop the card.
  loseAnswer('returnRecord')
  await does(num, '归还样衣库')
  await says(/归还成功/)
  await expect.element(cardOf(num)).not.toBeInTheDocument()
  expect(holder()).toBe('')
})

test('who puts a sample of the warehouse into the sample room learns that it is still lent', async () => {
  const garment = garments.get(scannedId)
  // This source is what brings up the extra question: a garment lent by the warehouse needs a
  // return request besides.
  garment.source = sampleSources.lent
  pass(garment, person(designer))
  await openApp(`${folder}/personSampleTab`, {}, 'designer')
  await does(num, '归还样衣库')
  // Cancelling must leave the garment with its holder, so the question has to come before the
  // return is sent.
  await reply(/归还样衣库后仍需提交归还申请/, '取消')
  expect(holder()).toBe('唐雨欣')
  await does(num, '归还样衣库')
  await reply(/归还样衣库后仍需提交归还申请/)
  await says(/归还成功/)
  expect(holder()).toBe('')
})

test('a buyer receives what he was handed, and gives it back', async () => {
  pass(garments.get(scannedId), person(designer))
  // The second handover names the designer as lender and is not yet received. It therefore appears
  // under 待接收样衣, and the return at the end leads back to the designer.
  pass(garments.get(scannedId), person(purchaser), { received: false, transferUserId: designer })
  await openApp(`${folder}/personSampleTab`, {}, 'purchaser')
  await page.getByRole('tab', { name: '待接收样衣' }).click()
  await does(num, '接收')
  await says(/接收成功/)
  await page.getByRole('tab', { name: '已借样衣' }).click()
  await does(num, '归还出借人')
  await says(/归还成功/)
  expect(holder()).toBe('唐雨欣')
})
