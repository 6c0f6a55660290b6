/** The cutting of an order with 40 SKUs and 400 fei tickets, beside one with 4 and 40. */
export async function measure(page, url) {
  const tools = await page.context().newCDPSession(page)
  const orders = { large: { id: 2, tickets: 400 }, small: { id: 3, tickets: 40 } }
  const found = { large: { opening: [], labels: [], frames: [] }, small: { opening: [], labels: [], frames: [] } }
  for (let round = 0; round < 6; round++) {
    for (const [size, { id, tickets }] of Object.entries(orders)) {
      await page.goto(`${url}#/pages/application/index`)
      await page.getByText('生产订单', { exact: true }).waitFor()
      const opening = await timeUntil(
        page,
        `location.hash = '/pages/order/cutting/cutting?id=${id}&productionType=0,1,2&outBatchId=3'`,
        `[...document.querySelectorAll('h3')].some((title) => title.textContent.trim() === '菲票 ${tickets}')`,
      )
      const frames = await longestFrame(page, () =>
        tools.send('Input.synthesizeScrollGesture', { x: 200, y: 600, yDistance: -1200, speed: 3000 }),
      )
      const labels = await timeUntil(
        page,
        `[...document.querySelectorAll('button')].find((each) => each.textContent.trim() === '打印菲票').click()`,
        `document.querySelector('.van-popup img')`,
      )
      // The first time, the pages' code has to come as well.
      if (round) Object.entries({ opening, frames, labels }).forEach(([name, time]) => found[size][name].push(time))
    }
  }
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

const timeUntil = (page, act, isDone) =>
  page.evaluate(
    async ([action, condition]) => {
      const start = performance.now()
      new Function(action)()
      const done = new Function(`return ${condition}`)
      while (!done()) await new Promise(requestAnimationFrame)
      await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)))
      return performance.now() - start
    },
    [act, isDone],
  )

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
  return page.evaluate(() => (window.over = true) && window.longest)
}
