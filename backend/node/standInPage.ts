// The stand-in's own page: what a visitor needs to try the client, and a scanner to tap on.
import { html, raw } from 'hono/html'
import { streamSSE } from 'hono/streaming'
import { bluetoothWith } from '../bluetooth'
import { printedLabels, printer, printerMoods, setMood, takePiece, type PrinterMood } from '../labels'
import { accounts, demoPassword, memberOf, tenants, type Account } from '../people/accounts'
import { smsCodes } from '../people/login/smsCodes'
import { posts } from '../people/organizations'
import { roles } from '../people/roles'
import { printedPages, printService, serviceMoods, socketsWith, takeJob, type ServiceMood } from '../printService'
import { scanCodes } from '../scannable'
import { server } from '../server'

/** The running apps that take the taps for scans. */
const terminals = new Set<(text: string) => void>()

// Holds one event stream open for each connection. The callback has to stay pending for as long as
// the app listens, because streamSSE closes the stream once its callback has finished. The set
// terminals is what joins this route to the scan route below.
server.get('/standin/scans', (call) =>
  streamSSE(call, async (stream) => {
    // The text travels as a JSON string, so a code with line breaks still fits on one data line;
    // terminal.js parses it back before it dispatches the broadcast. The promise of the write is
    // dropped with void, so a slow app does not hold up the others.
    const send = (data: string) => void stream.writeSSE({ data: JSON.stringify(data) })
    terminals.add(send)
    // Resolves only when the connection is given up. Without this wait the sender would be deleted
    // right after it was added, and no tap would ever arrive.
    await new Promise<void>((resolve) => stream.onAbort(resolve))
    // The function made for this connection is also its key in the set, so one app that opens two
    // streams counts twice and loses them one by one.
    terminals.delete(send)
  }),
)

// A tap on a code of the page, or on a printed label, ends here as plain text and goes on to the
// apps that listen at this moment. Nothing is kept for an app that connects later.
server.post('/standin/scan', async (call) => {
  const text = await call.req.text()
  terminals.forEach((send) => send(text))
  // Answers how many streams were open, as text: "0" means that nobody took the scan.
  return call.text(String(terminals.size))
})

// The body is read as bytes and not as text, since decoding would alter byte sequences that are
// not valid UTF-8. The text that takePiece gives goes back to the function take in terminal.js,
// which stands behind the bluetooth device.
server.post('/standin/printer', async (call) =>
  call.text(await takePiece(new Uint8Array(await call.req.arrayBuffer()))),
)

// The buttons of the page send the keys of printerMoods, and the cast relies on that; it checks
// nothing at run time.
server.post('/standin/printer/mood', async (call) => {
  setMood((await call.req.text()) as PrinterMood)
  // The answer is empty because the page does not read it. The pressed button shows up with the
  // next refresh, when printer.mood is compared again.
  return call.body(null)
})

server.post('/standin/jobs', async (call) => call.json((await takeJob(await call.req.text())) ?? null))

server.post('/standin/jobs/mood', async (call) => {
  // The mood is a field of the shared printService object, so the next rendering of the page reads
  // the new value from the same place.
  printService.mood = (await call.req.text()) as ServiceMood
  return call.body(null)
})

/**
 * Plays what is around the client: taps arrive as broadcasts of the terminal's scanner, a label printer is near, and the
 * print service is in the same network.
 */
server.get('/standin/terminal.js', (call) =>
  call.body(
    `new EventSource('/standin/scans').onmessage = ({ data }) => dispatchEvent(
      new CustomEvent('com.android.server.scannerservice.broadcast', { detail: { scannerdata: JSON.parse(data) } }))
    const take = async (body) => (await fetch('/standin/printer', { method: 'POST', body })).text()
    Object.defineProperty(navigator, 'bluetooth', { value: (${bluetoothWith})('演示标签打印机', take) })
    const print = async (body) => (await (await fetch('/standin/jobs', { method: 'POST', body })).json()) ?? undefined
    window.WebSocket = (${socketsWith})(print)`,
    200,
    { 'Content-Type': 'text/javascript' },
  ),
)

/**
 * The html helper joins an array of rows by itself and escapes plain strings put into it. An empty
 * array has length 0 and shows 暂无 instead.
 */
const section = (title: string, rows: unknown[]) => html`
  <h2>${title}</h2>
  <div class="rows">${rows.length ? rows : '暂无'}</div>
`

/** Where somebody works, and what he can try there. */
function whoIs({ id, cancelled }: Account) {
  const member = memberOf(id)
  // This comes before the question of membership, so a cancelled account is shown as cancelled
  // whether or not a member still belongs to it.
  if (cancelled) return '已注销'
  if (!member) return '未加入公司'
  const tasks = member.roleIds.map((roleId) => `${roles.get(roleId).name}：${roles.get(roleId).description}`)
  // The post is looked up only where the member has a position, so posts.get is not asked for an
  // empty one.
  const post = member.position && posts.get(member.position).name
  // Somebody with a post and two roles gets four parts: company, post, and one text of name and
  // description for each role.
  return [tenants.get(member.tenantId).name, post, ...tasks].join('　')
}

// Renders the whole page from the current records on each request. Its script fetches the same
// address every two seconds and swaps the content of main if the markup differs, so new codes,
// moods and prints appear without a reload. The click listener sits on the window and therefore
// outlives the swapped buttons. Which of data-text, data-mood and data-service a button carries
// decides where its click is posted; a label without a code has an empty data-text and posts
// nothing.
server.get('/standin', (call) => {
  // Array reverse works in place, so this needs all() to hand out an array of its own; with a
  // shared one the order would flip at each refresh.
  const logins = accounts.all().reverse()
  return call.html(html`
    <!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>演示后台</title>
      <style>
        body {
          max-width: 1080px;
          margin: 0 auto;
          padding: 16px;
          font:
            15px/1.6 system-ui,
            sans-serif;
          color: #1f2329;
        }
        h2 {
          margin: 28px 0 8px;
          font-size: 17px;
        }
        .rows {
          display: grid;
          grid-template-columns: repeat(auto-fill, minmax(210px, 1fr));
          grid-gap: 8px;
          align-items: start;
        }
        p,
        button {
          margin: 0;
          padding: 10px 12px;
          border: 1px solid #dde0e4;
          border-radius: 8px;
          background: #fff;
        }
        button {
          font: inherit;
          text-align: left;
          cursor: pointer;
        }
        button:active,
        [aria-pressed='true'] {
          background: #e8f1ff;
        }
        small {
          display: block;
          color: #646a73;
          word-break: break-all;
        }
        svg,
        img {
          max-width: 100%;
          height: auto;
          border: 1px solid #dde0e4;
        }
      </style>
      <main>
        <h1>演示后台</h1>
        <a href="/" target="app">打开手机端</a>
        ${section(
          `登录账号（密码 ${demoPassword}）`,
          logins.map(
            (each) => html`
              <p>
                ${each.loginName}　${each.username}
                <small>${whoIs(each)}</small>
              </p>
            `,
          ),
        )}
        ${section(
          '短信验证码',
          smsCodes.all().map(
            (each) => html`
              <p>
                ${each.mobile}　
                <b>${each.code}</b>
                <small>${each.used ? '已使用' : ''}</small>
              </p>
            `,
          ),
        )}
        ${section(
          '可扫描的码（点击即扫描）',
          scanCodes().map(
            (each) => html`
              <button data-text="${each.text}">
                ${each.title}
                <small>${each.text}</small>
              </button>
            `,
          ),
        )}
        ${section(
          '标签打印机',
          Object.entries(printerMoods).map(
            ([mood, name]) => html`
              <button data-mood="${mood}" aria-pressed="${String(mood === printer.mood)}">${name}</button>
            `,
          ),
        )}
        ${section(
          '已打印的标签（点击即扫描）',
          printedLabels
            .all()
            .slice(0, 50)
            .map(
              ({ codes: [code = ''], picture, printedAt }) => html`
                <button data-text="${code}">
                  ${raw(picture)}
                  <small>${printedAt}</small>
                  <small>${code}</small>
                </button>
              `,
            ),
        )}
        ${section(
          '办公室打印服务',
          Object.entries(serviceMoods).map(
            ([mood, name]) => html`
              <button data-service="${mood}" aria-pressed="${String(mood === printService.mood)}">${name}</button>
            `,
          ),
        )}
        ${section(
          '已打印的纸张（点击放大）',
          printedPages
            .all()
            .slice(0, 20)
            .map(
              ({ id, printer: name, printedAt }) => html`
                <a href="/standin/pages/${id}" target="page">
                  <img src="/standin/pages/${id}" alt="" />
                  <small>${name}　${printedAt}</small>
                </a>
              `,
            ),
        )}
      </main>
      <script>
        addEventListener('click', ({ target }) => {
          const { text, mood, service } = target.closest('button')?.dataset ?? {}
          if (text) fetch('/standin/scan', { method: 'POST', body: text })
          if (mood) fetch('/standin/printer/mood', { method: 'POST', body: mood })
          if (service) fetch('/standin/jobs/mood', { method: 'POST', body: service })
        })
        const shown = document.querySelector('main')
        setInterval(async () => {
          const page = new DOMParser().parseFromString(await (await fetch('/standin')).text(), 'text/html')
          const newest = page.querySelector('main').innerHTML
          if (newest !== shown.innerHTML) shown.innerHTML = newest
        }, 2000)
      </script>
    </html>
  `)
})
