/** The cutting of an order with 40 SKUs and 400 fei tickets, beside one with 4 and 40. */
export async function measure(page, url) {
  const tools = await page.context().newCDPSession(page)
  // The number of tickets is also the text that tells when the order is shown, so it has to match
  // the demonstration's data.
  const orders = { large: { id: 2, tickets: 400 }, small: { id: 3, tickets: 40 } }
  const found = { large: { opening: [], labels: [], frames: [] }, small: { opening: [], labels: [], frames: [] } }
  for (let round = 0; round < 6; round++) {
    for (const [size, { id, tickets }] of Object.entries(orders)) {
      // Each turn starts from the grid, so that opening the order is a real change of page.
      await page.goto(`${url}#/pages/application/index`)
      await page.getByText('生产订单', { exact: true }).waitFor()
      const address = `/pages/order/cutting/cutting?id=${id}&productionType=0,1,2&outBatchId=3`
      const opening = await timeUntil(page, { address }, ['h3', `菲票 ${tickets}`])
      const frames = await longestFrame(page, () =>
        tools.send('Input.synthesizeScrollGesture', { x: 200, y: 600, yDistance: -1200, speed: 3000 }),
      )
      // An image has no text of its own, so the empty text matches the first label that is
      // visible.
      const labels = await timeUntil(page, { button: '打印菲票' }, ['.van-popup img', ''])
      // The first time, the pages' code has to come as well.
      if (round) Object.entries({ opening, frames, labels }).forEach(([name, time]) => found[size][name].push(time))
    }
  }
  // Gives the large order's middle time and its ratio to the small one's: 300 ms against 100 ms
  // gives [300, 3].
  const compared = (name) => {
    const [large, small] = [found.large[name], found.small[name]].map((times) => times.sort((a, b) => a - b)[2])
    return [large, large / small]
  }
  const [opening, frames, labels] = ['opening', 'frames', 'labels'].map(compared)
  return {
    'an order with 400 fei tickets opens, in ms': opening[0],
    'compared with one with 40, times': opening[1],
    'longest frame on the way through its tickets, in ms': frames[0],
    'compared with 40 tickets, times': frames[1],
    'its labels show, in ms': labels[0],
    'compared with 40 labels, times': labels[1],
  }
}

/** From an opened address, or a tapped button, until something with a text is shown. */
const timeUntil = (page, act, wanted) =>
  page.evaluate(
    async ([{ address, button }, [selector, text]]) => {
      // Pages that were left are still in the document.
      const find = (kind, content) =>
        [...document.querySelectorAll(kind)].find(
          (each) => each.textContent.trim() === content && each.getClientRects().length,
        )
      const start = performance.now()
      // Changing the hash stays in the loaded document, so the time covers the client's own
      // routing and drawing, not a reload.
      if (address) location.hash = address
      else find('button', button).click()
      while (!find(selector, text)) await new Promise(requestAnimationFrame)
      // The second callback runs in the frame after the first, so the one that holds the found
      // element has been drawn by then.
      await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
      return performance.now() - start
    },
    [act, wanted],
  )

/**
 * Starts a loop in the page, lets act run outside it, then reads the longest gap between two
 * frames. The state lies on window because the two evaluate calls share nothing else.
 */
async function longestFrame(page, act) {
  await page.evaluate(() => {
    let last = performance.now()
    window.longest = 0
    window.over = false
    requestAnimationFrame(function next(now) {
      window.longest = Math.max(window.longest, now - last)
      last = now
      if (!window.over) requestAnimationFrame(next)
    })
  })
  await act()
  return page.evaluate(() => {
    // Ends the loop at its next frame. The document outlives the rounds, so loops that went on
    // would pile up.
    window.over = true
    return window.longest
  })
}
