/** True when the server has another build of the app than the one that runs. */
export async function isOutdated() {
  const mine = document.querySelector('#files')?.textContent
  const page = await fetch(location.pathname, { cache: 'no-store' }).then(
    (answer) => (answer.ok ? answer.text() : ''),
    () => '',
  )
  return !!mine && !!page && !page.includes(mine)
}
