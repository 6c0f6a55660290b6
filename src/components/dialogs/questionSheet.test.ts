/*
 * Checks when the question sheet accepts an answer and how it presents a deletion. The first test
 * sends touches with chosen times and places, so that it can tell a tap meant for the question
 * from one meant for what lay there before. The second goes from a card's action through the
 * question to the resolved promise.
 */
import { expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { ask, deleting } from '@/utils/messages'
import { openApp, press, says } from '../../../tests/app'
import { touch } from '../../../tests/thumb'
import { showWidget } from '../../../tests/widget'
import RecordCard from '../records/recordCard.vue'

const here = [9, 9]

test('a question under the thumb that has pressed something else wants a look; elsewhere it hears at once', async () => {
  await openApp('pages/application/index')
  const yes = () => page.getByRole('button', { name: '确认' }).element()
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + 1000) // he has looked at the page
  const before = performance.now()
  touch(document.body, before, here)
  const unseen = ask('以您填写的为准吗?')
  await says('以您填写的为准吗?')
  // The same spot as the touch before the question, 1000 ms after it: this tap must not count.
  touch(yes(), before + 1000, here)
  const open = new Promise((resolve) => setTimeout(resolve, 50, 'open'))
  // An unanswered question never settles, so a 50 ms timer races it; 'open' wins only while no
  // answer was taken.
  expect(await Promise.race([unseen, open])).toBe('open')
  touch(yes(), performance.now() + 3000, here)
  expect(await unseen).toBe(true)

  const expected = ask('确定删除吗?')
  await says('确定删除吗?')
  // At another spot, 700 ms are enough.
  touch(yes(), performance.now() + 700, [200, 9])
  expect(await expected).toBe(true)
})

test('what deletes stands last on the card; the question names the card, and its main answer does nothing', async () => {
  await openApp('pages/application/index')
  let answer: Promise<boolean> | undefined
  const remove = () => (answer = ask('确定删除吗?', '', deleting))
  const actions = [
    { text: '删除', undoes: 'deletes', run: remove },
    { text: '编辑', run: vi.fn() },
  ]
  showWidget(RecordCard, { title: 'CG1001', actions })
  const texts = (place: string) =>
    [...document.querySelectorAll(`${place} button`)].map((each) => each.textContent!.trim())
  // The actions were given the other way round, deletion first.
  expect(texts('.actions')).toEqual(['编辑', '删除'])
  await press('删除')
  await says('确定删除吗?')
  expect(document.querySelector('.question dl')!.textContent).toBe('CG1001')
  expect(texts('.question')).toEqual(['删除', '取消'])
  await press('取消')
  expect(await answer).toBe(false)
})
