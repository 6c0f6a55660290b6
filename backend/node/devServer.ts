// Serves the stand-in beside the pages while the client is being worked on.
import { getRequestListener } from '@hono/node-server'
import type { Plugin, ViteDevServer } from 'vite'
import { serveNotices } from './noticeSocket.ts'

type Backend = typeof import('./all')

const mine = /^\/(erp|finance|files|standin|address|outside|static)\b/

/** The stand-in as it is now. While a file is broken the former one goes on, and who is logged in stays so. */
function currentBackend(vite: ViteDevServer) {
  let former: Backend | undefined
  // A changed part must not meet the former records of the others: all of them start anew.
  vite.watcher.on('all', (_event, file) => {
    if (file.includes('/backend/')) vite.environments.ssr.moduleGraph.invalidateAll()
  })
  return async (): Promise<Backend> => {
    try {
      const backend = (await vite.ssrLoadModule('/backend/node/all.ts')) as Backend
      if (former && backend !== former) backend.sessions.takeOver(former.sessions)
      return (former = backend)
    } catch (reason) {
      if (!former) throw reason
      vite.config.logger.error(String(reason))
      return former
    }
  }
}

export function standIn(): Plugin {
  return {
    name: 'stand-in',
    apply: (_config, { command, mode }) => command === 'serve' && mode !== 'test',
    configureServer(vite) {
      const backend = currentBackend(vite)
      vite.middlewares.use(async (request, response, next) => {
        if (!mine.test(request.url ?? '')) return next()
        try {
          await getRequestListener((await backend()).server.fetch)(request, response)
        } catch (reason) {
          next(reason)
        }
      })
      if (vite.httpServer) serveNotices(vite.httpServer as never, async () => (await backend()).notices)
    },
    transformIndexHtml: () => [{ tag: 'script', attrs: { src: '/standin/terminal.js' }, injectTo: 'head' }],
  }
}
