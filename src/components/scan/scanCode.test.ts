/*
 * Runs the camera scan inside the opened app, with `getUserMedia` replaced by a canvas stream or
 * by an error. A test starts `scanCode()` without awaiting it, acts on the camera view that
 * appears, and only then awaits the result or the rejection. Drawing a code on the canvas is what
 * holding it before the lens would be.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { router } from '@/platform/pages/navigation'
import { createQrCodeImg } from '@/utils/qrCode'
import { openApp } from '../../../tests/app'
import { scanCode } from './scanCode'

const camera = vi.spyOn(navigator.mediaDevices, 'getUserMedia')
afterEach(() => void camera.mockReset())

/**
 * The meaning comes back under other names: `type` is expected as `goodType`.
 */
const text = 'id=15#position=红-01#type=depot'

async function draw(sheet: HTMLCanvasElement) {
  const picture = new Image()
  picture.src = createQrCodeImg(text, { size: 200 })
  // An image that is not decoded yet would leave the canvas empty.
  await picture.decode()
  // A canvas is 150 high by default, but the picture of 200 drawn at 50 reaches down to 250.
  sheet.height = 300
  sheet.getContext('2d')!.drawImage(picture, 50, 50)
}

test('the camera reads a printed code', async () => {
  await openApp('pages/profile/profile')
  const canvas = document.createElement('canvas')
  const stream = canvas.captureStream()
  camera.mockResolvedValue(stream)
  const code = scanCode()
  await expect.element(page.getByText('将二维码或条形码放入框内')).toBeVisible()
  // Drawn once the view is there, since a captured canvas gives a new frame when it changes.
  await draw(canvas)
  expect(await code).toMatchObject({ goodType: 'depot', position: '红-01' })
  await expect.element(page.getByText('将二维码或条形码放入框内')).not.toBeInTheDocument()
  // The camera must be released, not just hidden; a track still live would keep it in use.
  expect(stream.getTracks()[0].readyState).toBe('ended')
})

test('the back key closes the camera and leaves the page open', async () => {
  await openApp('pages/profile/profile')
  camera.mockResolvedValue(document.createElement('canvas').captureStream())
  const code = scanCode()
  await expect.element(page.getByText('将二维码或条形码放入框内')).toBeVisible()
  router.back()
  // Giving up rejects with nothing, so there is no error to report.
  await expect(code).rejects.toBeUndefined()
  await expect.element(page.getByText('退出登录')).toBeVisible()
})

test('who has forbidden the camera is asked to allow it', async () => {
  await openApp('pages/profile/profile')
  camera.mockRejectedValue(new DOMException('', 'NotAllowedError'))
  const code = scanCode()
  await expect.element(page.getByText('您已经关闭摄像头权限,去设置')).toBeVisible()
  await page.getByRole('button', { name: '确认' }).click()
  await expect.element(page.getByText('请先在手机设置中允许使用摄像头')).toBeVisible()
  router.back()
  await expect(code).rejects.toBeUndefined()
})

test('without a camera a picture is read', async () => {
  await openApp('pages/profile/profile')
  // The name of the error decides: here a picture is offered instead, above the user is asked for
  // permission.
  camera.mockRejectedValue(new DOMException('', 'NotFoundError'))
  const code = scanCode()
  await expect.element(page.getByText('没有可用的摄像头')).toBeVisible()
  const canvas = document.createElement('canvas')
  await draw(canvas)
  const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve))
  await userEvent.upload(page.getByLabelText('相册'), new File([picture!], 'code.png', { type: 'image/png' }))
  expect(await code).toMatchObject({ position: '红-01' })
})
