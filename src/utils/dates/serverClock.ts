import { config } from '@/config'

/** By how much the server's clock is ahead of the phone's, in ms; unknown where a backend on another address hides it. */
let ahead: number | undefined

export const hearServerTime = (date: string | null) => void (date && (ahead = Date.parse(date) - Date.now()))

/** Between the zones of phone and company. */
const shift = () => (60 * config.zone + new Date().getTimezoneOffset()) * 60_000

/** What the company's clocks show, whatever the phone's does. */
export const now = () => Date.now() + (ahead ?? 0) + shift()

/** How far that may be wrong. */
export const clockError = () => (ahead === undefined ? 60_000 : 5000)
