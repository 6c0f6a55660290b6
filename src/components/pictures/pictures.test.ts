/*
 * Drives the picture and document fields in a real browser: files are picked through the file
 * input, pass through the upload queue and reach the form's list only once they are stored.
 * showForm mounts one field together with the function awaited before sending and the draft, so
 * that a test can watch all three. Failures come from making files.add throw once, delays from
 * holding back an answer. Mounting a second form stands for leaving the first and opening it
 * again.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import type { Upload } from '@/domain/uploads'
import { router } from '@/platform/pages/navigation'
import { compressImage } from '@/utils/pictures'
import { files } from '../../../backend/files'
import { holdAnswer, openApp, photo } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import { useDraft } from '../forms/useDraft'
import DocumentField from './documentField.vue'
import PictureField from './pictureField.vue'
import Showimg from './showimg.vue'
import { useUploads } from './useUploads'

const thumbnails = () => [...document.querySelectorAll('.pictures img')].map((each) => each.getAttribute('src'))

test('a tap on a thumbnail shows all pictures in full size, until the back key', async () => {
  await openApp('pages/profile/profile')
  const imgs = [1, 2, 3, 4, 5].map((number) => ({ url: `/files/task/${number}.png` }))
  const { given } = showWidget(Showimg, { imgs, num: 3, resize: '160' })
  expect(thumbnails()).toEqual([1, 2, 3].map((number) => `/files/task/${number}.png?x-oss-process=image/resize,w_160`))
  // Index 2 is the third thumbnail, so the preview opens at 3 of 5: it also counts the two
  // pictures for which num leaves no thumbnail.
  document.querySelectorAll<HTMLElement>('.pictures img')[2].click()
  await expect.element(page.getByText('3 / 5')).toBeVisible()
  expect(document.querySelector('.van-image-preview img[src="/files/task/3.png"]')).not.toBeNull()
  router.back()
  await expect.element(page.getByText('3 / 5')).not.toBeInTheDocument()

  given.imgs = '/files/task/1.png'
  await vi.waitFor(() => expect(thumbnails()).toHaveLength(1))
  // An empty string still leaves a placeholder icon, while an empty list, below, leaves nothing at
  // all.
  given.imgs = ''
  await vi.waitFor(() => expect(document.querySelector('.pictures .van-icon-photo-o')).not.toBeNull())
  given.imgs = []
  await vi.waitFor(() => expect(document.querySelector('.pictures')).toBeNull())
})

/** A form with one field, and what it awaits before it is sent. */
function showForm(given: object = {}) {
  const form = reactive({ pictures: [] as Upload[] })
  // This and the draft are assigned in the component's setup, because provide and inject work only
  // there. The widget must therefore be mounted before they are returned.
  let uploaded!: () => Promise<void>
  let draft!: ReturnType<typeof useDraft>
  showWidget(
    defineComponent(() => {
      // Provides the set in which the picture field registers itself, so it has to run in a
      // component above the field.
      uploaded = useUploads()
      draft = useDraft(form)
      return () =>
        h(PictureField, {
          pathKey: 'task',
          modelValue: form.pictures,
          'onUpdate:modelValue': (pictures: Upload[]) => void (form.pictures = pictures),
          ...given,
        })
    }),
    {},
  )
  return { form, uploaded, draft }
}

test('a form waits for its uploads, and is not sent while one has failed', async () => {
  await openApp('pages/profile/profile')
  const { form, uploaded } = showForm({ limit: 2 })
  const slow = vi.spyOn(files, 'add')
  // Fails once only: a.png, the first in the queue, is hit, and b.png after it goes through.
  slow.mockImplementationOnce(() => {
    throw new Error('down')
  })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // With a limit of 2 the third file is not taken: c.png never reaches the list.
  await userEvent.upload(page.getByLabelText('选择图片'), [photo('a.png'), photo('b.png'), photo('c.png')])
  // The failed a.png stays in the queue with its error, and the queue goes on with b.png. Only
  // when nothing is being sent any more does the wait end, and the file left over makes it reject.
  // The reason is a plain string, not an Error, hence toBe.
  await expect(uploaded()).rejects.toBe('有文件上传失败，请重试或删除')
  await expect.element(page.getByText('有文件上传失败，请重试或删除')).toBeVisible()
  expect(form.pictures).toMatchObject([{ name: 'b.png' }])

  await page.getByText('点击重试').click()
  await uploaded()
  // The list follows the order in which uploads came through, not that of picking: a.png needed a
  // second try and stands last.
  expect(form.pictures).toMatchObject([
    { name: 'b.png' },
    { name: 'a.png', path: expect.stringMatching(/^task\/[\d_]+\.png$/) },
  ])
  await expect.element(page.getByLabelText('添加图片')).not.toBeInTheDocument()
  await page.getByLabelText('删除图片').first().click()
  expect(form.pictures).toMatchObject([{ name: 'a.png' }])
  await expect.element(page.getByLabelText('添加图片')).toBeVisible()
})

test('a form that is left while its picture goes up is not sent, and nor is one with a file that is no picture', async () => {
  await openApp('pages/profile/profile')
  const { form, uploaded } = showForm()
  // Keeps the upload under way, so that the promise of the first form is still pending when the
  // form is left.
  holdAnswer('file/upload')
  await userEvent.upload(page.getByLabelText('选择图片'), photo('a.png'))
  const sent = uploaded()
  // Takes the place of the first form, whose field removes itself from the set on unmounting. The
  // empty set is how the waiting promise knows that the user has left. The new form finds the id
  // of the file in the draft and uploads it itself.
  const again = showForm()
  await expect(sent).rejects.toBe('文件还没有上传完，刚才填写的内容没有提交')
  expect(form.pictures).toEqual([])
  await expect.poll(() => again.form.pictures).toMatchObject([{ name: 'a.png' }])

  // Name and type say PNG, the content does not, and it is the content that makes this upload
  // fail.
  await userEvent.upload(page.getByLabelText('选择图片'), new File(['%PDF'], 'b.png', { type: 'image/png' }))
  await expect(again.uploaded()).rejects.toBe('有文件上传失败，请重试或删除')
  expect(again.form.pictures).toHaveLength(1)
})

test('a picture that has not come through yet is something to lose', async () => {
  await openApp('pages/profile/profile')
  const { form, draft } = showForm()
  vi.spyOn(files, 'add').mockImplementationOnce(() => {
    throw new Error('down')
  })
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await userEvent.upload(page.getByLabelText('选择图片'), photo('a.png'))
  await expect.element(page.getByText('点击重试')).toBeVisible()
  expect(form.pictures).toEqual([])
  // The form's own list is still empty, so the draft has to count the file that waits in the
  // queue.
  expect(draft.typed).toBe(true)
  await page.getByLabelText('删除图片').click()
  expect(draft.typed).toBe(false)
})

test('a picture that was on its way goes on when the form is opened again; one that the phone has lost is missed', async () => {
  await openApp('pages/profile/profile')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Leaves one failed file behind: its id is in the draft, its content in the cache of waiting
  // files.
  const pick = async () => {
    showForm()
    vi.spyOn(files, 'add').mockImplementationOnce(() => {
      throw new Error('down')
    })
    await userEvent.upload(page.getByLabelText('选择图片'), photo('a.png'))
    await expect.element(page.getByText('点击重试')).toBeVisible()
  }
  await pick()
  // The reopened form queues the kept file without its old error, and the mocked failure is used
  // up, so this time it goes through.
  const again = showForm()
  await expect.poll(() => again.form.pictures).toMatchObject([{ name: 'a.png' }])

  again.draft.forget()
  await pick()
  // The draft still has the id, but there is no file behind it any more: the field warns the user
  // instead of queueing anything.
  await caches.delete('waiting files')
  showForm()
  await expect.element(page.getByText('有图片或文件没有上传完，请重新选择')).toBeVisible()
})

test('a single picture is replaced by the next one', async () => {
  await openApp('pages/profile/profile')
  // With a limit of 1 the queue starts the list afresh for each stored picture, so b.png pushes
  // out a.png.
  const { form, uploaded } = showForm({ limit: 1, disablePreview: true })
  for (const name of ['a.png', 'b.png']) {
    await userEvent.upload(page.getByLabelText('选择图片'), photo(name))
    await uploaded()
  }
  expect(form.pictures).toMatchObject([{ name: 'b.png' }])
})

test('large pictures are made smaller, and go as they are where that fails', async () => {
  await openApp('pages/profile/profile')
  const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 800 })
  const paper = canvas.getContext('2d')!
  const noise = paper.createImageData(800, 800)
  // Random noise hardly shrinks as a PNG, which gives a file of nearly 2 MB from 800 × 800 pixels.
  // Every fourth byte is the alpha channel and stays at 255, so the picture is opaque.
  noise.data.forEach((_, place) => (noise.data[place] = place % 4 === 3 ? 255 : Math.random() * 255))
  paper.putImageData(noise, 0, 0)
  const drawn = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  const real = new File([drawn!], '样衣.正面.png', { type: 'image/png' })
  const smaller = await compressImage(real)
  // The name is cut at its first dot, not its last: "正面" goes along with the old extension.
  expect(smaller).toMatchObject({ name: '样衣.jpg', type: 'image/jpeg' })
  expect(smaller.size).toBeLessThan(real.size)
  await expect(createImageBitmap(smaller)).resolves.toMatchObject({ width: 800, height: 800 })

  // toBe checks identity: a picture that is not compressed comes back as the very same File, so an
  // upload can go on with what was picked.
  expect(await compressImage(real, 3)).toBe(real)
  // Two million zero bytes are no image that could be decoded, so the compression itself fails.
  // The 12 million below meet the size limit instead, with a message of its own.
  const broken = new File([new Uint8Array(2e6)], 'a.png', { type: 'image/png' })
  expect(await compressImage(broken)).toBe(broken)
  await expect.element(page.getByText('压缩失败')).toBeVisible()
  const huge = new File([new Uint8Array(12e6)], 'a.png', { type: 'image/png' })
  expect(await compressImage(huge)).toBe(huge)
  await expect.element(page.getByText('图片大小超过限制')).toBeVisible()
})

test('a stored document opens at a tap: a picture on the screen, any other file is saved', async () => {
  await openApp('pages/profile/profile')
  // The message of a failed download is proof enough that the PDF was to be saved and not shown.
  // The extension in capitals checks that ".JPG" counts as a picture, too.
  const modelValue = ['合同.JPG', '合同.pdf'].map((name, id) => ({ id, name, path: '', url: `/files/none/${id}` }))
  showWidget(DocumentField, { modelValue, pathKey: 'reimbursement', readonly: true })
  const tap = (name: string) => (page.getByText(name).element() as HTMLElement).click()
  await expect.element(page.getByText('上传附件')).not.toBeInTheDocument()
  tap('合同.pdf')
  await expect.element(page.getByText('下载失败')).toBeVisible()
  tap('合同.JPG')
  await expect.element(page.getByText('1 / 1')).toBeVisible()
})
