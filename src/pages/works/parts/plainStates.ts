import { stateLabel, type StateLabel } from '@/domain/states'

/** The server tells these states in words. */
export const plainStates: Record<string, StateLabel> = { 处理中: stateLabel('处理中'), 已办结: stateLabel('已办结') }
