// What the staff have written before the demonstration starts.
import { memberIds } from '../people/accounts'
import { acting } from '../people/acting'
import { story } from '../records'
import { daysAgo } from '../time'
import { accept, feedbacks, finish, rate, reply, write } from './feedback'

/**
 * Writes five pieces of feedback, all to the office colleague, and leaves them at different
 * stages: rated, under way, accepted, refused and just sent. It uses the same functions as the
 * handlers.
 */
const { worker, office, cutter, keeper, inspector, finisher } = memberIds
const [canteen, dormitory, attendance, tools] = ['2', '3', '5', '6']

/**
 * Returns the id as text, the form in which the later steps take it.
 */
const tell = (writer: number, classId: string, content: string) =>
  String(write({ classId, content, img: '', userIds: `${office}` }, acting(writer)).id)

story([feedbacks], () => {
  daysAgo(9, () => {
    const id = tell(worker, canteen, '食堂中午排队太久，缝纫班下来已经没有热菜了')
    // The order matters, as each step refuses a feedback that has not reached the status before
    // it.
    accept(id)
    reply(id, '车间分两批用餐，每批间隔 20 分钟', acting(office))
    finish(id)
    rate(id, 8, '现在不用排队了')
  })
  daysAgo(6, () => {
    const id = tell(cutter, tools, '裁床的电剪刀片磨损，请换新的')
    accept(id)
    reply(id, '已下单，预计三天到货', acting(office))
  })
  daysAgo(4, () => accept(tell(inspector, attendance, '加班后调休的时间在系统里看不到')))
  daysAgo(3, () => accept(tell(finisher, dormitory, '希望宿舍换成单人间'), '0'))
  daysAgo(1, () => tell(keeper, tools, '仓库的手推车少一辆，上架要等'))
})
