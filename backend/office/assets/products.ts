// The catalogue of what the company buys again and again.
import { assetProductAdd, assetProductDelete, assetProductList, assetProductUpdate } from '@/api/office/assetApi'
import type { PermissionCode } from '@/config/functions'
import { firstFault } from '@/domain/faults'
import { isAmount } from '@/domain/numberRules'
import { blankProduct, faultsInProduct, type AssetProduct } from '@/domain/office/asset'
import { numberBy, picturesIn } from '../../formFields'
import { numbered, Records } from '../../records'
import { Refusal } from '../../refusal'
import { containing, isAmong } from '../../search'
import { answer, type Sent } from '../../server'

/**
 * The number shown to people isn't stored: the list makes it from the id.
 */
const assetProducts = new Records<Omit<AssetProduct, 'num'>>(() => [
  {
    ...blankProduct,
    className: '缝纫设备',
    brandName: '重机',
    name: '平缝机',
    mode: 'DDL-8700',
    unit: '台',
    price: 2600,
    img: [],
  },
  {
    ...blankProduct,
    className: '办公设备',
    brandName: '联想',
    name: '笔记本电脑',
    mode: 'T14',
    unit: '台',
    price: 6800,
    img: [],
  },
])

/**
 * Whoever enters or changes assets fills the catalogue too, so these rights open both the list and
 * the adding. Changing and deleting products each ask for their own right.
 */
const fillers: PermissionCode[] = ['assetAdd', 'assetUpdate', 'assetProductUpdate']

answer(
  assetProductList,
  ({ className, ...sent }) =>
    assetProducts
      .page(sent, (each) => isAmong(className, each.className) && containing(sent, 'name')(each))
      .map((each) => ({ ...each, num: numbered('CP', each.id) })),
  [...fillers, 'assetProductDelete'],
)

/**
 * Refuses at the first fault, before anything is stored. Picking the fields by name keeps whatever
 * else was sent, an id for instance, out of the record.
 */
function productIn(sent: Sent<typeof blankProduct & { img: string }>) {
  const fault = firstFault(faultsInProduct(sent))
  if (fault) throw new Refusal(fault)
  const { className, brandName, name, mode, unit, price, img } = sent
  return { className, brandName, name, mode, unit, price: numberBy(isAmount, price), img: picturesIn(img) }
}

// void drops the stored product, so the answer carries nothing back.
answer(assetProductAdd, (sent) => void assetProducts.add(productIn(sent)), fillers)
// productIn runs before the assignment, so a refused form leaves the product as it was.
answer(
  assetProductUpdate,
  (sent) => void Object.assign(assetProducts.get(sent.id), productIn(sent)),
  'assetProductUpdate',
)
answer(assetProductDelete, ({ id }) => assetProducts.remove(id), 'assetProductDelete')
