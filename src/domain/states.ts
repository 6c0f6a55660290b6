/** A state has one colour everywhere: grey not begun, blue under way, green done, orange attention, red refused or missing. */
export type StateColour = 'idle' | 'running' | 'done' | 'attention' | 'refused'

/** How a record's state is shown. */
export type StateLabel = readonly [text: string, colour: StateColour]

/** The states as choices. */
export const optionsOf = (labels: Record<string, StateLabel>) =>
  Object.entries(labels).map(([value, [label]]) => ({ value, label }))
