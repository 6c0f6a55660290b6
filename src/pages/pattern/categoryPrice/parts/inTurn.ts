/** For fields that are saved as soon as they are left: one change after the other, and none is dropped. */
export function inTurn() {
  let last: Promise<unknown> = Promise.resolve()
  return (change: () => Promise<unknown>) => (last = last.then(change, change))
}
