// Starting the tools writes the types of pages and shared widgets.
import { createServer } from 'vite'

await (await createServer({ logLevel: 'warn', server: { middlewareMode: true, ws: false } })).close()
