// Processing factories as the office finds and keeps them.
import {
  processingFactoryAdd,
  processingFactoryDelete,
  processingFactoryDisableAuto,
  processingFactoryEnableAuto,
  processingFactoryList,
  processingFactorySetEnable,
  processingFactorySetUnable,
  processingFactoryUpdate,
  updateOutBatchDataStatus,
} from '@/api/partners/processingFactoryApi'
import {
  factoryCloseOutExamine,
  factoryList,
  factoryOpenOutExamine,
  processingFactoryList as processingFactoryPage,
} from '@/api/production/productionApi'
import { isTyped, isUnsigned } from '@/domain/numberRules'
import { isSameCode } from '@/domain/options'
import { factorySwitch, noAccount, type Factory, type FactoryFields, type FactoryName } from '@/domain/partners/factory'
import { invoices } from '@/domain/partners/options'
import { accountOwner } from '@/domain/people/payeeAccount'
import { enabling } from '@/domain/states'
import { auditStatuses } from '@/domain/warehouse/outOrders/outOrder'
import { giveOutWaiting } from '../deliveries/inspection/stages'
import { coded, pictureAt } from '../formFields'
import { tenants } from '../people/accounts'
import type { Caller } from '../people/sessions'
import { orders } from '../production/orders/orders'
import { pageOf } from '../records'
import { Refusal } from '../refusal'
import { factory, garments, isHolder, openRecordOf } from '../samples/garments'
import { answer, answerPartners, byRecord, demand, type Sent, toAll } from '../server'
import { opensStyles } from '../styles/rights'
import { now } from '../time'
import { outOrders } from '../warehouse/outOrders/outOrders'
import { factories, newFactory, seesFactory, type KeptFactory } from './factories'
import { addFirstAccount, bankDataOf, forgetAccounts } from './partnerAccounts'

/**
 * Joins the stored record with what is kept elsewhere: the company's name from its tenant and the
 * three bank fields from the default account. Nothing is copied into the record, so a renamed
 * company or a new default account shows at the next reading.
 */
const asListed = (factory: KeptFactory): Factory => ({
  ...factory,
  factoryName: tenants.get(factory.factoryId).name,
  ...bankDataOf(accountOwner.factory, factory.factoryId),
})

/** Whoever only chooses one learns its name. A style's page shows where the factories of its special processes are reached. */
function shownTo({ may }: Caller, factory: Factory): Factory {
  // With the right to the office page the whole record passes. Everybody else gets a new one built
  // from the few fields picked below, so a field that is added to factories stays hidden until it
  // is named here.
  if (may('processingFactory')) return factory
  const { id, factoryId, name, isEnable, coordinator, mobile, address, addressDetail } = factory
  // Without such a right this is false, and spreading false adds nothing, so newFactory settles
  // what the contact fields hold.
  const contact = opensStyles.some(may) && { mobile, address, addressDetail }
  const told = newFactory(factoryId, name, { isEnable, coordinator, createTime: '', ...contact })
  return { ...told, ...noAccount, id, factoryName: '' }
}

/** These are codes that are sent as they are kept. */
const codes = ['businessType', 'financeStaff', 'coordinator', 'isEnable', 'autoDistribut', 'type', 'cutType'] as const

/** The company's people see all factories, a factory's people their own. */
const seenBy = (caller: Caller) => factories.all(({ factoryId }) => seesFactory(caller, factoryId))

// Names are searched as parts of the text, codes as equal strings: a kept 1 matches a sent "1". An
// empty or missing code filters nothing. The page is cut after the filters and before shownTo, so
// the reduced records are made just for the rows that are sent.
answerPartners(
  processingFactoryList,
  ({ name = '', factoryName = '', ...sent }, caller) =>
    pageOf(
      seenBy(caller)
        .map(asListed)
        .filter(
          (each) =>
            each.name.includes(name) &&
            each.factoryName.includes(factoryName) &&
            codes.every((code) => !sent[code] || String(each[code]) === sent[code]),
        ),
      sent,
    ).map((factory) => shownTo(caller, factory)),
  byRecord,
)

const asChoice = ({ id, factoryId, name, isEnable, coordinator }: KeptFactory): FactoryName => ({
  id,
  factoryId,
  name,
  isEnable,
  coordinator,
})
/**
 * The choices run in the opposite order to the office's list, which takes seenBy as it comes.
 */
export const choicesOf = (caller: Caller) => seenBy(caller).reverse().map(asChoice)

answerPartners(factoryList, (_sent, caller) => choicesOf(caller), toAll)
answerPartners(
  processingFactoryPage,
  (paging, caller) =>
    pageOf(seenBy(caller).reverse(), paging).map((each) => ({ ...asChoice(each), cutType: each.cutType })),
  toAll,
)

/** All that the form can change; its company and its accounts are none of that. */
function typed({ outPriceRate = '', coordinator, financeStaff, ...sent }: Sent<FactoryFields>) {
  // The three fields taken out above don't pass through coded; they are handled by hand further
  // down. A missing isTaxable counts as no invoices.
  const { name, businessType, settlementType, isTaxable = invoices.none, contacts, mobile } = coded(sent)
  // The truth tests refuse 0 as well as empty text; settlementType goes through isTyped instead.
  if (!name || !businessType || !isTyped(settlementType) || !contacts || !mobile)
    throw new Refusal('请填写完整的加工厂信息')
  // The rate may stay empty; the number rule applies to a rate that was typed.
  if (outPriceRate && !isUnsigned(outPriceRate)) throw new Refusal('外发工价百分比只能输入数字')
  // Naming the fields one by one drops whatever else was sent. Optional texts left out become '',
  // and the update writes them all, so leaving one out there empties it. Number('') is 0 and
  // Number(undefined) is NaN; both fall through to '' when no coordinator or finance person is
  // chosen.
  return {
    name,
    businessType,
    settlementType,
    contacts,
    mobile,
    code: sent.code ?? '',
    jstCode: sent.jstCode ?? '',
    address: sent.address ?? '',
    addressDetail: sent.addressDetail ?? '',
    memo: sent.memo ?? '',
    isTaxable,
    payAccountName: sent.payAccountName ?? '',
    outPriceRate,
    coordinator: Number(coordinator) || ('' as const),
    financeStaff: Number(financeStaff) || ('' as const),
  }
}

answer(
  processingFactoryAdd,
  (sent) => {
    // Takes the id from the tenant that was found and not from the form, so the strict comparison
    // below works with the id as it is kept.
    const { id: factoryId } = tenants.get(sent.factoryId)
    const bound = factories.find((each) => each.factoryId === factoryId)
    if (bound) throw new Refusal(`该公司已绑定加工厂${bound.name}`)
    // Both typed and pictureAt run before anything is stored, so a refused form leaves neither a
    // factory nor an account behind. The name is split off because newFactory takes it as an
    // argument of its own.
    const { name, ...fields } = typed(sent)
    const disclaimerAgreement = pictureAt(sent.disclaimerAgreement)
    factories.add(newFactory(factoryId, name, { ...fields, disclaimerAgreement, createTime: now() }))
    addFirstAccount(accountOwner.factory, factoryId, sent)
  },
  'processingFactoryAdd',
)

answer(
  processingFactoryUpdate,
  (sent) => {
    const factory = factories.get(sent.id)
    // When no picture comes with the form the former one stays, so an update can replace the
    // agreement but not take it away.
    const disclaimerAgreement = pictureAt(sent.disclaimerAgreement) || factory.disclaimerAgreement
    // The arguments are worked out before Object.assign writes, so a refusal from typed leaves the
    // record as it was.
    Object.assign(factory, typed(sent), { disclaimerAgreement })
  },
  'processingFactoryUpdate',
)

answer(
  processingFactoryDelete,
  ({ id }) => {
    // Orders, out orders and accounts refer to the company's factoryId, not to the id of this
    // record. It has to be read before the record is removed.
    const { factoryId } = factories.get(id)
    const isIts = (each: { factoryId?: number }) => each.factoryId === factoryId
    // Whatever still refers to the factory, paired with the end of the message. A deleted out
    // order doesn't count; a garment counts while its open record names the factory as holder.
    const uses = [
      [orders.find(isIts), '已有生产单'],
      [outOrders.find((each) => isIts(each) && each.status !== auditStatuses.deleted), '已有出库单'],
      [garments.find((each) => isHolder(factory(factoryId), openRecordOf(each)?.holder)), '还有样衣'],
    ] as const
    // The first use found gives the reason: a factory with both an order and a garment is refused
    // because of the order.
    const use = uses.find(([found]) => found)
    if (use) throw new Refusal(`该加工厂${use[1]}，不能删除，可以禁用`)
    factories.remove(id)
    // Accounts hang on the company, which outlives this record. If they stayed, the same company
    // added again would be paid into its old account.
    forgetAccounts(accountOwner.factory, factoryId)
  },
  'processingFactoryDelete',
)

/** Changes all factories that are named by an id, joined by ",". */
function change(ids: string, key: 'id' | 'factoryId', fields: Partial<KeptFactory>) {
  // Whole entries are compared as strings, so "1,12" changes 1 and 12 but not 2. An id that
  // matches no factory is passed over without an error.
  const named = ids.split(',')
  for (const factory of factories.all((each) => named.includes(String(each[key])))) Object.assign(factory, fields)
}

answer(
  processingFactorySetEnable,
  ({ ids }) => change(ids, 'id', { isEnable: enabling.on }),
  'processingFactorySetEnable',
)
answer(
  processingFactorySetUnable,
  ({ ids }) => change(ids, 'id', { isEnable: enabling.off }),
  'processingFactorySetUnable',
)
answer(
  factoryOpenOutExamine,
  ({ ids }) => change(ids, 'id', { outExamineStatus: factorySwitch.on }),
  'factoryOpenOutExamine',
)
answer(
  factoryCloseOutExamine,
  ({ ids }) => change(ids, 'id', { outExamineStatus: factorySwitch.off }),
  'factoryOpenOutExamine',
)
answer(
  processingFactoryEnableAuto,
  ({ factoryIds }) => {
    // The switch is set before giveOutWaiting runs for each company, so that call already meets
    // the new setting. The ids are company ids here, hence the key factoryId.
    change(factoryIds, 'factoryId', { autoDistribut: factorySwitch.on })
    factoryIds.split(',').forEach((id) => giveOutWaiting(Number(id)))
  },
  'factoryEnableAuto',
)
answer(
  processingFactoryDisableAuto,
  ({ factoryIds }) => change(factoryIds, 'factoryId', { autoDistribut: factorySwitch.off }),
  'factoryDisableAuto',
)
answer(
  updateOutBatchDataStatus,
  ({ outBatchDataStatus, factoryIds }, caller) => {
    // A code other than "on" counts as off.
    const on = isSameCode(outBatchDataStatus, factorySwitch.on)
    // Which right is needed depends on what was sent, so it is asked for here and not named in the
    // answer call.
    demand(caller, on ? 'factoryOpenOutBatchDataStatus' : 'factoryCloseOutBatchDataStatus')
    return change(factoryIds, 'id', { outBatchDataStatus: on ? factorySwitch.on : factorySwitch.off })
  },
  byRecord,
)
