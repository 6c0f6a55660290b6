// Serves the built client with the stand-in backend.
import { serve } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { readFileSync } from 'node:fs'
import * as notices from '../notices'
import { server } from './all'
import { serveNotices } from './noticeSocket'

const client = 'dist'
const page = readFileSync(`${client}/index.html`, 'utf8').replace(
  '<head>',
  '<head><script src="/standin/terminal.js"></script>',
)

const site = new Hono()
site.use(compress())
site.use(cors({ exposeHeaders: ['Date'] })) // a client that another server hands out may use it, too
site.get('/', (call) => call.html(page))
site.get('/index.html', (call) => call.html(page))
site.use('/assets/*', async (call, next) => {
  await next()
  call.header('Cache-Control', 'public, max-age=31536000, immutable')
})
site.use(serveStatic({ root: client }))
/** A page of another address finds pictures only by the whole one. */
site.use('/erp/*', async (call, next) => {
  await next()
  const { origin } = new URL(call.req.url)
  if (
    [undefined, origin].includes(call.req.header('Origin')) ||
    !/json/.test(call.res.headers.get('Content-Type') ?? '')
  )
    return
  const answer = await call.res.text()
  call.res = new Response(answer.replace(/(?<=[",])(?=\/(static|files)\/)/g, origin), call.res)
})
site.route('/', server)

const port = Number(process.env.PORT || 8080)
if (!(port >= 1 && port <= 65_535)) {
  console.error(`PORT=${process.env.PORT} 不是端口号，请填写 1 到 65535`)
  process.exit(1)
}
const http = serve({ fetch: site.fetch, port }, () => {
  console.log(`手机端：    http://localhost:${port}/`)
  console.log(`演示后台：  http://localhost:${port}/standin`)
})
http.on('error', (reason) => {
  const isTaken = 'code' in reason && reason.code === 'EADDRINUSE'
  console.error(isTaken ? `端口 ${port} 已被占用，可以用 PORT 另选一个` : reason)
  process.exit(1)
})
serveNotices(http as never, async () => notices)
process.on('disconnect', () => process.exit()) // a script that serves the app for itself has ended
