import { ref } from 'vue'
import { agrees } from '@/components/actions/agrees'
import { useStation } from '@/components/scan/useStation'
import { sumBy } from '@/domain/arithmetic'
import type { ScannedCode } from '@/domain/codes/scannedCode'
import type { Id } from '@/domain/id'
import { bookingsOf, offShelfRows, type OffShelfRow } from '@/domain/warehouse/offShelf'
import type { PlacedStrip } from '@/domain/warehouse/positions'
import { withUnit } from '@/domain/warehouse/units'
import { type Subject, toastSuccess } from '@/utils/messages'
import { offShelfLines, type Family } from './family'

interface Tab {
  family: Family
  take: (label: ScannedCode) => Promise<unknown>
  /** The chosen positions, and the goods where not all are meant. */
  chosen: () => { positions: readonly Id[]; goods?: Id }
  /** How much of it, unless the user types something else. */
  proposed?: (row: PlacedStrip) => Id
  /** What of it comes off. */
  coming?: (rows: OffShelfRow[]) => OffShelfRow[]
  /** Why that can't be. */
  fault: (coming: OffShelfRow[]) => string | undefined
  clear: () => void
}

const nameOf = ({ code, position }: OffShelfRow) => `${code} · ${position}`

/** What comes off each position, however many strips that are. */
const subjectsOf = (rows: readonly OffShelfRow[]) =>
  [...new Set(rows.map(nameOf))].map((name): Subject => {
    const own = rows.filter((row) => nameOf(row) === name)
    return [name, withUnit({ number: sumBy(own, 'shelvesNumber'), unit: own[0].unit })]
  })

/** What lies on the chosen positions, and how it comes off. */
export function useOffShelf({ family, take, chosen, proposed, coming = (rows) => rows, fault, clear }: Tab) {
  const rows = ref<OffShelfRow[]>([])

  async function load() {
    const { positions, goods } = chosen()
    rows.value = positions.length ? offShelfRows(await family.stockOn(positions, goods), rows.value, proposed) : []
  }

  function startOver() {
    rows.value = []
    clear()
  }

  const { scan, confirm } = useStation({
    read: family.read,
    take,
    async send() {
      const looks = () => ({ about: subjectsOf(coming(rows.value)) })
      if (!(await agrees('是否确认下架', { fault: () => fault(coming(rows.value)), looks, renew: load }))) return
      await family.takeOff({ offShelfJson: offShelfLines(family.idName, coming(rows.value)) })
      toastSuccess('操作成功')
      startOver()
    },
    renew: load,
    books: () => bookingsOf(coming(rows.value)),
  })

  return { rows, load, scan, confirm, startOver }
}
