/*
 * Accepts web socket connections on /notices and passes their messages to greet and their end to
 * hangUp.
 */
import type { Server } from 'node:http'
import { WebSocketServer } from 'ws'
import type { greet, hangUp } from '../notices'

/** Puts the notice lines of a backend onto a web server. */
export function serveNotices(
  http: Pick<Server, 'on'>,
  notices: () => Promise<{ greet: typeof greet; hangUp: typeof hangUp }>,
) {
  const sockets = new WebSocketServer({ noServer: true })
  http.on('upgrade', (request, socket, head) => {
    // Upgrades for other paths are left untouched, for other listeners on the same server.
    if (request.url !== '/notices') return
    sockets.handleUpgrade(request, socket, head, async (line) => {
      const { greet, hangUp } = await notices()
      line.on('message', (text) => greet(line, String(text)))
      line.on('close', () => hangUp(line))
    })
  })
}
