/*
 * Turns a sample garment into the texts of a stock label: the code is made from its id, and a
 * caption stays alone when its value is null or undefined.
 */
import { sampleCode } from '../codes/linkCodes'
import type { SampleGarment } from '../samples/garment'
import type { StockLabel } from './stockLabels'

/** What a garment's label tells of it. */
export type LabelledGarment = Pick<SampleGarment, 'id' | 'brand' | 'sampleNum' | 'categoryNum' | 'color' | 'size'>

export const sampleLabel = ({ id, brand, sampleNum, categoryNum, color, size }: LabelledGarment): StockLabel => ({
  qrcode: sampleCode(id),
  brand: `品牌/店铺:${brand ?? ''}`,
  sampleNum: `样衣编号:${sampleNum ?? ''}`,
  categoryNum: `款式编号:${categoryNum ?? ''}`,
  color: `样衣颜色:${color ?? ''}`,
  size: `样衣尺码:${size ?? ''}`,
})
