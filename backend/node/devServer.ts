// Serves the stand-in beside the pages while the client is being worked on.
import { getRequestListener } from '@hono/node-server'
import type { Plugin, ViteDevServer } from 'vite'
import { serveNotices } from './noticeSocket.ts'

type Backend = typeof import('./all')

const mine = /^\/(erp|finance|files|standin|address|outside|static)\b/

/** The stand-in as it is now. While a file is broken the former one goes on, and who is logged in stays so. */
function currentBackend(vite: ViteDevServer) {
  const { moduleGraph } = vite.environments.ssr
  let current: Backend | undefined
  let stale = true
  let loading = Promise.resolve()
  vite.watcher.on('all', (_event, file) => {
    stale ||= file.includes('/backend/') || !!moduleGraph.getModulesByFile(file)
  })

  async function load() {
    if (!stale) return
    stale = false
    moduleGraph.invalidateAll() // a changed part must not meet the former records of the others
    try {
      const backend = (await vite.ssrLoadModule('/backend/node/all.ts')) as Backend
      if (current) backend.sessions.takeOver(current.sessions)
      current = backend
    } catch (reason) {
      vite.config.logger.error(String(reason))
    }
  }

  return async () => {
    await (loading = loading.then(load))
    if (!current) throw new Error('The stand-in does not load')
    return current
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
