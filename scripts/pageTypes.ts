import { existsSync, readdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const file = 'src/pages.d.ts'

const line = (page: string) => `  'pages/${page}': typeof import('./pages/${page}.vue').default\n`

function writeTypes() {
  const pages = readdirSync('src/pages', { recursive: true, encoding: 'utf8' })
    .map((name) => name.replaceAll('\\', '/'))
    .filter((name) => name.endsWith('.vue') && !/(^|\/)parts\//.test(name))
    .map((name) => name.slice(0, -'.vue'.length))
  const text = `// Made by the tools.\ninterface Pages {\n${pages.sort().map(line).join('')}}\n`
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text) writeFileSync(file, text)
}

/** Tells the compiler every page by its path, so that `openPage` opens only what there is, with what it takes. */
export const pageTypes: Plugin = {
  name: 'page-types',
  configResolved: writeTypes,
  configureServer: ({ watcher }) => void watcher.on('add', writeTypes).on('unlink', writeTypes),
}
