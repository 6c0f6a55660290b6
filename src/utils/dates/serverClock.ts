/** By how much the server's clock is ahead of the phone's, in ms; unknown where a backend on another address hides it. */
let ahead: number | undefined

export const hearServerTime = (date: string | null) => void (date && (ahead = Date.parse(date) - Date.now()))

/** What the server's clock shows at a moment of the phone's, and how far that may be wrong. */
export const serverTime = (moment: number) => ({
  time: moment + (ahead ?? 0),
  error: ahead === undefined ? 60_000 : 5000,
})
