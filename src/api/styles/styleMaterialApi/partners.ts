import type { Id } from '@/domain/id'
import type { FactoryName } from '@/domain/partners/factory'
import type { InvoiceTerms, MaterialTerms, TaxRecipe } from '@/domain/partners/taxRecipe'
import { post, query } from '../../action'

export const factoryDefault = query<{ factoryId: Id }, InvoiceTerms | null>('styleMaterial/factoryDefault')
export const outFactoryList = query<{ purchaseOrderId: Id }, FactoryName[]>('styleMaterial/outFactoryList')
export const taxRecipeAdd = post<MaterialTerms, null>('styleMaterial/taxRecipeAdd')
export const taxRecipeGetDetail = query<{ supplier: Id }, TaxRecipe | null>('styleMaterial/taxRecipeGetDetail')
export const taxRecipeUpdate = post<MaterialTerms, null>('styleMaterial/taxRecipeUpdate')
