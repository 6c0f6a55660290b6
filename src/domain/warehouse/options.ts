import { optionRows, optionTable } from '../options'

/** What moved a stock. */
export const inOutStorageTypeFun = optionRows([
  { value: '0', label: '采购入库' },
  { value: '1', label: '生产入库' },
  { value: '2', label: '外发出库' },
  { value: '4', label: '退货出库' },
  { value: '6', label: '采购仓库调用' },
  { value: '7', label: '外发物料仓库调用' },
  { value: '8', label: '换货' },
  { value: '9', label: '领用出库' },
  { value: '10', label: '线下销售' },
  { value: '12', label: '其它入库' },
  { value: '13', label: '尾部次品上架' },
  { value: '14', label: '上架' },
  { value: '16', label: '面料拆分' },
  { value: '18', label: '盘点' },
  { value: '19', label: '质检成品上架' },
  { value: '20', label: '移仓' },
  { value: '22', label: '样衣次品入库' },
  { value: '24', label: '样衣次品出库' },
  { value: '26', label: '尾部次品入库' },
  { value: '28', label: '尾部次品出库' },
  { value: '30', label: '返工退货' },
  { value: '32', label: '取消锁单' },
  { value: '34', label: '工厂出钱补发' },
  { value: '36', label: '工厂少数补发' },
  { value: '38', label: '领用出库' },
  { value: '39', label: '下架' },
  { value: '40', label: '样衣次品上架' },
  { value: '42', label: '产前版入库' },
  { value: '5', label: '其他入库' },
])

/** What an out order is for. Its first types, up to 8, are known as texts only. */
export const outStockType = optionTable(
  [
    { value: '0', label: '生产外发' },
    { value: '1', label: '采购退货' },
    { value: '2', label: '包材外发' },
    { value: '4', label: '采购换货' },
    { value: '5', label: '采购退货' },
    { value: '6', label: '采购换货' },
    { value: '7', label: '采购退货' },
    { value: '8', label: '采购换货' },
    { value: '9', label: '领用' },
    { value: '10', label: '线下销售' },
    { value: '11', label: '工厂预给' },
    { value: '12', label: '工厂出钱补发' },
    { value: '13', label: '工厂少数补发' },
    { value: '14', label: '领用' },
    { value: '16', label: '样衣次品出库' },
    { value: '18', label: '尾部次品出库' },
  ],
  (value, code) => value === code || (Number(code) > 8 && value === String(code)),
)

/** Where garments wait, by what they are. */
export const incomingDepot = optionTable([
  { value: 0, label: '(成品)进货仓' },
  { value: 3, label: '(样衣次品)进货仓' },
  { value: 4, label: '(尾部次品)进货仓' },
])
