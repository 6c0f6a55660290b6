/** How long a tree takes to open, and to answer a typed letter. */
export async function measure(page, url) {
  const opening = { 100: [], 10000: [] }
  const typing = []
  for (let run = 0; run < 5; run++) {
    await page.goto(`${url}#/gallery?only=trees`)
    await page.reload()
    await page.getByText('100 行', { exact: true }).waitFor()
    await open(page, '类目')
    for (const rows of [100, 10000]) opening[rows].push(await open(page, `${rows} 行`))
    typing.push(await type(page, '缝'), await type(page, '缝合'))
  }
  return {
    'opening a tree of 100 rows, in ms': median(opening[100]),
    'opening a tree of 10,000 rows, in ms': median(opening[10000]),
    'answering a letter typed over 10,000 rows, in ms': median(typing),
  }
}

const median = (figures) => figures.sort((a, b) => a - b)[figures.length >> 1]

const open = (page, label) =>
  page.evaluate(async (text) => {
    const field = [...document.querySelectorAll('.van-field')].find((each) => each.textContent.includes(text))
    const start = performance.now()
    field.querySelector('[role=combobox]').click()
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
    return performance.now() - start
  }, label)

const type = (page, text) =>
  page.evaluate(async (typed) => {
    const box = [...document.querySelectorAll('[placeholder=按输入搜索]')].at(-1)
    box.value = typed
    const start = performance.now()
    box.dispatchEvent(new Event('input'))
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
    return performance.now() - start
  }, text)
