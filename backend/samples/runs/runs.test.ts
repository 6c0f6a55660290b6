/*
 * Plays the making of samples through the same calls that the app makes, and checks afterwards
 * what lists, to-dos, statistics and points show. Each test begins with fresh records and brings a
 * run to the node it needs by started or withPatternMaker. Who is calling is shared state: as
 * switches it, and so do helpers such as told and points, so the order of lines decides in whose
 * name the next call is made. Some tests change the records directly to bring about what would
 * otherwise take many calls.
 */
import { beforeEach, expect, test } from 'vitest'
import { handleList } from '@/api/people/userApi'
import * as sampleApi from '@/api/sampleApi'
import { categoryDel } from '@/api/styles/styleApi'
import * as api from '@/api/styles/styleMaterialApi'
import { userStatus } from '@/domain/people/user'
import { givenTo, runNodes, type SampleRun } from '@/domain/samples/runs/run'
import { as } from '../../../tests/member'
import { passWorkOn } from '../../approvals/approvedWork'
import { memberIds, members } from '../../people/accounts'
import { startAfresh } from '../../records'
import { styles } from '../../styles/styles'
import { businessSettings } from '../../warehouse/businessSettings'
import { garments } from '../garments'
import { runRow, runs, scoredItems, scores, works } from './runs'

const { administrator, worker, patternMaker, designer } = memberIds
const { design, pattern, sewing, firstReview, finalReview } = runNodes
/**
 * One page large enough that paging does not hide a row from the checks.
 */
const everything = { currentPage: 1, pageSize: 99 }

// The tests change members, roles and settings in place; without fresh records one test would
// spoil the next.
beforeEach(startAfresh)

/** A new run, that its designer has sent on. */
async function started(progressNode: number = pattern): Promise<SampleRun> {
  as(designer)
  const { id: categoryId } = styles.find(({ categoryNum }) => categoryNum === 'JY2063-C')!
  await api.categoryProgressAdd({ categoryId, num: 'JY2063-C', color: '燕麦色', size: 'L', progressNode })
  // The newest run comes first in all(), so this is the one just added.
  return runRow(runs.all()[0])
}

const submit = ({ id }: SampleRun, progressNode: number) =>
  sampleApi.categoryProgressSubmit({ progressNode, categoryProgressId: id })
const give = (run: SampleRun, userId: number) =>
  sampleApi.CPtypographerDistrubute({ jsonStr: JSON.stringify(givenTo(userId, [run])) })
const nodeOf = ({ id }: SampleRun) => runs.get(id).progressNode

const item = (name: string) => scoredItems.find((each) => each.name === name)!
/**
 * Takes the items by name with their points and turns them into the text that the phone sends. The
 * remark is always the same, which is why it turns up in the expected to-dos below.
 */
const sendBack = ({ id }: SampleRun, progressNode: number, given: Record<string, number>) =>
  api.categoryProgressNodeReturn({
    progressNode,
    memo: '请重做',
    categoryProgressId: id,
    items: JSON.stringify(Object.entries(given).map(([name, score]) => ({ itemId: String(item(name).id), score }))),
  })

/**
 * Leaves the pattern maker as the caller, with a run that he has signed and given to himself.
 * Signing comes first because giving would be refused without it.
 */
async function withPatternMaker() {
  const run = await started()
  as(patternMaker)
  await api.categoryProgressSign({ ids: String(run.id) })
  await give(run, patternMaker)
  return run
}

test('everybody finds his own runs, whomever the phone names', async () => {
  // Asks as one member while naming another as userId.
  const own = async (memberId: number, userId: number) => {
    as(memberId)
    const { data } = await api.categoryProgressPersonalList({
      ...everything,
      num: '',
      userId,
      userType: 0,
      progressNode: design,
    })
    return data.map(({ designer: name }) => name)
  }
  // The set ignores how many designs there are, but fails if there is none or if one belongs to
  // another designer.
  expect(new Set(await own(designer, patternMaker))).toEqual(new Set(['唐雨欣']))
  expect(await own(patternMaker, designer)).toEqual([])

  const run = await withPatternMaker()
  as(administrator)
  const { data } = await api.categoryProgressTypographerList(everything)
  expect(data.map(({ id }) => id)).not.toContain(run.id)
  // The administrator is refused although he may give out runs: that right helps only while nobody
  // has the run.
  await expect(submit(run, sewing)).rejects.toContain('由梁志强处理')
})

test('a run that is sent on twice moves once, and only forward', async () => {
  const run = await started(design)
  await submit(run, pattern)
  await expect(submit(run, pattern)).rejects.toContain('该版已在纸样')
  // Forward, but nobody has the run yet. This shows that the missing holder is noticed before the
  // caller's rights are looked at.
  await expect(submit(run, sewing)).rejects.toContain('还没有分配')
  expect(nodeOf(run)).toBe(pattern)
})

test('no pattern maker gets an unsigned run while the setting is on, and nobody gets one that he could not see', async () => {
  const run = await started()
  as(patternMaker)
  await expect(give(run, patternMaker)).rejects.toBe('请先签收版单')
  // With this status the signature is no longer demanded, so the same unsigned run now gets as far
  // as the check of the receiver's rights.
  businessSettings.find(({ code }) => code === '1502')!.status = 1
  await expect(give(run, worker)).rejects.toContain('李秀英没有处理起版的权限')
  await give(run, patternMaker)
  await expect(give(run, patternMaker)).rejects.toContain('已分配')
})

test('what somebody had who has left goes to the next one', async () => {
  const run = await withPatternMaker()
  // Set directly, without passing work on: the holder is worked out on each request, so the run is
  // nobody's from this line on.
  members.get(patternMaker).status = userStatus.left
  as(administrator)
  expect((await sampleApi.typographerDistrubute(everything)).map(({ id }) => id)).toContain(run.id)
  await expect(submit(run, sewing)).rejects.toContain('还没有分配')
  // Needs no new signature, as the one from before stays on the run.
  await give(run, administrator)
  await submit(run, sewing)
  expect(nodeOf(run)).toBe(sewing)
  // No sewer is chosen yet, so no new work has begun, and the work of both pattern makers must be
  // closed.
  expect(works.all(({ runId, endTime }) => runId === run.id && !endTime)).toEqual([])
})

test('what somebody can no longer do waits for others, and for him again when he is back', async () => {
  await withPatternMaker()
  const { roleIds } = members.get(patternMaker)
  // Makes the pattern maker the caller, since the statistics depend on who asks as well as on the
  // id sent.
  const counted = async () => {
    as(patternMaker)
    return (await api.timeStatistics({ userId: patternMaker })).strike
  }
  const before = await counted()
  members.get(patternMaker).roleIds = [2]
  // The roles were changed in the record itself, so the passing on has to be started by hand.
  passWorkOn()
  expect(await told(administrator)).toContain('JY2063-C 燕麦色 L')
  members.get(patternMaker).roleIds = roleIds
  passWorkOn()
  expect(await told(administrator)).not.toContain('JY2063-C 燕麦色 L')
  expect(await told(patternMaker)).toContain('JY2063-C 燕麦色 L')
  // The old work was closed and a new one begun. An equal count shows that the run was neither
  // lost nor counted twice.
  expect(await counted()).toBe(before)
})

test('a design that nobody would find waits for whoever may send it on', async () => {
  const designs = async (memberId: number) => {
    as(memberId)
    const sent = { ...everything, num: 'MS3007-A', userId: memberId, userType: 0, progressNode: design }
    return (await api.categoryProgressPersonalList(sent)).data
  }
  const { id: categoryId } = styles.find(({ categoryNum }) => categoryNum === 'MS3007-A')!
  as(administrator)
  await api.categoryProgressAdd({ categoryId, num: 'MS3007-A', color: '杏色', size: 'L', progressNode: design })
  expect(await told(designer)).toEqual(['MS3007-A 杏色 L'])
  // The list is narrowed to one style number while the statistics are not; the 1 stands for the
  // designer's other open design. told has just made him the caller.
  expect((await api.timeStatistics({ userId: designer })).design).toBe((await designs(designer)).length + 1)
  // The worker has no right to send designs on, so a design without a finder does not appear for
  // him.
  expect(await designs(worker)).toEqual([])
  const [run] = await designs(designer)
  await submit(run, pattern)
  expect(nodeOf(run)).toBe(pattern)
})

/**
 * Switches the caller and leaves it so; the lines after a call rely on that. Gives the texts of
 * the open to-dos about sample making, in the order of the list.
 */
async function told(memberId: number) {
  as(memberId)
  const open = await handleList({ ...everything, status: 0 })
  return open.filter(({ title }) => title.startsWith('起版待处理')).map(({ content1 }) => content1)
}

test('nobody goes on with the samples of a deleted style', async () => {
  // This run stays unassigned, yet the pattern maker hears of it because he may give it out. That
  // is why two equal texts are expected below.
  await started()
  const run = await withPatternMaker()
  expect(await told(patternMaker)).toEqual(['JY2063-C 燕麦色 L', 'JY2063-C 燕麦色 L'])
  const open = async () => {
    const { data } = await api.categoryProgressTypographerList(everything)
    // Statistics and list have to agree at each call. The unassigned run is in neither: it has no
    // work and no holder.
    expect((await api.timeStatistics({ userId: patternMaker })).strike).toBe(data.length)
    return data.map(({ id }) => id)
  }
  expect(await open()).toContain(run.id)
  as(administrator)
  await categoryDel({ id: run.categoryId })
  as(patternMaker)
  expect(await open()).not.toContain(run.id)
  expect(await told(patternMaker)).toEqual([])
  // He still is the holder, so this shows that the deleted style is noticed before the holder is
  // let through.
  await expect(submit(run, sewing)).rejects.toContain('款式已删除')
})

test('what returns bring is what the statistics show; a garment comes of a run once', async () => {
  const run = await withPatternMaker()
  // Gives a member's points and checks on the way that the total equals the sum of the rows. It
  // leaves that member as the caller.
  const points = async (memberId: number) => {
    as(memberId)
    const sent = { userId: '', startTime: '', endTime: '', classId: '' } as const
    const { data } = await api.personalScoreDetailList({ ...sent, ...everything })
    const { scores: sum } = await api.personalScoreDetailStat(sent)
    const rows = data.map(({ base, addScore, minusScore }) => base + addScore + minusScore)
    expect(sum).toBe(rows.reduce((one, other) => one + other, 0))
    return sum
  }
  const before = await points(patternMaker)
  // Goes from the pattern straight to the final review. Nobody has sewn, which the refusal of the
  // sewing item below depends on.
  await submit(run, finalReview)

  as(administrator)
  await expect(sendBack(run, pattern, { 纸样一次通过: 5, 纸样尺寸不准: -3 })).rejects.toBe('加减项总分(2)不能大于0')
  await expect(sendBack(run, pattern, { 纸样尺寸不准: 3 })).rejects.toBe('减项不能大于0')
  await expect(sendBack(run, pattern, { 车线不直: -3 })).rejects.toContain('还没有人做过')
  await expect(sendBack(run, finalReview, { 纸样尺寸不准: -3 })).rejects.toContain('该版已在终审')
  await sendBack(run, pattern, { 纸样尺寸不准: -4, 纸样一次通过: 1 })
  // Two entries, from the last return alone: the four refused ones before it have stored nothing.
  expect(scores.all(({ runId }) => runId === run.id)).toHaveLength(2)
  // -4 and +1 make -3.
  expect(await points(patternMaker)).toBe(before - 3)

  // points has left the pattern maker as the caller, and the returned run is still his, so it need
  // not be given again.
  await submit(run, firstReview)
  as(administrator)
  await submit(run, finalReview)
  await sampleApi.categoryProgressExamine({ id: run.id })
  await expect(sampleApi.categoryProgressExamine({ id: run.id })).rejects.toContain('不是待终审')
  // The 10 for a finished garment come on top of the -3, which stays.
  expect(await points(patternMaker)).toBe(before - 3 + 10)

  // Two further rounds of return and pass, the first with the garment in place, the second after
  // it was deleted.
  for (const isSpoilt of [false, true]) {
    as(administrator)
    const [garment] = garments.all(({ runId }) => runId === run.id)
    if (isSpoilt) await sampleApi.sampleClothesDelete({ id: garment.id })
    // Zero points are allowed and leave the sum alone, so any change found below would have to
    // come from passing again.
    await sendBack(run, firstReview, { 纸样尺寸不准: 0 })
    await submit(run, finalReview)
    await sampleApi.categoryProgressExamine({ id: run.id })
    expect(garments.all(({ runId }) => runId === run.id)).toHaveLength(1)
    // No second 10: the entry from the first pass already stands.
    expect(await points(patternMaker)).toBe(before - 3 + 10)
  }
})

test('whoever is next hears of a run, and why it came back, until it is done', async () => {
  const run = await withPatternMaker()
  await submit(run, firstReview)
  expect(await told(administrator)).toEqual(['JY2063-C 燕麦色 L'])
  // told has just made the administrator the caller, and he may review. The to-do then has to move
  // from him to the pattern maker.
  await sendBack(run, pattern, { 纸样尺寸不准: -4 })
  expect(await told(administrator)).toEqual([])
  expect(await told(patternMaker)).toEqual(['JY2063-C 燕麦色 L，打回：纸样尺寸不准-4分，请重做'])
  const reason = () => runRow(runs.get(run.id)).memo
  await submit(run, firstReview)
  expect(await told(patternMaker)).toEqual([])
  // Still there at the first review, so that the reviewer can see what was to be put right; it
  // goes when the run leaves that node.
  expect(reason()).toBe('纸样尺寸不准-4分，请重做')
  as(administrator)
  await submit(run, finalReview)
  expect(reason()).toBe('')
  await sendBack(run, sewing, { 纸样尺寸不准: -4 })
  // Set directly instead of giving the run out, because submitting from sewing needs a holder.
  runs.get(run.id).sewer = administrator
  // Skips the first review, so submitting does not clear the reason. It is examineRun that has to
  // do it.
  await submit(run, finalReview)
  await sampleApi.categoryProgressExamine({ id: run.id })
  expect(reason(), 'it went past the first review').toBe('')
})
