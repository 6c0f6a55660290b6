import { styleClassRows } from '@/components/selects/sharedRows'
import { withClassesBelow } from '@/domain/styles/styleClass'

/** Whoever looks for a class of styles means those below it, too, switched off or not. */
export const withSubclasses = <Query extends { classIds: string }>(query: Query) => ({
  ...query,
  classIds: query.classIds && withClassesBelow(query.classIds, styleClassRows.rows.value ?? []),
})
