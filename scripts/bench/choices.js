/** From a tap until the options stand there, and from a typed letter until those without it are gone. */
export async function measure(page, url) {
  await page.goto(`${url}#/gallery?only=choices`)
  await page.getByRole('combobox', { name: '一万家工厂' }).waitFor()
  const { few, many, letter } = await page.evaluate(async () => {
    const wait = (time) => new Promise((resolve) => setTimeout(resolve, time))
    const find = (selector) => document.querySelector(selector)

    async function timeOf(act) {
      await wait(600) // the last sheet slides away
      const start = performance.now()
      act()
      // The callback runs just before the frame is painted; the timer after it lets that painting
      // count as well.
      await new Promise(requestAnimationFrame)
      await wait(0)
      // Without this check a sheet that failed to open would pass as a very fast one.
      if (!find('[role=option]')) throw new Error('no options')
      return performance.now() - start
    }
    const open = (name) => timeOf(() => find(`[role=combobox][aria-label=${name}]`).click())
    const close = () => find('[role=dialog] button').click()
    const type = (text) =>
      timeOf(() => {
        const box = find('[role=dialog] input')
        box.value = text
        // Setting the value from a script fires no event, so the page learns of the letter only
        // through this one.
        box.dispatchEvent(new Event('input'))
      })

    const rounds = { few: [], many: [], letter: [] }
    // The short and the long list take turns, so a machine that slows down meanwhile affects both
    // alike.
    for (let round = 0; round < 9; round++) {
      rounds.few.push(await open('工厂'))
      close()
      rounds.many.push(await open('一万家工厂'))
      rounds.letter.push(await type('纺'))
      close()
    }
    return rounds
  })
  // Sorts the nine times and takes the fifth, so single outliers do not count.
  const middle = (times) => times.sort((one, other) => one - other)[4]
  return {
    'a choice of 10,000 rows opens, in ms': middle(many),
    'compared with one of 100 rows, times': middle(many) / middle(few),
    'its rows answer a typed letter, in ms': middle(letter),
  }
}
