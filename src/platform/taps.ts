// A hurried second tap is meant for what the first one has hit: it must not reach what has come into that place, be it
// the page below a dialog that is gone, the next page, or the backdrop of a sheet.
const hurry = 300
const reach = 24

let last = { time: -hurry, x: 0, y: 0, target: null as EventTarget | null }

window.addEventListener(
  'touchend',
  (event) => {
    const { clientX: x, clientY: y } = event.changedTouches[0]
    const { timeStamp: time, target } = event
    const repeated = time - last.time < hurry && Math.hypot(x - last.x, y - last.y) < reach
    if (repeated && target !== last.target) {
      event.preventDefault() // no click follows
      event.stopPropagation() // a preview that the first tap has opened would close at once
    } else last = { time, x, y, target }
  },
  { capture: true, passive: false },
)
