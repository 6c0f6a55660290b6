// What the user can do with a page or a record, as its bar, card or menu offers it.
import { ref } from 'vue'
import type { PermissionCode } from '@/config/functions'
import { existence } from '@/utils/permission'

interface Offer {
  /** Only who holds it is offered the action. */
  right?: PermissionCode
  /** False while the record's state does not allow it. */
  fits?: boolean
}

export interface Action extends Offer {
  text: string
  /** Stands there, but can't be used now. */
  disabled?: boolean
  /** The button shows that it runs until its promise is kept; a `posting` also when something else has started it. */
  run: (() => unknown) & { state?: { busy: boolean } }
}

/** What the user may do or see of all that is there: actions, tabs, tiles. */
export const offered = <Each extends Offer>(all: readonly Each[]) =>
  all.filter(({ right, fits = true }) => fits && (!right || existence(right)))

/** Three buttons have room side by side; of more, two are buttons and the others lie in a menu. */
export function arranged(actions: readonly Action[]) {
  const all = offered(actions)
  const room = all.length > 3 ? 2 : 3
  return { buttons: all.slice(0, room), others: all.slice(room) }
}

/** Runs what has been chosen, and tells its text until it is through. */
export function useRun() {
  const running = ref('')
  async function run(action: Action) {
    running.value = action.text
    try {
      await action.run()
    } finally {
      running.value = ''
    }
  }
  return { running, run }
}
