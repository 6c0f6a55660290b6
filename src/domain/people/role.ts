// What a company's people may do: functions are granted to roles, and roles are given to people.
import type { CodeOf } from '../options'

export interface RoleFields {
  name: string
  value: string
  description: string
}

export interface Role extends RoleFields {
  id: number
  /** Who holds it: names, joined by ",". */
  username: string
}

/** What roles are searched by; the name stands there twice. */
export const anyRole = { search: { name: '' }, keyWord: '', username: '' }

/** Names the picker of a role's people in the settings that tell whom a picker offers. */
export const holderPicker = '角色绑定人员'

/** The clients. */
export const side = { pc: 1, phone: 2 } as const
export type Side = CodeOf<typeof side>

/** Functions that both clients have. */
export const bothSides = 0

/** A function of either client, as roles are granted it. */
export interface GrantedFunction {
  id: number
  name: string
  type: typeof bothSides | Side
  /** 1: the role holds it. */
  isCheck: 0 | 1
  child?: GrantedFunction[]
}

/** The server's record of what a role or a member has been granted. */
export interface GrantLink {
  type: 'RoleFunctions' | 'UserRole'
  /** The role that got functions, or the member who got roles. */
  keyId: number
  /** Functions of the PC client, or roles. */
  value?: string
  /** Functions of the phone. */
  btnStr?: string
}

/** The form in which granted ids are stored. */
export const bracketed = (ids: Iterable<number | string>) => [...ids].map((id) => `[${id}]`).join('')

/** Reads granted ids in every form that is about: "[3][5]", "[3,5]" and "3,5". */
export const idsIn = (text?: string | null): string[] => text?.match(/[^\s,"[\]]+/g) ?? []

/** What one client has of the functions. */
export const functionsOn = (client: Side, functions: GrantedFunction[]): GrantedFunction[] =>
  functions
    .filter(({ type }) => type === bothSides || type === client)
    .map((each) => ({ ...each, child: functionsOn(client, each.child ?? []) }))

export const heldIds = (functions: GrantedFunction[]): number[] =>
  functions.flatMap(({ id, isCheck, child = [] }) => (isCheck ? [id, ...heldIds(child)] : heldIds(child)))

/** Whether anything of a function is held, or anything is missing. */
export const hasAny = (held: boolean, { isCheck, child }: GrantedFunction): boolean =>
  child?.length ? child.some((each) => hasAny(held, each)) : !!isCheck === held
