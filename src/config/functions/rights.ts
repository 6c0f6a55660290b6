// What can be granted beside the functions themselves, by function. Phones get by without the names.
import { administrationRights } from './administration'
import { approvalsRights } from './approvals'
import { deliveriesRights } from './deliveries'
import { financeRights } from './finance'
import { materialsRights } from './materials'
import { merchandisingRights } from './merchandising'
import { newListingsRights } from './newListings'
import { officeRights } from './office'
import { partnersRights } from './partners'
import { problemsRights } from './problems'
import { productionRights } from './production'
import { puttingOutRights } from './puttingOut'
import { reportsRights } from './reports'
import { samplesRights } from './samples'
import { stylesRights } from './styles'
import { warehouseRights } from './warehouse'

/**
 * The merge is shallow and goes by function code, so these codes must be unique across sections.
 * Were two sections to use the same one, the later spread would replace the earlier function's
 * rights as a whole rather than join them. The same right under different functions, such as
 * `supplierAccountSave`, does no harm, as it lies one level deeper.
 */
export const functionRights = {
  ...productionRights,
  ...deliveriesRights,
  ...warehouseRights,
  ...puttingOutRights,
  ...merchandisingRights,
  ...stylesRights,
  ...materialsRights,
  ...samplesRights,
  ...newListingsRights,
  ...approvalsRights,
  ...financeRights,
  ...problemsRights,
  ...reportsRights,
  ...partnersRights,
  ...officeRights,
  ...administrationRights,
}
