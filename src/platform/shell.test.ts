// The Android app around the client, from its script on: the test plays the phone.
import { beforeEach, expect, test } from 'vitest'
import { page } from 'vitest/browser'
import '../../android/assets/shell.js'
import { printedLabels, setMood, takePiece } from '../../backend/labels'
import { openApp } from '../../tests/app'
import { downloadFile, viewFile } from './files/files'
import { openAddress } from './links'
import { listenToPush } from './push'
import { listenToScanner } from './scanner'

/**
 * Puts a four-digit hex number into the long form of a Bluetooth service id: 0x18f0 gives
 * 000018f0-0000-1000-8000-00805f9b34fb. A shorter number would not be padded.
 */
const idOf = (service: number) => `0000${service.toString(16)}-0000-1000-8000-00805f9b34fb`
/** The first one takes the device's name. */
const services = [
  { id: idOf(0x1800), ports: [{ id: 0, properties: 10 }] },
  { id: idOf(0xff00), ports: [{ id: 1, properties: 18 }] },
  { id: idOf(0x18f0), ports: [{ id: 2, properties: 12 }] },
]
const chosen: object[] = []
const opened: string[] = []
const saved: { name: string; content: string }[] = []
/**
 * The last field that the client reported as tapped, as JSON text; `left` hands it back unchanged.
 */
let tapped = '[]'
/** What was chosen for a page that the phone has ended since. */
let left: { name: string; type: string; pieces: string[] }[] = []
/**
 * How many characters a saved file may reach before `append` answers null.
 */
let room = Infinity
beforeEach(() => void (room = Infinity))

const phone: Record<string, (...given: any[]) => unknown> = {
  available: () => true,
  devices: () => chosen,
  // `push` answers the new length, so one less is the place of the device just added.
  choose: (allowed) => chosen[chosen.push({ id: 'AA:01', name: '标签打印机', services: allowed }) - 1],
  connect: () => true,
  disconnect: () => true,
  services: () => services,
  // Only port 2 leads to the printer; bytes for any other port are refused with null. When the
  // printer goes, the event is posted before this call's own answer.
  async write(port, bytes) {
    const answer = port === 2 ? await takePiece(Uint8Array.from(bytes)) : 'refused'
    if (answer === 'gone') tell('gone')
    return answer === 'taken' || null
  },
  open: (address) => !!opened.push(address),
  create: (name) => !!saved.push({ name, content: '' }),
  // A piece goes to the file created last, whichever was meant, so two files sent at once come out
  // whole only if their pieces don't mix.
  append(piece) {
    const file = saved.at(-1)!
    file.content += atob(piece)
    return file.content.length <= room || null
  },
  finish: () => true,
  show: () => !!opened.push(saved.at(-1)!.name),
  tapped: (field) => !!(tapped = String(field)),
  left: () => ({ field: tapped, files: left.map(({ name, type }) => ({ name, type })) }),
  // Each call takes the next piece away, and an empty text says that the file is through.
  read: (place) => left[Number(place)].pieces.shift() ?? '',
}

const { port1, port2 } = new MessageChannel()
// The answer carries the id of its call. Calls don't wait for each other, so a slow `write` may be
// answered after a later call.
port1.onmessage = async ({ data }) => {
  const [id, name, ...given] = JSON.parse(data)
  port1.postMessage(JSON.stringify([id, await phone[name](...given)]))
}
/**
 * Id 0 marks an event, where an answer would have the id of its call.
 */
const tell = (event: string, detail?: object) => port1.postMessage(JSON.stringify([0, event, detail]))

window.postMessage('', '*', [new MessageChannel().port1]) // a page that would like to be the phone
// A dispatched event is heard at once, a posted message only later: this port arrives before the
// one from the line above.
window.dispatchEvent(new MessageEvent('message', { ports: [port2] }))

const press = (name: string) => page.getByRole('button', { name, exact: true }).click()

test('a chosen printer takes the labels, and the missing ones when it comes back', async () => {
  setMood('leaving')
  await openApp('gallery', { only: 'labels' })
  await press('打印贴标')
  await press('打印')
  await expect.element(page.getByText('打印中断，还有 2 张没有打印')).toBeVisible()
  await press('标签打印机')
  await expect.element(page.getByText('已全部打印')).toBeVisible()
  // The one label from before the break and the 2 missing ones.
  expect(printedLabels.all().length).toBe(3)
})

test('the client hears scans and pushed messages', async () => {
  const heard: unknown[] = []
  listenToScanner((text) => !!heard.push(text))
  listenToPush((message) => heard.push(message))
  tell('com.android.server.scannerservice.broadcast', { scannerdata: `'"</script>\u2028` })
  tell('pushmessage', { title: '通知', content: '已审批' })
  await expect.poll(() => heard).toEqual([`'"</script>\u2028`, { title: '通知', content: '已审批' }])
})

test('a large file arrives whole and under its name, and one without room is no success', async () => {
  const text = Array.from({ length: 200_000 }, (_, line) => line).join('\n')
  const file = URL.createObjectURL(new Blob([text]))
  const both = await Promise.all(['纸样.plt', '纸样2.plt'].map((name) => downloadFile(file, name)))
  expect(both).toEqual([true, true])
  expect(saved.map(({ name }) => name).sort()).toEqual(['纸样.plt', '纸样2.plt'])
  expect(saved.every(({ content }) => content === text)).toBe(true)
  // The text has 1,288,889 characters, so the room runs out before half of it is written.
  room = 600_000
  expect(await downloadFile(file, '纸样.plt')).toBe(false)
})

test("an address opens in the phone's browser, also one of the client's own host", async () => {
  openAddress(`${location.origin}/files/1.pdf`)
  // The whole list is compared, so the downloads before must not have opened anything either.
  await expect.poll(() => opened).toEqual([`${location.origin}/files/1.pdf`])
})

test("a file that can't be shown here opens in the phone's own viewer", async () => {
  expect(await viewFile(URL.createObjectURL(new Blob(['1'])), '合同.pdf')).toBe(true)
  expect(opened.at(-1)).toBe('合同.pdf')
})

test('a photo reaches the field that asked for it, though the phone has ended the page meanwhile', async () => {
  const field = () => {
    const made = document.body.appendChild(document.createElement('input'))
    made.type = 'file'
    made.setAttribute('aria-label', '选择图片')
    return made
  }
  const fields = [field(), field()]
  // Keeps the browser's own file chooser shut; the click itself is still heard.
  fields[1].addEventListener('click', (event) => event.preventDefault())
  fields[1].click()
  // Both fields have the same label, so the place, counted from 0, tells them apart.
  await expect.poll(() => tapped).toBe('["选择图片",1]')
  fields.forEach((each) => each.remove())
  left = [{ name: '样衣.jpg', type: 'image/jpeg', pieces: [btoa('photo '), btoa('of a garment')] }]
  // The message is delivered only after this script pauses, when the two new fields already stand
  // in the document.
  tell('left')
  const [, again] = [field(), field()]
  await expect.poll(() => again.files![0]?.name).toBe('样衣.jpg')
  expect(await again.files![0].text()).toBe('photo of a garment')
})
