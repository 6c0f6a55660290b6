import type { StateLabel } from '@/domain/states'

/** The server tells these states in words. */
export const plainStates: Record<string, StateLabel> = { 处理中: ['处理中', 'attention'], 已办结: ['已办结', 'done'] }
