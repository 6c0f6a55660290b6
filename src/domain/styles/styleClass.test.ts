import { expect, test } from 'vitest'
import { enabledClasses, type StyleClass } from './styleClass'

test('a class that is switched off takes those below it along', () => {
  const made = (name: string, enableStatus: number, child: StyleClass[] = []) =>
    ({ id: 1, name, enableStatus, child }) as StyleClass
  const classes = [made('女装', 0, [made('衬衫', 0), made('旗袍', 1)]), made('童装', 1, [made('背带裤', 0)])]
  expect(enabledClasses(classes)).toMatchObject([
    { text: '女装', value: 1, children: [{ name: '衬衫', children: [] }] },
  ])
  expect(enabledClasses(null)).toEqual([])
})
