// The lines to the running apps, and what is told over them.

export interface Line {
  send(text: string): void
}

export interface Notice {
  type: '0001' | '0002' | '0005' | '0006'
  status?: 0 | 1
  apkVersion?: string
  upgradeType?: string
}

const lines = new Map<Line, string>()
let maintenance: Notice | undefined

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

export function tellSession(token: string, notice: Notice) {
  for (const [line, holder] of lines) if (holder === token) line.send(JSON.stringify(notice))
}

/** Everybody hears that the server is being looked after, and whoever connects meanwhile, too. */
export function tellMaintenance(notice: Notice) {
  maintenance = notice.status === 0 ? notice : undefined
  for (const line of lines.keys()) line.send(JSON.stringify(notice))
}
