// Who has been asked for what when the demonstration starts.
import { finishRule } from '@/domain/office/task'
import { wholeDay } from '@/domain/office/taskPlan'
import { cycle, taskType } from '@/domain/office/taskTiming'
import { memberIds } from '../../people/accounts'
import { acting } from '../../people/acting'
import { story } from '../../records'
import { day, daysAgo } from '../../time'
import { finish, report } from './progress'
import { give, reports, tasks } from './tasks'

/**
 * The ids by which each task below names who gives it and who has to do it.
 */
const { office, keeper, inspector, merchandiser, accountant } = memberIds

/**
 * Goes through `give`, so a task of the story meets the same checks as one sent by a client.
 * `exeUser` is text there, hence the template string, and it stands after the spread so that
 * `person` wins.
 */
const ask = (person: number, task: Parameters<typeof give>[0]) =>
  give({ ...task, exeUser: `${person}` }, acting(office))

story([tasks, reports], () => {
  daysAgo(40, () =>
    ask(keeper, {
      title: '盘点辅料货架',
      descr: '每周一清点拉链和纽扣，数量不符的当天上报',
      taskType: taskType.repeated,
      startDate: day(-40),
      endDate: day(180),
      repeatType: cycle.weekdays,
      repeaProperty: '1',
      ...wholeDay,
    }),
  )
  // Nobody finishes this one in the story, so `told` calls it expired once `now()` is past what
  // `endOf` gives.
  daysAgo(9, () =>
    ask(accountant, {
      title: '月末结账',
      descr: '核对供应商单据，关闭本月账期',
      level: 4,
      taskType: taskType.range,
      startDate: `${day(-8)} 00:00:00`,
      endDate: `${day(-2)} 23:59:59`,
      finishRule: finishRule.late,
    }),
  )
  // Report and finish both need the id that `give` hands back, so all three steps share one
  // callback.
  daysAgo(1, () => {
    const { id } = ask(inspector, {
      title: '整理抽检照片',
      descr: '按款号归档，模糊的重拍',
      startDate: day(-1),
      ...wholeDay,
    })
    const told = { taskId: id, title: '已归档', content: 'JY2044-Q 的 12 张，重拍 2 张', atach: '' }
    report(told, acting(inspector))
    finish(id, acting(inspector))
  })
  // No `startDate` is written here, and `give` fills in its own defaults for whatever is left out.
  ask(merchandiser, {
    title: '联系远山制衣厂',
    descr: '确认交货单 SH002003 缺的件数，什么时候补交',
    level: 6,
    ...wholeDay,
  })
})
