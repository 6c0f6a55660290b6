/** From the scanner's broadcast to the page that takes the code. */
export async function measure(page, url) {
  await page.goto(`${url}#/gallery?only=codes`)
  await page.waitForTimeout(1000)
  const time = await page.evaluate(async () => {
    const { listenToScanner } = await import('/src/platform/scanner.ts')
    return new Promise((resolve) => {
      const start = performance.now()
      listenToScanner(() => resolve(performance.now() - start))
      const detail = { scannerdata: 'SKU0001' }
      dispatchEvent(new CustomEvent('com.android.server.scannerservice.broadcast', { detail }))
    })
  })
  return { 'from a scan to its page, in ms': time }
}
