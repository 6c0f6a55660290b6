/** A state has one colour everywhere: grey not begun, blue under way, green done, orange attention, red refused or missing. */
export type StateColour = 'idle' | 'running' | 'done' | 'attention' | 'refused'

/** How a record's state is shown. */
export type StateLabel = readonly [text: string, colour: StateColour]

/** Many things are told by these two: whether somebody has done them. */
export const openOrDone = { open: 0, done: 2 } as const

/** Whether a record is in use, or switched off. */
export const enabling = { on: 0, off: 1 } as const
export const enableStates: Record<string, StateLabel> = { 0: ['启用', 'done'], 1: ['禁用', 'refused'] }

/** The states as choices. */
export const optionsOf = (labels: Record<string, StateLabel>) =>
  Object.entries(labels).map(([value, [label]]) => ({ value, label }))
