// Rows that many fields choose from: factories, suppliers, shops and the like. They are loaded once for all fields.
import { shallowRef } from 'vue'
import { accountCommonList } from '@/api/approvals/reviewApi'
import { brandConmmonList } from '@/api/commonListApi'
import { assetAreaList, assetClassList } from '@/api/office/assetApi'
import { PatternCategoryClassList } from '@/api/partners/processingFactoryApi'
import { getSpIdNames } from '@/api/partners/supplierApi'
import { getOrganizationTree } from '@/api/people/organizationApi'
import { positionList } from '@/api/production/outBatchApi'
import { factoryList, groupChatList, materialClassCommonList } from '@/api/production/productionApi'
import { progressTypeCommonList, storageLcationCommonList } from '@/api/sampleApi'
import { categoryClassList } from '@/api/styles/styleClassApi'
import { commonCodeList } from '@/api/styles/styleMaterialApi'
import { fullNameOf } from '@/domain/finance/payerAccount'
import { accountOwner, byDefault } from '@/domain/people/payeeAccount'
import { userStatus } from '@/domain/people/user'
import { enabling } from '@/domain/states'
import { enabledClasses } from '@/domain/styles/styleClass'
import { store } from '@/store'

const lifetime = 60_000

export function sharedRows<Row>(ask: () => Promise<Row[]>) {
  /** Nothing until they have come; none when they did not. */
  const rows = shallowRef<Row[]>()
  let asked = { token: '', at: 0 }

  /** Reads them again. False: they did not come. */
  async function renew() {
    const mine = (asked = { token: store.accessToken, at: Date.now() })
    try {
      const answer = await ask()
      if (mine === asked) rows.value = answer
      return true
    } catch (reason) {
      if (mine === asked) {
        asked = { token: '', at: 0 }
        rows.value ??= []
      }
      if (reason instanceof Error) throw reason // a refusal of the server has been shown already
      return false
    }
  }

  /** For a field that names what it holds, and with `fresh` for one that offers them now. */
  function need(fresh = false) {
    if (asked.token !== store.accessToken) rows.value = undefined
    else if (!fresh || Date.now() - asked.at < lifetime) return
    void renew()
  }

  /** Somebody has changed one of them. */
  const changed = () => void (rows.value && renew())

  return { rows, need, renew, changed }
}

export type SharedRows<Row> = ReturnType<typeof sharedRows<Row>>

export const factoryRows = sharedRows(() => factoryList())
/** Those in use, and all. */
export const supplierRows = sharedRows(() => getSpIdNames({ enable: enabling.on }))
export const allSupplierRows = sharedRows(() => getSpIdNames({}))
export const brandRows = sharedRows(() => brandConmmonList({ currentPage: 1, pageSize: 2000 }))
/** Who looks after orders, and who pays. */
export const merchandiserRows = sharedRows(() => positionList())
export const accountantRows = sharedRows(() =>
  positionList({ currentPage: 1, pageSize: 10_000, statusStr: userStatus.present, positionNameAlike: '财务' }),
)
/** The accounts that the company usually pays from. */
export const payerRows = sharedRows(async () => {
  const accounts = await accountCommonList({
    currentPage: 1,
    pageSize: 1000,
    type: accountOwner.company,
    isDefault: byDefault.yes,
  })
  return accounts.map((account) => ({ ...account, fullName: fullNameOf(account) }))
})
/** Where colleagues can be told many at once. */
export const groupChatRows = sharedRows(() => groupChatList())
/** The classes that styles can have, as a tree. */
export const styleClassRows = sharedRows(() => categoryClassList({}).then(enabledClasses))
/** The same with those that are switched off: there is still work on their styles. */
export const allStyleClassRows = sharedRows(() => PatternCategoryClassList({ parentNum: '-1', useStatus: 4 }))
/** The classes of packaging, as a tree. */
export const packagingClassRows = sharedRows(() => materialClassCommonList({}).then(({ data }) => data))

/** The company's departments, as a tree. */
export const departmentRows = sharedRows(async () => {
  const tree = await getOrganizationTree({ id: '' })
  return Array.isArray(tree) ? tree : [] // a refusal comes as it is, too
})

/** The kinds of assets, and where these are kept: trees, too. */
export const assetClassRows = sharedRows(() => assetClassList())
export const assetAreaRows = sharedRows(() => assetAreaList())

/** Where sample garments lie, and the kinds that are made. */
export const samplePlaceRows = sharedRows(() => storageLcationCommonList())
export const sampleTypeRows = sharedRows(() => progressTypeCommonList({ currentPage: 1, pageSize: 100 }))

type CodeRows = ReturnType<typeof codeRowsOf>
const codeRowsOf = (type: number) => sharedRows(() => commonCodeList({ type }).then(({ data }) => data))
const codeLists = new Map<number, CodeRows>()

/** One of the company's short lists. */
export function commonCodeRows(type: number) {
  const list = codeLists.get(type) ?? codeRowsOf(type)
  codeLists.set(type, list)
  return list
}
