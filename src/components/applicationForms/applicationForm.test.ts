/*
 * Runs `useApplicationForm` and its components against the test backend, with a made-up kind of
 * application small enough to show the shared behaviour alone. `OffShelf` hands its fields, checks
 * and requests to the composable, and keeps the result in `form`, where the tests can read its
 * state. The first test files a new application, the second edits a filed one, and the last
 * deletes from `ApplicationLines` by itself.
 */
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { defineComponent, h, reactive } from 'vue'
import { reimbursementApplyDetail, reimbursementCreate, saveOrUpdate } from '@/api/approvals/applicationApi'
import { examineList } from '@/api/approvals/reviewApi'
import type { FiledApplication } from '@/domain/approvals/application'
import { applications, kinds } from '../../../backend/approvals/applications'
import { openApp, press, says } from '../../../tests/app'
import { showWidget } from '../../../tests/widget'
import ApplicationForm from './applicationForm.vue'
import ApplicationLines from './applicationLines.vue'
import { useApplicationForm, type ApplicationForm as Form, type FormProps } from './useApplicationForm'

const moved = vi.fn()
kinds[4] = {
  rights: { file: ['banApply'] },
  read: ({ applyReason }) => ({ applyReason, note: '', lines: [], detail: [] }),
  // The form sends its lines as JSON text in `change.save`, so they are parsed here and stored as
  // a list.
  change: (_fields, { lines }) => ({ lines: JSON.parse(lines) }),
  moved: ({ status }) => moved(status),
}

type Stored = FiledApplication & { applyReason: string; lines?: string[] }
let form: Form<Stored>

/** The least that a kind needs: a reason, and lines that approvers add. */
const OffShelf = defineComponent({
  props: { eid: Number, etype: Number, type: String, ispage: Boolean, ebtn: { type: Boolean, default: true } },
  setup(props, { emit, expose }) {
    const fields = reactive({ reason: '', lines: [''] })
    form = useApplicationForm<Stored>(props as FormProps, emit, {
      type: 4,
      fields,
      load: reimbursementApplyDetail,
      // Only missing lines become one blank line. An empty list stays empty, and `fields.lines[0]`
      // is then undefined, which the check below refuses just like ''.
      fieldsOf: (stored) => ({ reason: stored.applyReason, lines: stored.lines ?? [''] }),
      fault: () => (fields.reason ? undefined : '请填写申请原因'),
      // One row is enough: the form asks whether to go on as soon as the list is not empty.
      similar: () => examineList({ currentPage: 1, pageSize: 1 }),
      send: (filing, create) => create(reimbursementCreate, { type: 4, applyReason: fields.reason, ...filing }),
      change: {
        fault: () => (fields.lines[0] ? undefined : '请填写下架数量'),
        save: ({ id }) => saveOrUpdate({ id, type: 4, lines: JSON.stringify(fields.lines) }),
      },
      files: true,
    }) as unknown as typeof form
    // The host reaches `init` through this, which the second test calls as
    // `shown.operations.init()`.
    expose(form.offers)
    const field = (label: string, of: Record<string, any>, name: string) =>
      h('input', { 'aria-label': label, value: of[name], onInput: (event: any) => (of[name] = event.target.value) })
    return () =>
      h(
        ApplicationForm as any,
        { form, name: '下架出库申请' },
        {
          default: () => field('原因', fields, 'reason'),
          filed: () => [h('p', fields.reason), field('数量', fields.lines, '0')],
        },
      )
  },
})

test('a new one is sent with its files, once the user has seen what it may repeat', async () => {
  await openApp('pages/application/index')
  showWidget(OffShelf, {})
  await press('提交')
  await says('请填写申请原因')
  await page.getByLabelText('原因').fill('断码')
  await userEvent.upload(page.getByLabelText('选择文件'), new File(['x'], '清单.txt'))
  await press('提交')
  await press('继续提交')
  await vi.waitFor(() => expect(form.sent).toBe(true))
  const [filed] = applications.all()
  expect(filed).toMatchObject({ fields: { applyReason: '断码' }, attachment: [{ name: '清单.txt' }] })
  expect(moved).toHaveBeenLastCalledWith(0)
})

test('what an approver adds to a filed one outlives a comment, and has checks of its own', async () => {
  await openApp('pages/application/index')
  const filed = applications.find(({ type }) => type === 4)!
  const shown = showWidget(OffShelf, { eid: filed.id, etype: 0, type: 'edit' })
  // With `eid`, type "edit" and a `change`, the form counts as edited, so the quantity is checked
  // and not the reason.
  await press('提交')
  await says('请填写下架数量')
  await page.getByLabelText('数量').fill('12')
  // The reason changes on the server while 12 is typed but not sent. Reading again must bring the
  // new reason, which the user has not touched, and keep the 12, which the stored application does
  // not have yet.
  filed.fields.applyReason = '改了原因'
  await shown.operations.init()
  await says('改了原因')
  await expect.element(page.getByLabelText('数量')).toHaveValue('12')
  await press('提交')
  await vi.waitFor(() => expect(filed.fields.lines).toEqual(['12']))
})

test.each([[[1, 2, 3]], [[2, 3]], [[2, 3, '']]])('a line is deleted alone, though %o were read again', async (read) => {
  const linesOf = (ids: (number | string)[]) => reactive(ids.map((id) => ({ id })))
  const { given } = showWidget(ApplicationLines, {
    title: '下架信息',
    modelValue: linesOf([1, 2, 3]),
    remove: async () => void (given.modelValue = linesOf(read)),
  })
  await page.getByRole('button', { name: '删除' }).first().click()
  await expect.poll(() => given.modelValue).toEqual([{ id: 2 }, { id: 3 }])
})
