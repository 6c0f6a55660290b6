import { codesTo } from '@/config/functions/pages'
import { mayHold } from '@/utils/permission'

/** Whether the user may open a page: what leads there is offered to nobody else. */
export const mayOpen = (path: string) => codesTo(path)?.some(mayHold) ?? true
