/*
 * Gathers the roles from the trades' modules into one record, whose key order gives each role its
 * id; the administrator is built here from the complete menus.
 */
import { codesOf, pcMenu, phoneMenu } from '../functions'
import { role } from './granting'
import { accountant, merchandiser, purchaser } from './office'
import { designer, patternMaker, sampleSewer } from './samples'
import { inspector, keeper } from './warehouse'
import { cutter, factory, factoryAdministrator, finisher, foreman, worker } from './workshop'

/**
 * The codes come after the spread, or the empty ones from role would stay.
 */
const administrator = {
  ...role('管理员', 'admin', '可使用全部功能', []),
  codes: codesOf(phoneMenu),
  pcCodes: codesOf(pcMenu),
}

/** In the order of their ids. */
export const demoRoles = {
  administrator,
  worker,
  factory,
  keeper,
  inspector,
  merchandiser,
  factoryAdministrator,
  cutter,
  finisher,
  purchaser,
  designer,
  accountant,
  foreman,
  sampleSewer,
  patternMaker,
}

export type DemoRole = keyof typeof demoRoles

/**
 * Counts from 1: keeper is fourth, so its id is 4. A role put in between would shift all later
 * ids.
 */
export const idOfRole = (name: DemoRole) => Object.keys(demoRoles).indexOf(name) + 1
