// Suppliers as the office finds and keeps them.
import {
  addSupplier,
  delSupplier,
  getSpIdNames,
  setStatu,
  supplierLikeNameList,
  supplierList,
  updataSupplier,
} from '@/api/partners/supplierApi'
import { isTyped } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import type { Supplier, SupplierFields } from '@/domain/partners/supplier'
import { accountOwner } from '@/domain/people/payeeAccount'
import { enabling } from '@/domain/states'
import { coded } from '../formFields'
import { Page } from '../records'
import { Refusal } from '../refusal'
import { answer, type Sent, toAll } from '../server'
import { materials } from '../styles/materials/materials'
import { now } from '../time'
import { purchaseOrders } from '../warehouse/purchases/purchases'
import { addFirstAccount, bankDataOf } from './partnerAccounts'
import { suppliers, type KeptSupplier } from './suppliers'

/**
 * Bank data are not part of the kept record, so they are joined on at reading time. The result
 * always shows the supplier's accounts as they stand at that moment.
 */
const withBank = (supplier: KeptSupplier): Supplier => ({
  ...supplier,
  ...bankDataOf(accountOwner.supplier, supplier.id),
})

answer(
  supplierList,
  ({ name = '', supplierClass, settlementType, enable, ...paging }) => {
    // A filter that is missing or empty lets every supplier through: the default name '' is
    // contained in any name, and the other tests are skipped when they have no value. The text '0'
    // for enable is not empty, so it still filters, as the number 0.
    const { rows, total } = suppliers.page(
      paging,
      (each) =>
        each.name.includes(name) &&
        (!supplierClass || each.supplierClass === supplierClass) &&
        (!settlementType || isSameCode(each.settlementType, settlementType)) &&
        (!enable || each.enable === Number(enable)),
    )
    return new Page(rows.map(withBank), total)
  },
  ['supplier', 'financeBillList'],
)

answer(
  getSpIdNames,
  ({ enable }) =>
    suppliers
      .inOrder((each) => !enable || each.enable === Number(enable))
      .map(({ id, name, settlementType }) => ({ id, name, settlementType })),
  toAll,
)

/** Names are alike when one begins with the first two signs of the other, or holds it. */
answer(
  supplierLikeNameList,
  ({ name, id }) =>
    suppliers
      .all(
        (each) =>
          each.id !== Number(id) &&
          (each.name.startsWith(name.slice(0, 2)) || each.name.includes(name) || name.includes(each.name)),
      )
      .map(withBank),
  'supplier',
)

/**
 * Adding and updating share this check. It picks out named fields only, so an id, a state or bank
 * data in the request never reach the supplier's record from here.
 */
function typed(sent: Sent<SupplierFields>) {
  const {
    name,
    supplierClass,
    settlementType,
    code = '',
    jstCode = '',
    contacts = '',
    phone,
    address = '',
  } = coded(sent)
  const { remark1 = '', remark2 = '', isTaxable, payAccountName = '' } = coded(sent)
  // The optional fields have defaults above; these four have none, so a missing or empty one ends
  // the request before anything is written. The settlement type has a test of its own because a
  // plain truth test would turn away a code of 0.
  if (!name || !supplierClass || !isTyped(settlementType) || !phone) throw new Refusal('请填写完整的供应商信息')
  return {
    name,
    supplierClass,
    settlementType,
    code,
    jstCode,
    contacts,
    phone,
    address,
    remark1,
    remark2,
    isTaxable,
    payAccountName,
    updateTime: now(),
  }
}

answer(
  addSupplier,
  (sent) => {
    // A new supplier starts enabled. Its id is needed at once, as the account below is filed under
    // it.
    const { id } = suppliers.add({ ...typed(sent), enable: enabling.on, createTime: now() })
    // This takes the request itself, since typed has dropped the bank fields.
    addFirstAccount(accountOwner.supplier, id, sent)
  },
  'supplierAdd',
)

answer(
  updataSupplier,
  (sent) => {
    // Only the fields from typed are overwritten, so id, state and creation time stay as they
    // were.
    Object.assign(suppliers.get(sent.id), typed(sent))
  },
  'supplierUpdate',
)

answer(
  setStatu,
  ({ id, enable }) => {
    // Whatever does not match the code for off switches the supplier on, so the record holds one
    // of the two known values.
    suppliers.get(id).enable = isSameCode(enable, enabling.off) ? enabling.off : enabling.on
  },
  'supplierSetEnable',
)

answer(
  delSupplier,
  ({ id }) => {
    const isHis = (named?: number) => named === Number(id)
    // A material without a supplier passes undefined, which equals no number and so blocks
    // nothing. One material or one purchase order is enough to refuse.
    if (materials.find(({ supplier }) => isHis(supplier)) || purchaseOrders.find(({ supplierId }) => isHis(supplierId)))
      throw new Refusal('该供应商已有物料或采购记录，不能删除，可以禁用')
    suppliers.remove(id)
  },
  'supplierDelete',
)
