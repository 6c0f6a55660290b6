// What the logged-in user may see and do.
import { shallowRef } from 'vue'
import type { PermissionCode } from '@/config/functions'
import type { MenuEntry } from '@/domain/people/login'
import { storage } from '@/platform/storage'

/** The functions that the user holds; undefined until they have been loaded once. */
export const permissionMenu = shallowRef(storage.get<MenuEntry[]>('findMenu'))
const codes = shallowRef(new Set(storage.get<string[]>('power')))

export function keepMenu(menu: MenuEntry[]) {
  permissionMenu.value = menu
  storage.set('findMenu', menu)
  setbuttonPower(menu)
}

/** Every code of the menu, at every depth, is one that the user holds. */
export function setbuttonPower(menu: MenuEntry[]) {
  codes.value = new Set(codesOf(menu))
  storage.set('power', [...codes.value])
}

const codesOf = (menu: MenuEntry[]): string[] => menu.flatMap(({ proUrl, child }) => [proUrl, ...codesOf(child ?? [])])

/** True when the user holds the function. */
export const existence = (code: PermissionCode) => codes.value.has(code)

/** The same for whoever asks before the menu has come: until then nothing is kept from him. */
export const mayHold = (code: string) => !permissionMenu.value || codes.value.has(code)

export function forgetPermissions() {
  permissionMenu.value = undefined
  codes.value = new Set()
  storage.remove('findMenu', 'power')
}
