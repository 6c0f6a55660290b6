/**
 * Filter choices: 0 for unfinished, 2 for finished.
 */
export const finishStates = [
  { value: 0, label: '未完成' },
  { value: 2, label: '已完成' },
]
