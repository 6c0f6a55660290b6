/** From the scanner's broadcast to what the page shows of it. */
export async function measure(page, url) {
  await page.goto(`${url}#/gallery?only=codes`)
  await page.getByText('最近扫描').waitFor()
  const time = await page.evaluate(
    () =>
      new Promise((resolve) => {
        const start = performance.now()
        const shown = new MutationObserver(() => resolve(performance.now() - start))
        // The observer has to watch before the event is sent, or a change made at once would be
        // missed. The first change in the body settles the promise; later ones have no effect.
        shown.observe(document.body, { subtree: true, characterData: true, childList: true })
        // The scanned text is a row of name=value pairs parted by #, here an id, a position and a
        // type.
        const detail = { scannerdata: 'id=12#position=A-01#type=depot' }
        dispatchEvent(new CustomEvent('com.android.server.scannerservice.broadcast', { detail }))
      }),
  )
  return { 'from a scan to what its page shows, in ms': time }
}
