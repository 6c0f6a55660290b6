/** From the first tap on a field until its tree stands there, and from a typed letter until the other rows are gone. */
export async function measure(page, url) {
  const times = { few: [], many: [], letter: [] }
  for (let round = 0; round < 9; round++) {
    await page.goto(`${url}#/gallery?only=trees&round=${round}`) // a new page, whose trees have not been opened yet
    await page.getByRole('combobox', { name: '10000 行' }).waitFor()
    await page.evaluate(timeOf, ['类目'])
    times.few.push(await page.evaluate(timeOf, ['100 行']))
    times.many.push(await page.evaluate(timeOf, ['10000 行']))
    times.letter.push(await page.evaluate(timeOf, ['10000 行', '缝']))
  }
  const [few, many, letter] = Object.values(times).map((each) => each.sort((one, other) => one - other)[4])
  return {
    'a tree of 10,000 rows opens, in ms': many,
    'compared with one of 100 rows, times': many / few,
    'its rows answer a typed letter, in ms': letter,
  }
}

/** Opens the field's tree or, with a text, types it there. */
async function timeOf([field, text]) {
  const find = (selector) => [...document.querySelectorAll(selector)].findLast((each) => each.getClientRects().length)
  await new Promise((resolve) => setTimeout(resolve, 600)) // what moves comes to rest
  const start = performance.now()
  if (text) {
    const box = find('[role=dialog] input')
    box.value = text
    box.dispatchEvent(new Event('input'))
  } else find(`[role=combobox][aria-label="${field}"]`).click()
  await new Promise(requestAnimationFrame)
  await new Promise((resolve) => setTimeout(resolve))
  return performance.now() - start
}
