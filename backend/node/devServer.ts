// Serves the stand-in beside the pages while the client is being worked on.
import { getRequestListener } from '@hono/node-server'
import type { Plugin, ViteDevServer } from 'vite'
import { serveNotices } from './noticeSocket.ts'

const mine = /^\/(erp|finance|files|standin|address)\b/

export function standIn(): Plugin {
  const load = (vite: ViteDevServer, file: string) => vite.ssrLoadModule(`/backend/${file}`) as Promise<any>
  return {
    name: 'stand-in',
    apply: (_config, { command, mode }) => command === 'serve' && mode !== 'test',
    configureServer(vite) {
      vite.middlewares.use(async (request, response, next) => {
        if (!mine.test(request.url ?? '')) return next()
        try {
          const { server } = await load(vite, 'node/all.ts')
          await getRequestListener(server.fetch)(request, response)
        } catch (reason) {
          next(reason)
        }
      })
      if (vite.httpServer) serveNotices(vite.httpServer as never, () => load(vite, 'notices.ts'))
    },
    transformIndexHtml: () => [{ tag: 'script', attrs: { src: '/standin/terminal.js' }, injectTo: 'head' }],
  }
}
