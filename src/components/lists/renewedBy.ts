import type { PagedList } from './usePagedList'

/** The same list, for actions after which more than its rows is read again. */
export const renewedBy = <Row>(list: PagedList<Row>, renew: () => unknown) => ({
  renew,
  reread: list.renew,
  rows: () => list.rows,
  get ticked() {
    return list.ticked
  },
  get status() {
    return list.status
  },
})
