/** The way of a thumb through a long list, and back to its top. */
export async function measure(page, url) {
  await page.goto(`${url}#/gallery?only=lists`)
  await page.getByText('CG20240001').waitFor()
  const tools = await page.context().newCDPSession(page)
  const flick = (yDistance) =>
    tools.send('Input.synthesizeScrollGesture', { x: 200, y: 500, yDistance, speed: 3000, gestureSourceType: 'touch' })

  await page.evaluate(() => {
    let last = performance.now()
    window.frames500 = []
    requestAnimationFrame(function next(now) {
      window.frames500.push(now - last)
      last = now
      requestAnimationFrame(next)
    })
  })
  while (!(await page.getByText('500. ').count())) await flick(-3000)
  const down = await page.evaluate(() => window.frames500.splice(0))
  await flick(60000)
  const up = await page.evaluate(() => window.frames500.splice(0))
  return {
    'longest frame while 500 cards come, in ms': Math.max(...down),
    'longest frame on the way back, in ms': Math.max(...up),
  }
}
