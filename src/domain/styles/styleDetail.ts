// A style with all that belongs to it, as its form sends it and as its page shows it.
import type { Upload } from '../uploads'
import type { BillLine, ShownBillLine } from './materials/billOfMaterials'
import type { Style, StyleExtension, StyleExtras, StyleNotes } from './style'

/** What the form of a new style sends. */
export interface StyleFields extends StyleNotes {
  num: string
  name: string
  brandId: number
  /** JSON: the ids of its classes. */
  categoryClass: string
  /** JSON: its colours. */
  ksxxKsys: string
  size: string
  img: string
  /** JSON: lists of `SentCraft` and of `SentBillLine`. */
  steps: string
  majorsList: string
  /** What belongs to the chosen class, store and person; the backend knows it, too. */
  identifiCode?: string
  brand?: string
  identifer?: string
  carTypographerName?: string
}

/** Everything that is recorded about a style. */
export interface StyleDetail
  extends
    Omit<StyleFields, 'detailImg' | 'attach' | 'steps' | 'majorsList'>,
    StyleExtras,
    Pick<Style, 'status' | 'isEnable'> {
  id: number
  detailImg: Upload[]
  categoryExtend: Omit<StyleExtension, 'designDocumenter' | 'paperAttachImg'> & {
    attach: Upload[]
    paperAttachImg: Upload[]
    designDocumenterName: string
    packingMethod: string
    typographerName: string
    carTypographerName: string
    netWeight: string
    additionalWeight: string
    categoryCharacter: string
    orderMemo: string
    sizeGroupName: string
  }
  /** Without prices and suppliers for those who may not see them. */
  listMajors: Partial<ShownBillLine>[]
}

/** Who made the pattern (2) or sewed the sample (4). */
export interface StyleParticipant {
  userType: 2 | 4
  userName: string
  color: string
  size: string
}

/** The logo on garments of a colour. */
export interface UsedLogo {
  color: string
  refId: number
  logoName: string
  logoImg: string
}

export interface PrintedMaterial extends Pick<BillLine, 'part' | 'minor' | 'isMinorPrint' | 'supplierColor'> {
  /** 1: its colour stands before its composition. */
  printType?: 0 | 1
}

/** What inspectors and printed sheets tell of a style. */
export interface StyleForInspection
  extends
    Required<Pick<StyleExtension, 'sizes' | 'crafts' | 'measureMethodImg'>>,
    Pick<StyleNotes, 'minor' | 'ingredients' | 'packingMethod'> {
  majorList: PrintedMaterial[]
}
