/*
 * Loads a sheet and joins it with the crafts, demands, materials and logos of its style. The sheet
 * has to come first, since it names the category by which the rest is asked for. Crafts and style
 * are then read side by side, and the rows are built when both are there; the logos are pushed
 * into a reactive list whenever they arrive.
 */
import { shallowReactive } from 'vue'
import { categoryInfoForQa } from '@/api/production/productionTaskApi'
import { categoryUsingList, craftList } from '@/api/styles/styleMaterialApi'
import { useRecord } from '@/components/records/useRecord'
import {
  logosFor,
  sheetColours,
  type BatchSheet,
  type OrderSheet,
  type SheetStyle,
} from '@/domain/production/sheets/orderSheet'
import { sheetTitle, type SheetRow } from '@/domain/production/sheets/sheetRows'

/** A sheet with what its style tells. */
export const useSheet = <Sheet extends OrderSheet | BatchSheet>(
  load: () => Promise<Sheet>,
  rowsOf: (sheet: Sheet, style: SheetStyle) => SheetRow[],
) =>
  useRecord(async () => {
    const sheet = await load()
    if (!sheet) return null
    // A missing or zero `sourceCategoryId` falls back to the sheet's own category.
    const categoryId = sheet.sourceCategoryId || sheet.categoryId
    const logos = shallowReactive<ReturnType<typeof logosFor>>([]) // the sheet doesn't wait for them
    if (sheet.classId && sheet.brandId)
      void categoryUsingList({ categoryId }).then((used) => logos.push(...logosFor(sheetColours(sheet), used)))
    const [crafts, style] = await Promise.all([craftList({ categoryId }), categoryInfoForQa({ id: categoryId })])
    const told = { crafts, demands: style?.crafts ?? '', materials: style?.majorList ?? [] }
    return { title: sheetTitle(sheet), rows: rowsOf(sheet, told), logos }
  })

export type ShownSheet = ReturnType<typeof useSheet>
