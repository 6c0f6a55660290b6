/*
 * Switching a class off hides it from pickers, not from searches: both tests build small trees,
 * with 0 for on, and run them through `enabledClasses`, whose result `withClassesBelow` then
 * searches.
 */
import { expect, test } from 'vitest'
import { enabledClasses, withClassesBelow, type StyleClass } from './styleClass'

test('a class that is switched off takes those below it along', () => {
  const made = (name: string, enableStatus: number, child: StyleClass[] = []) =>
    ({ id: 1, name, enableStatus, child }) as StyleClass
  const classes = [made('女装', 0, [made('衬衫', 0), made('旗袍', 1)]), made('童装', 1, [made('背带裤', 0)])]
  // Lists must match in length, so 旗袍 or 童装 coming through would fail here.
  expect(enabledClasses(classes)).toMatchObject([
    { text: '女装', value: 1, children: [{ name: '衬衫', children: [] }] },
  ])
  expect(enabledClasses(null)).toEqual([])
})

test('whoever searches a class finds the styles of all classes below it, switched off or not', () => {
  const made = (id: number, enableStatus: number, child: StyleClass[] = []) =>
    ({ id, name: '', enableStatus, child }) as StyleClass
  const classes = enabledClasses([made(1, 0, [made(2, 0, [made(3, 0)]), made(4, 1)]), made(5, 0)])
  // 4 is off and no child of 1, yet `below` keeps it.
  expect(withClassesBelow('1', classes)).toBe('1,2,3,4')
  expect(withClassesBelow('3,5', classes)).toBe('3,5')
})
