import { ask, type Subject } from '../messages'
import { copyOf } from '../records'
import { merged } from './merging'

/** What the question can name: fields that hold what was typed, and no codes. */
const labels: Record<string, string> = {
  name: '名称',
  contacts: '联系人',
  phone: '联系号码',
  mobile: '手机号码',
  address: '地址',
  addressDetail: '联系地址',
  memo: '备注',
  remark: '备注',
  technical: '技术要求',
  amount: '金额',
  price: '单价',
  firstPrice: '首次原价',
  firstTaxedPrice: '首次含税价',
  commonPrice: '日常原价',
  commonTaxedPrice: '日常含税价',
  wages: '外发总工价',
  bedWages: '裁床价格',
  carTailWages: '(车间+尾部)价格',
  examinePrice: '审核单价',
  quantity: '数量',
  width: '幅宽',
  stockMeter: '入库米数',
  shrunkBreadth: '缩水后幅宽',
  shrunkMeter: '缩水后米数',
  sampleClothTime: '样衣时间',
  provideClothTime: '供布时间',
  productionSampleTime: '产前样时间',
  numberStr: '出库仓位',
  compensationAmount: '赔偿金额',
}

/**
 * What the user has changed in some fields since they were read (`before`), over what the server holds of them now. Where
 * somebody else has changed the same, he is asked: unless he agrees, he gets the other's to look at.
 */
export async function joinChanges<Fields extends object>(mine: Fields, before: Fields, now: Fields) {
  let isMet = false
  const about: Subject[] = []
  const fields = merged(copyOf(mine), before, now, (own, theirs, name) => {
    isMet = true
    if (labels[name]) about.push([labels[name], `同事 ${theirs || '空'}，您 ${own || '空'}`])
    return own
  }) as Fields
  const looks = { about: about.slice(0, 3), yes: '以我的为准', no: '看同事改的' }
  const agrees = !isMet || (await ask('您修改的内容，同事刚才也修改过。以您填写的为准吗?', '', looks))
  return { agrees, fields: agrees ? fields : (merged(copyOf(mine), before, now, (_own, theirs) => theirs) as Fields) }
}
