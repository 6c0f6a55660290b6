declare global {
  interface Window {
    /** Of index.html: says that the app doesn't open, and starts it again as soon as that can work. */
    startFailed?: () => void
  }
}

/** True when the phone has started the app as it had kept it, without asking the server. */
export function wasKept() {
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return !start?.transferSize
}

/** True when the server has another build of the app than the one that runs. */
export async function isOutdated() {
  const mine = document.querySelector('#files')?.textContent
  if (!mine) return false
  const page = await fetch(location.pathname, { cache: 'no-store' }).then(
    (answer) => (answer.ok ? answer.text() : ''),
    () => '',
  )
  return page.includes('id="files"') && !page.includes(mine)
}
