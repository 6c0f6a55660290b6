// The lines to the running apps, and what is told over them.
import type { ServerNotice } from '@/domain/people/serverNotice'
import { enabling } from '@/domain/states'

export interface Line {
  send(text: string): void
}

const lines = new Map<Line, string>()
let maintenance: ServerNotice | undefined

/** A running app greets with its session's token. */
export function greet(line: Line, greeting: string) {
  try {
    lines.set(line, JSON.parse(greeting).Authorization)
  } catch {
    return // no greeting: whoever it is hears nothing
  }
  if (maintenance) line.send(JSON.stringify(maintenance))
}

export const hangUp = (line: Line) => void lines.delete(line)

export function tellSession(token: string, notice: ServerNotice) {
  for (const [line, holder] of lines) if (holder === token) line.send(JSON.stringify(notice))
}

/** Everybody hears that the server is being looked after, and whoever connects meanwhile, too. */
export function tellMaintenance(notice: ServerNotice) {
  maintenance = notice.status === enabling.on ? notice : undefined
  for (const line of lines.keys()) line.send(JSON.stringify(notice))
}
