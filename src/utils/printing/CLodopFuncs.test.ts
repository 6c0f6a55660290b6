import { beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { storage } from '@/platform/storage'
import { socketsWith } from '../../../backend/printService'
import { openApp } from '../../../tests/app'
import { getCLodop, getPrinterList } from './CLodopFuncs'
import { readJob, type Value } from './printJob'

/**
 * The second size has no id, so that a list asked for by id has to fall back on its name.
 */
const sizes = [{ name: 'A4', id: 9 }, { name: '热敏纸' }]
const device = (id: string, name: string) => ({
  id,
  name,
  ssbprinter: { list: { 0: { name: '前台', pagelist: sizes }, 1: { name: '仓库', pagelist: [] } } },
})
/**
 * The last entry is no single printer: it stands for two devices, each with printers of its own.
 */
const printers = [
  { name: '办公室', driver: 'HP', pagelist: sizes },
  { name: '标签机', pagelist: [] },
  { name: '(AO)Client-Bridge Driver', subdevlist: [device('D1', '一楼'), device('D2', '二楼')] },
]

/** The service: what has reached it, and what it answers. */
const jobs: string[] = []
const service = { takesSockets: true, answer: 'true', script: '' }
/**
 * An empty text isn't kept as a job. The task id is handed back because the answer has to name it.
 */
const takes = (text: string) => (text && jobs.push(text), readJob(text).taskid)

globalThis.WebSocket = socketsWith(async (text) => {
  // Such a job never gets into `jobs`; only what the service took is counted there.
  if (!service.takesSockets) return undefined
  const task = takes(text)
  return task ? [`${task}=${service.answer}`] : []
})
const { fetch } = globalThis
// Only port 8000 is played here; the test page's other requests go on to the real `fetch`.
globalThis.fetch = async (address, init) => {
  const { port, pathname, searchParams } = new URL(String(address), location.href)
  if (port !== '8000') return fetch(address, init)
  if (pathname === '/CLodopfuncs.js') return new Response(service.script, { status: service.script ? 200 : 404 })
  if (init?.method === 'POST') takes(String(init.body))
  const result = encodeURIComponent(service.answer)
  // The answer is a script, not JSON. The result is encoded, so that quotes or Chinese texts in it
  // can't break the assignment.
  return new Response(`var CLodop_ACTTaskID="${searchParams.get('tid')}";var CLodop_ACTLastResult="${result}";`)
}

/**
 * The list stands between statements that must not matter to whoever reads it. The usual printer
 * is number 1, counted from 0: 标签机.
 */
const scriptWith = (list: unknown) => `alert(1)\nx={"default":1,"list":${JSON.stringify(list)}};\nalert(2)`
const client = getCLodop()

// The script has to be in place before the printers are loaded from it, and `jobs` is emptied
// last, so that a test starts without what the setting up may have sent. It is emptied rather than
// replaced, since the stubs hold this very array.
beforeEach(async () => {
  Object.assign(service, { takesSockets: true, answer: 'true', script: scriptWith(printers) })
  storage.set('fl_ip', 'localhost')
  await client.OpenWebSocket()
  await client.loadPrinters()
  client.DoInit()
  client.On_Return = client.On_Broadcast = undefined
  jobs.length = 0
})

/** What a call sends, without what every job has. */
function sentBy(call: () => unknown) {
  jobs.length = 0
  const answered = call()
  // Nothing is awaited, so the job must have reached the service by the time the call returns. The
  // fields taken out here are in every job or differ from run to run.
  return jobs.map(readJob).map(({ browseurl, taskid, itemcount, printmodenames, count_itemstylenames, ...sent }) => {
    // An action answers the task id under which its job was sent; by that id the caller knows the
    // later answer.
    expect(taskid).toBe(answered)
    return sent
  })[0]
}

/**
 * Figures arrive as texts and names of modes in small letters. The 0 given to PRINTAOK leaves no
 * field at all.
 */
const inOffice = [
  [() => client.GET_VALUE('printer', 0), { act: 'dogetvalue', get_value_type: 'printer', get_value_index: '0' }],
  [() => client.DO_ACTION('a', 'b'), { act: 'doaction', do_action_name: 'a', do_action_value: 'b' }],
  [
    () => client.WRITE_PORT_DATA('LPT1', '\f'),
    { act: 'writeportdata', write_port_name: 'LPT1', write_port_data: '\f' },
  ],
  [() => client.FORMAT('upper', 'x'), { act: 'format', format_type: 'upper', format_value: 'x' }],
  [() => client.SET_PRINT_MODE('WINDOW_DEFAULT', 1), { act: 'onlysetprint', window_default: '1' }],
  [() => client.PRINTAOK(2, 3, 0, 5), { act: 'print', printerindex: '2', printcopies: '3', print_end_page: '5' }],
] as const

/**
 * All of these but the first are refused when the service's address is another machine; the test
 * of refusals relies on that order.
 */
const onPhone = [
  [() => client.PREVIEW(), { act: 'preview' }],
  [() => client.PRINT_DESIGN(), { act: 'print_design' }],
  [() => client.PRINT_SETUP(), { act: 'print_setup' }],
  [() => client.SAVE_TO_FILE('a.pdf'), { act: 'savetofile', stf_file_name: 'a.pdf' }],
  [() => client.WRITE_FILE_TEXT('', 'a', 'b'), { act: 'writefiletext', write_file_name: 'a', write_file_text: 'b' }],
  [() => client.GET_DIALOG_VALUE('a', 'b'), { act: 'dialog', dialog_type: 'a', dialog_value: 'b' }],
  [() => client.GET_FILE_TEXT('a'), { act: 'getfiletext', get_file_name: 'a' }],
  [() => client.IS_FILE_EXIST('a'), { act: 'isfileexist', file_exist_name: 'a' }],
  [() => client.GET_FILE_TIME('a'), { act: 'getfiletime', file_time_name: 'a' }],
  [() => client.GET_PRINT_INIFFNAME('a'), { act: 'getiniffname', iniff_task_name: 'a' }],
  [() => client.FORMAT('FILE:x', 'y'), { act: 'format', format_type: 'FILE:x', format_value: 'y' }],
] as const

test('each action reaches the service with what it was given', () => {
  for (const [call, sent] of [...inOffice, ...onPhone]) expect(sentBy(call)).toEqual(sent)
  expect(sentBy(() => client.PRINTA())).toEqual({ act: 'printa' })
  expect(client.blOneByone).toBe(true)
  // The same action goes out under another name once it is called with true.
  expect(sentBy(() => client.PRINTA(true))).toEqual({ act: 'printb' })
})

test('what cannot be done sends nothing and leaves the job as it was', () => {
  client.PRINT_INIT('送货单')
  // A time is formatted without the service: the answer comes at once and no job is sent.
  expect(client.FORMAT('time:YYYY年M月', '2024-03-05')).toBe('2024年3月')
  const refused = [() => client.SAVE_TO_FILE(''), () => client.DO_ACTION('a', ''), () => client.SET_PRINT_MODE('', 1)]
  for (const call of refused) expect(call()).toBeFalsy()
  client.blWorking = true
  // While the client is at work, the first four of these give nothing back.
  for (const [call] of inOffice.slice(0, 4)) expect(call()).toBeUndefined()
  // Has to be taken back before the next loop, or the refusals there could come from this flag and
  // not from the address.
  client.blWorking = false
  storage.set('fl_ip', '192.168.1.9')
  for (const [call] of onPhone.slice(1)) expect(call()).toBeUndefined()
  expect(jobs).toEqual([])
  // After all the refusals only the title is left in the job, so none of them wrote a field before
  // giving up.
  expect(client.PageData).toEqual({ printtask: '送货单' })
})

test('a job is written in the order that the service reads', () => {
  client.PRINT_INITA(1, 2, 30, 40, '标签')
  client.SET_PRINT_MODE('ADD_PRINT_PROGRAM_DATA', true)
  expect(client.SET_PRINT_STYLEA('all', 'Bold', 1)).toBe(true)
  client.PageDataEx.first = 'x'
  // The content carries the client's own delimiter followed by what looks like a field. In the
  // text below it reads 甲act=乙: the delimiter is dropped, so the content can't end early and
  // change the action.
  client.AddItemArray('text', 0, 0, 10, 5, `甲${client.DelimChar}act=乙`, '标题')
  const taskId = client.PRINT()
  // Order counts here: the general fields, then the page and its modes, the styles for all, and
  // the items with their number in front.
  const written = [
    `act=print browseurl=${location.href} first=x taskid=${taskId}`,
    'top=1 left=2 width=30 height=40 printtask=标签 add_print_program_data=true printmodenames=;add_print_program_data',
    'bold-all=1 printstyleclassnames=;bold-all',
    'itemcount=1 1_itemstylenames=;content;itemname 1_beginpage=0 1_beginpagea=0',
    '1_type=text 1_top=0 1_left=0 1_width=10 1_height=5 1_content=甲act=乙 1_itemname=标题',
    'count_itemstylenames= ',
  ]
  expect(jobs[0].split(client.DelimChar).join(' ')).toBe(written.join(' '))
  // Once the job is sent, the next one starts without items.
  expect(client.blNormalItemAdded).toBe(false)
})

test('styles go to the items that are meant', () => {
  // There is no item yet that the style could go to.
  expect(client.SET_PRINT_STYLEA(0, 'FontSize', 9)).toBe(false)
  // An item without a height isn't added, so Head and Foot below get the places 1 and 2.
  expect(client.AddItemArray('text', 0, 0, 10, undefined, '甲')).toBe(false)
  for (const name of ['Head', 'Foot']) client.AddItemArray('text', 0, 0, 10, 5, '甲', name)
  // 0 means the item added last, here 2; another number is a place; a text is an item's name, in
  // capitals or not. The type of an item can't be changed as a style.
  const cases: [item: Value, name: string, styled: number[]][] = [
    [0, 'FontSize', [2]],
    [1, 'Bold', [1]],
    ['head', 'Italic', [1]],
    ['other', 'Color', []],
    ['', 'Angle', []],
    [1, 'Type', []],
  ]
  for (const [item, name, styled] of cases) {
    expect(client.SET_PRINT_STYLEA(item, name, 9)).toBe(styled.length > 0)
    expect([1, 2].filter((place) => client.ItemDatas[place][name.toLowerCase()] === 9)).toEqual(styled)
  }
})

test('an answer reaches whoever waits for it, once', () => {
  const heard = vi.fn()
  // Entries without a second member must not reach the listener: no "=", a task name of 30
  // characters, an error, a broadcast. Only the first "=" divides, so 8=a=b gives a=b, and TRUE
  // becomes a boolean.
  const answers: [text: string, heard?: unknown[]][] = [
    ['abc'],
    [`${'1'.repeat(30)}=true`],
    ['ErrorMS=out of paper'],
    ['BroadcastMS=hello'],
    ['7=TRUE', ['7', true]],
    ['8=a=b', ['8', 'a=b']],
  ]
  for (const [text, expected] of answers) {
    heard.mockClear()
    client.On_Return = heard
    client.resultHandle(text)
    expect(heard.mock.calls).toEqual(expected ? [expected] : [])
    // A listener is dropped once it has been called; an answer that wasn't for it leaves it
    // waiting.
    expect(client.On_Return).toBe(expected ? undefined : heard)
  }
  // The listener puts another in its place while it is being called. That one has to survive, or
  // the 2 below would go unheard.
  client.On_Broadcast = () => (client.On_Broadcast = heard)
  client.resultHandle('BroadcastMS=1')
  // With this set, one listener hears both 2 and 3 and isn't dropped after the first.
  client.On_Broadcast_Remain = true
  for (const text of ['2', '3']) client.resultHandle(`BroadcastMS=${text}`)
  client.On_Broadcast_Remain = false
  expect(heard.mock.calls.slice(-2)).toEqual([['2'], ['3']])
  expect(client.strBroadcastMS).toBe('3')
})

test('without a socket the job and its answer go another way, and a dead service is told', async () => {
  const outcome = () =>
    new Promise((resolve) => {
      // The listener is set before printing, so that even an immediate answer finds it.
      client.On_Return = (...answer) => resolve(answer)
      client.PRINT()
    })
  service.takesSockets = false
  expect(await outcome()).toEqual([]) // the line broke
  service.answer = '没有纸'
  // This is the first entry of `jobs`, though the second print: the one before was lost with the
  // socket.
  expect(await outcome()).toEqual([readJob(jobs[0]).taskid, '没有纸'])
  expect(client.SocketEnable).toBe(false)
  service.takesSockets = true
  expect(await outcome()).toEqual([readJob(jobs[1]).taskid, '没有纸'])
  expect(client.SocketEnable).toBe(true)
})

test('the printers of a host are read, whatever else it sends', async () => {
  const names = printers.map(({ name }) => name)
  expect(await getPrinterList()).toEqual(names)
  for (const [script, read] of [
    ['', []],
    ['alert(1)', undefined],
    ['"list":[{};;', undefined],
  ] as const) {
    service.script = script
    // A script that is missing gives an empty list; one without a readable list gives undefined.
    expect(await getPrinterList('192.168.1.9')).toEqual(read)
  }
})

test('the table of printers answers by place and by name', () => {
  // -1 asks for the usual printer, number 1 in the script. A device is found by its place or by
  // its id and name together, as in "D2;二楼".
  const cases = [
    [client.GET_PRINTER_NAME(0), '办公室'],
    [client.GET_PRINTER_NAME(-1), '标签机'],
    [client.GET_PRINTER_NAME('0:driver'), 'HP'],
    [client.GET_PRINTER_NAME(5), 'Printer NO. overflow'],
    [client.GET_PAGESIZES_LIST('办公室', ';'), 'A4;热敏纸'],
    [client.GET_PAGESIZES_LIST(0, ';', undefined, 'id'), '9;热敏纸'],
    [client.GET_PAGESIZES_LIST('别的', ';'), ''],
    [client.Get_AOBridge_SubPrinters_List(1), '前台\n仓库'],
    [client.Get_AOBridge_SubPrinters_List('D2;二楼', 'ID', ','), '0,1'],
    [client.Get_AOBridge_SubPrinters_List('D3;三楼'), ''],
    [client.Get_AOBridge_SubPrinters_PageSize_List(0, '前台', ','), 'A4,热敏纸'],
  ]
  for (const [answer, expected] of cases) expect(answer).toBe(expected)

  const choices = [{ text: 'old', value: 0 as string | number }]
  client.Create_Printer_List(choices, true)
  // With true the devices are folded into one entry that ends in ",..". The entry "old" is gone,
  // as the list is emptied before it is filled.
  expect(choices.map(({ text }) => text)).toEqual(['办公室', '标签机', '(AO)Client-Bridge Driver,..'])
  client.Create_Printer_List(choices)
  // Without it each device has its own entry. An ordinary printer's value is its place, a device's
  // is a text with its id and name.
  expect(choices.slice(1)).toEqual([
    { text: '标签机', value: 1 },
    { text: '(AO)Client-Bridge Driver,一楼', value: '(AO)Client-Bridge Driver,D1;一楼' },
    { text: '(AO)Client-Bridge Driver,二楼', value: '(AO)Client-Bridge Driver,D2;二楼' },
  ])
})

test('the user chooses the printer of a job', async () => {
  // The choice is drawn by the app, so a page has to be open first.
  await openApp('pages/public/login', {}, 'nobody')
  client.PRINT_INIT('送货单')
  client.PRINTA(false, true)
  const choice = page.getByRole('combobox', { name: '打印机' })
  await expect.element(choice).toHaveDisplayValue('标签机') // the usual one
  await choice.selectOptions('办公室')
  await page.getByRole('button', { name: '确认' }).click()
  // The job goes out only after the confirmation, hence the polling. 办公室 is the first printer and
  // so arrives as "0".
  await expect.poll(() => jobs.map(readJob)).toMatchObject([{ printtask: '送货单', printerindex: '0' }])
})
