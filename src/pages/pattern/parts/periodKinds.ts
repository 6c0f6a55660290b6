// What differs between the periods of factory sampling and those of market procurement.
import * as procurement from '@/api/sampleApi'
import * as sampling from '@/api/styles/styleMaterialApi'

/**
 * Has the same keys as `procurementPeriods`, so code that is handed either one can load, add,
 * rename and remove without asking which it has.
 */
export const samplingPeriods = {
  name: '打版期数',
  load: sampling.sampleProductionPeriodList,
  add: sampling.sampleProductionPeriodAdd,
  rename: sampling.sampleProductionPeriodUpdate,
  remove: sampling.sampleProductionPeriodDelete,
  rights: {
    add: 'sampleProductionPeriodAdd',
    rename: 'sampleProductionPeriodUpdate',
    remove: 'sampleProductionPeriodDelete',
  },
  texts: { rename: '编辑', remove: '删除' },
  page: 'pages/pattern/factoryTypeset/index',
} as const

/**
 * The button texts are shorter here, and tests find the buttons by them.
 */
export const procurementPeriods = {
  name: '拿货期数',
  load: procurement.fetchGoodsPeriodList,
  add: procurement.fetchGoodsPeriodAdd,
  rename: procurement.fetchGoodsPeriodUpdate,
  remove: procurement.fetchGoodsPeriodDelete,
  rights: { add: 'fetchGoodsPeriodAdd', rename: 'fetchGoodsPeriodUpdate', remove: 'fetchGoodsPeriodDelete' },
  texts: { rename: '改', remove: '删' },
  page: 'pages/pattern/marketProcurement/index',
} as const

/**
 * Because of `as const`, `page` and `name` are literal types that tell the two apart. A key added
 * to one object alone cannot be read from this union without narrowing.
 */
export type PeriodKind = typeof samplingPeriods | typeof procurementPeriods
