/** Runs an action once its calls have paused for so many milliseconds, with what the last one gave. */
export function debounce<Given extends unknown[]>(act: (...given: Given) => unknown, pause: number) {
  let timer: ReturnType<typeof setTimeout>
  return (...given: Given) => {
    clearTimeout(timer)
    timer = setTimeout(() => act(...given), pause)
  }
}
