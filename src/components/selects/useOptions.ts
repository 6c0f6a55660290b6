import { useRecord } from '@/components/records/useRecord'

export const everything = { currentPage: 1, pageSize: 1000 }

/** The options of a field that hang on what was chosen above it. What was added to them on another page is there, too. */
export const useOptions = <Row>(above: () => unknown, load: () => Promise<Row[]>) =>
  useRecord(load, { live: true, of: above })
