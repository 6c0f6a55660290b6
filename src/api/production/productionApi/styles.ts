import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import type { FactoryName, FactoryToPutOut } from '@/domain/partners/factory'
import type { ListedMaterial, MaterialFilter } from '@/domain/styles/materials/material'
import type { PackagingClass } from '@/domain/styles/materials/packaging'
import type { StyleSales } from '@/domain/styles/styleList'
import { type Paging, post, query, queryWhole } from '../../action'

export const categoryMajorsTemplateList = query<Partial<MaterialFilter & Paging> & { id?: Id }, ListedMaterial[]>(
  'production/categoryMajorsTemplateList',
)
export const factoryCloseOutExamine = post<{ ids: number }, null>('production/factoryCloseOutExamine')
export const factoryList = query<object, FactoryName[]>('production/factoryList')
export const factoryOpenOutExamine = post<{ ids: number }, null>('production/factoryOpenOutExamine')
export const findByCodeSku = query<{ code: string } & Paging, { id: number; skuId: number; code: string }[]>(
  'production/findByCodeSku',
  { rows: true },
)
export const findSkuByLineNum = query<{ lineGoodsNum: string }, ScannedCode | null>('production/findSkuByLineNum')
export const getCategoryClasses = query<{ ids: string }, { id: number; name: string }[]>(
  'production/getCategoryClasses',
  { rows: true },
)
export const goodsSellRecordCategory = queryWhole<{ nums: string }, StyleSales[]>(
  'production/goodsSellRecordCategory',
  {
    rows: true,
  },
)
export const materialClassCommonList = queryWhole<object, PackagingClass[]>('production/materialClassCommonList')
export const processingFactoryList = query<Paging, FactoryToPutOut[]>('production/processingFactoryList')
