/** A thumb that flicks through the last of 500 cards, as they come, and back; then another page, and back to them. */
export async function measure(page, url) {
  await page.goto(`${url}#/gallery?only=lists`)
  const shown = (number) => page.getByText(`${number}. CG`).count()
  // Brings the bottom of the list into view until card 440 has come, which leaves the last 60 for
  // the measured flicks.
  while (!(await shown(440))) {
    await page.evaluate(() => document.querySelector('.list')?.scrollIntoView(false))
    await page.waitForTimeout(50)
  }

  await page.evaluate(() => {
    const frames = (window.frames = [])
    let last = performance.now()
    // Notes the time between frames for as long as the document lives. The later steps only change
    // the hash, so the same loop goes on through all of them.
    requestAnimationFrame(function next(now) {
      frames.push(now - last)
      last = now
      requestAnimationFrame(next)
    })
  })
  const tools = await page.context().newCDPSession(page)
  const flick = async (yDistance) => {
    await page.waitForTimeout(200) // what this script asked of the page is over
    // Waits a frame, then empties the array in place: the loop holds on to this very array and
    // would not see a new one.
    await page.evaluate(() => new Promise(requestAnimationFrame).then(() => void window.frames.splice(0)))
    // A negative distance scrolls down. At 3000 pixels a second, -3000 takes one second and the
    // way back of 15,000 five.
    await tools.send('Input.synthesizeScrollGesture', {
      x: 200,
      y: 500,
      yDistance,
      speed: 3000,
      gestureSourceType: 'mouse',
    })
    return page.evaluate(() => Math.max(...window.frames))
  }

  const down = []
  while (!(await shown(500))) down.push(await flick(-3000))
  const wayBack = await flick(15_000)

  await page.evaluate(() => (location.hash = '/pages/set/set'))
  await page.getByText('个人设置').waitFor()
  await page.waitForTimeout(1000)
  // Drops the frames of opening the other page, so only the return is measured.
  await page.evaluate(() => void window.frames.splice(0))
  await page.goBack()
  await page.waitForTimeout(2000)
  return {
    'longest frame while the last of 500 cards come, in ms': Math.max(...down),
    'longest frame on the way back, in ms': wayBack,
    'longest frame of coming back to them from another page, in ms': await page.evaluate(() =>
      Math.max(...window.frames),
    ),
  }
}
