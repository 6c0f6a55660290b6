// Who may be given which production step.
import { stepUser } from '@/api/production/productionOrderApi'
import type { PermissionCode } from '@/config/functions'
import { memberIds, members, nameOf } from '../../people/accounts'
import { departments } from '../../people/organizations'
import { codesHeldBy } from '../../people/roles'
import { Refusal } from '../../refusal'
import { answer, toAll } from '../../server'

const { worker, cutter, inspector, patternMaker, finisher } = memberIds

const skilled: Record<string, number[]> = {
  裁剪: [cutter],
  合肩缝: [worker, patternMaker],
  上领: [worker, patternMaker],
  锁边: [worker],
  剪线头: [worker, finisher],
  整烫: [worker, finisher],
  查货: [inspector],
  包装: [finisher],
}

/** Without the right he could not work on what he is given. */
const rights: Record<string, PermissionCode> = {
  裁剪: 'feiStepCutWork',
  剪线头: 'tailFeiStepReceive',
  整烫: 'tailFeiStepReceive',
  查货: 'qualityInspectionReceive',
  包装: 'qualityInspectionReceive',
}
const mayDo = (step: string) => (userId: number) =>
  codesHeldBy(members.get(userId)).has(rights[step] ?? 'carFeiStepReceive')

/** Who gives somebody work hears it at once. */
export function demandWorker(userId: number, rights: readonly PermissionCode[]) {
  const codes = codesHeldBy(members.get(userId))
  if (!rights.some((right) => codes.has(right))) throw new Refusal(`${nameOf(userId)}没有计件工作的权限，不能分配`)
}

/** Who gets a step that is given out by itself. */
export const firstSkilled = (step: string) => skilled[step]?.find(mayDo(step)) ?? finisher

answer(
  stepUser,
  () =>
    Object.entries(skilled)
      .flatMap(([name, userIds]) => userIds.filter(mayDo(name)).map((userId) => ({ name, userId })))
      .map(({ name, userId }, index) => ({
        id: index + 1,
        name,
        userId,
        username: nameOf(userId),
        orgAbr: departments.get(members.get(userId).orgaId).text,
      })),
  toAll,
)
