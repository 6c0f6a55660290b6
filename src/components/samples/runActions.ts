// What people do with sample-making runs wherever they see them listed.
import { h, ref, shallowRef } from 'vue'
import { categoryProgressSubmit } from '@/api/sampleApi'
import { businessItemCommonList } from '@/api/styles/styleMaterialApi'
import type { RowAction } from '@/components/actions/actions'
import ChipChoice from '@/components/choices/chipChoice.vue'
import { settingIn } from '@/domain/businessSetting'
import { isSigned, laterNodes, signFirst, type RunTask, type SampleRun } from '@/domain/samples/runs/run'
import { ask } from '@/utils/messages'
import { sendOnce } from '@/utils/sending/sendOnce'
import { runsAt } from './progressRoles'

/** What a question says of a run: a style has several. */
export const aboutRun = ({ categoryNum, color, size }: SampleRun) => [[categoryNum, `${color} ${size}`]] as const

/** After a lost answer it is looked for where it was to go. */
export const sendOn = ({ id, categoryNum }: SampleRun, progressNode: number) =>
  sendOnce(categoryProgressSubmit, { progressNode, categoryProgressId: id }, async () =>
    (await runsAt(progressNode, categoryNum)).map((run) => ({ progressNode, categoryProgressId: run.id })),
  )

/** Sends a run on, to the next node unless the user chooses a later one. */
export function submitting({ node, submit }: RunTask, says: string): RowAction<SampleRun> {
  const options = laterNodes(node).map(({ key, value }) => ({ value: key, label: value }))
  const target = ref(0)
  const choice = () =>
    h(ChipChoice<number>, {
      options,
      modelValue: target.value,
      'onUpdate:modelValue': (chosen?: number | '') => (target.value = chosen || target.value),
    })
  return {
    text: '提交',
    right: submit,
    async asks([run]) {
      target.value = options[0].value
      return ask('', '提交到', { choice, about: aboutRun(run), yes: '提交' })
    },
    calls: ([run]) => sendOn(run, target.value),
    says,
  }
}

/** Those that no pattern maker gets yet: the company can want a signature before. */
export async function unsigned(runs: SampleRun[]) {
  const waiting = runs.filter((run) => !isSigned(run))
  if (!waiting.length) return []
  const settings = await businessItemCommonList({ code: signFirst }).catch(() => [])
  return settingIn(settings ?? [], signFirst) ? waiting : []
}

/** For `<give-runs>`: the runs that are to be given to somebody, and the action that chooses them. */
export function useGiving() {
  const given = shallowRef<SampleRun[]>([])
  const giving: RowAction<SampleRun> = { text: '分配', opens: (runs) => void (given.value = runs) }
  return { given, giving }
}
