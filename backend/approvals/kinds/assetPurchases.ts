/*
 * Registers how a request to buy assets is read, summed up, listed, searched and followed by work.
 * What read returns has the shape that summary, lines and isSought take apart, so a change to it
 * has to reach them too.
 */
import { applicationType } from '@/domain/approvals/application'
import { faultsInPurchase, lineText, type AssetLine } from '@/domain/approvals/kinds/assetPurchase'
import { firstFault } from '@/domain/faults'
import { assetClasses } from '../../office/assets/classes'
import { Refusal } from '../../refusal'
import { kinds } from '../applications'
import { stations } from '../next'

kinds[applicationType.assets] = {
  rights: { file: ['createAssertBuyApply'], revoke: 'cancelAssertBuyApply', everybody: 'assetDisplay' },
  read({ applyReason, details }) {
    const lines: AssetLine[] = JSON.parse(details || '[]')
    // Missing details have become an empty list by now, so this check decides on them as well.
    const fault = firstFault(faultsInPurchase(applyReason, lines))
    if (fault) throw new Refusal(fault)
    // The class name is kept with the line, so lines can show it later without a lookup.
    const named = lines.map((line) => ({ ...line, className: assetClasses.get(line.assetClassId).name }))
    return { applyReason, assetBuyList: named }
  },
  summary: ({ applyReason, assetBuyList }) => [applyReason, ...assetBuyList.map(lineText)],
  work: () => [{ asks: '请采购', next: { station: stations.newAssets, right: 'assetAdd' } }],
  lines: ({ assetBuyList }) =>
    assetBuyList.map(({ assetType, className, assetName, quantity }: AssetLine) => ({
      assetType,
      assetClass: className,
      assetName,
      quantity,
    })),
  isSought: ({ applyReason, assetBuyList }, sent) =>
    applyReason.includes(sent.applyReason ?? '') &&
    assetBuyList.some(({ assetName }: AssetLine) => assetName.includes(sent.assetName ?? '')),
}
