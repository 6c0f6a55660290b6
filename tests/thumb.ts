/** A finger goes down and up, perhaps elsewhere, at a time of its own; unless somebody stops it, a click follows. */
export function touch(target: Element, time: number, [x, y]: number[], [endX, endY]: number[] = [x, y]) {
  const at = (event: Event) => target.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: time }))
  const finger = (clientX: number, clientY: number) => {
    const touches = [new Touch({ identifier: 0, target, clientX, clientY })]
    return { touches, changedTouches: touches, bubbles: true, cancelable: true }
  }
  at(new TouchEvent('touchstart', finger(x, y)))
  const isHeard = at(new TouchEvent('touchend', finger(endX, endY)))
  if (isHeard && x === endX && y === endY) at(new MouseEvent('click', { bubbles: true, cancelable: true }))
  return isHeard
}
