/** An order with 40 SKUs and 400 fei tickets beside one with 4 SKUs and 40 tickets: its hand-over and its step board. */
export async function measure(page, url) {
  // The two orders are measured one after the other on the same page: 3 is the small one, 2 the
  // large one.
  const [few, many] = [await measureOrder(page, url, 3), await measureOrder(page, url, 2)]
  return {
    'the hand-over of 200 bundles opens, in ms': many.handover,
    'compared with one of 20 bundles, times': many.handover / few.handover,
    'the step board of 200 bundles opens, in ms': many.board,
    'compared with a board of 20 bundles, times': many.board / few.board,
    '5000 pixels scrolled on that board, in ms': many.scroll,
    'compared with the board of 20 bundles, times': many.scroll / few.scroll,
  }
}

async function measureOrder(page, url, id) {
  const rounds = { handover: [], board: [], scroll: [] }
  for (let round = 0; round < 7; round++) {
    // The round makes each address different; with the same one, the page would not be opened
    // anew.
    await page.goto(`${url}#/pages/order/cutting/cutting?id=${id}&productionType=0,1&outBatchId=3&round=${round}`)
    await page.getByRole('tab', { name: '车间' }).waitFor()
    // The function is sent to the browser as text, so it can use only its argument and what its
    // own body defines.
    rounds.handover.push(await page.evaluate(timeOf, ['裁床交货', '[role=dialog] input']))
    // The hand-over's dialog is still open; a tap in the corner, outside it, comes before the tab
    // is used.
    await page.mouse.click(5, 5)
    rounds.board.push(await page.evaluate(timeOf, ['车间', 'article']))
    rounds.scroll.push(await page.evaluate(scroll))
  }
  // The fourth of seven sorted times is the middle one.
  const middle = (times) => times.sort((one, other) => one - other)[3]
  return Object.fromEntries(Object.entries(rounds).map(([name, times]) => [name, middle(times)]))
}

/** From the tap on a button until what it opens can be seen. */
async function timeOf([name, opened]) {
  // Looks only at elements that take up room on the screen. The label needs only to begin with the
  // text, and without a text any visible match will do.
  const find = (selector, text = '') =>
    [...document.querySelectorAll(selector)].find(
      (each) => each.getClientRects().length && each.textContent.trim().startsWith(text),
    )
  await new Promise((resolve) => setTimeout(resolve, 1500)) // what moves comes to rest
  const start = performance.now()
  find('button', name).click()
  while (!find(opened)) await new Promise((resolve) => setTimeout(resolve))
  await new Promise(requestAnimationFrame)
  await new Promise((resolve) => setTimeout(resolve))
  return performance.now() - start
}

/** 100 pixels with each frame. */
async function scroll() {
  await new Promise((resolve) => setTimeout(resolve, 1000))
  // The document can hold several pages at once, so the one that is visible is taken.
  const box = [...document.querySelectorAll('.page')].find((each) => each.getClientRects().length)
  const start = performance.now()
  // 50 frames of 100 pixels make the 5000 that are reported. Each step waits for a frame, so at 60
  // frames a second the time can not fall much below 830 ms, and two smooth boards compare as
  // about 1.
  for (let frame = 0; frame < 50; frame++) {
    box.scrollTop += 100
    await new Promise(requestAnimationFrame)
  }
  return performance.now() - start
}
