/*
 * Checks that a slow answer to an earlier word can't replace the rows of the word typed last.
 */
import { expect, test, vi } from 'vitest'
import { useLookup } from './useLookup'

test('only what was typed last is shown, whatever comes when', async () => {
  // Each look-up waits until its entry is called here, so the test can answer CK before C.
  const answers: Record<string, (rows: string[]) => void> = {}
  const { rows, find } = useLookup((word) => new Promise<string[]>((resolve) => (answers[word] = resolve)), 0)
  find('C')
  await vi.waitFor(() => expect(answers.C).toBeDefined())
  find('CK')
  await vi.waitFor(() => expect(answers.CK).toBeDefined())
  answers.CK(['CK1'])
  answers.C(['C1', 'CK1'])
  await vi.waitFor(() => expect(rows.value).toEqual(['CK1']))
  find('')
  await vi.waitFor(() => expect(rows.value).toBeUndefined())
})
