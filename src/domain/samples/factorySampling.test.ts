/*
 * Follows typed lines and styles from the form's fields to what is sent. A new record's lines
 * become one joined text, a stored record's become JSON that also names what to take away.
 */
import { expect, test } from 'vitest'
import {
  changedProgress,
  factoryRecordFields,
  newLine,
  newProgress,
  sampledStyleFields,
  sentStyle,
} from './factorySampling'

const record = {
  id: 1,
  factoryId: 2,
  factoryName: '远山制衣厂',
  sentTime: '2024-05-06',
  factoryRequirePrice: '',
  progressList: ['收到纸样', '头版寄回', '确认'].map((pgDesc, place) => ({ id: place + 7, pgDesc })),
}

test('the lines of a new record are joined: empty and deleted ones are left out, and none is split', () => {
  // Without a record the form starts with one blank line, so index 2 below is the second of the
  // three added.
  const { lines } = factoryRecordFields()
  lines[0].pgDesc = '领口,袖口改小'
  for (const pgDesc of ['', '打错了', '已寄回']) lines.push({ ...newLine(lines), pgDesc })
  lines[2].status = 1
  // The typed "," has become "，", which leaves the one between the two notes as the only
  // separator.
  expect(newProgress(lines)).toBe('领口，袖口改小,已寄回')
})

test('of a stored record all lines are sent: those that were deleted or emptied go, an empty new one is left out', () => {
  const { lines } = factoryRecordFields(record)
  lines[1].status = 1
  // A blank counts as emptied, yet the text is sent as typed.
  lines[2].pgDesc = ' '
  lines.push(newLine(lines))
  lines.push({ ...newLine(lines), pgDesc: '二版寄回' })
  expect(JSON.parse(changedProgress(lines))).toEqual([
    { id: 7, pgDesc: '收到纸样' },
    { id: 8, pgDesc: '头版寄回', status: 1 },
    { id: 9, pgDesc: ' ', status: 1 },
    { id: '', pgDesc: '二版寄回' },
  ])
})

// An address on the file store loses all up to "erp/"; a local path and an empty one stay as they
// are.
test.each([
  ['https://oss.example/erp/category/2024/a.jpg', 'category/2024/a.jpg'],
  ['/static/garments/34527a', '/static/garments/34527a'],
  ['', ''],
])('the main picture %s is sent as %s', (img, sent) => {
  expect(sentStyle(sampledStyleFields({ img }), '1')).toMatchObject({ id: '', img: sent, detailImg: '', periodId: '1' })
})
