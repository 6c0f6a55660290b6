// Builds the client and the stand-in, unless they are newer than everything they are made of.
import { execSync } from 'node:child_process'
import { existsSync, readdirSync, statSync } from 'node:fs'

const sources = [
  'src',
  'backend',
  'public',
  'index.html',
  '.env',
  'vite.config.ts',
  'scripts/bundle.ts',
  'scripts/fileNames.ts',
  'package-lock.json',
]

const newest = (path) => {
  if (!existsSync(path)) return 0
  const entry = statSync(path)
  return entry.isDirectory()
    ? Math.max(entry.mtimeMs, ...readdirSync(path).map((name) => newest(`${path}/${name}`)))
    : entry.mtimeMs
}

export function buildIfStale() {
  const built = Math.min(newest('dist/index.html'), newest('dist-backend/serve.js'))
  if (Math.max(...sources.map(newest)) < built) return
  const options = { stdio: 'inherit', env: { ...process.env, NODE_ENV: 'production' } } // tests call this, too
  execSync('npx vite build --logLevel warn', options)
  execSync('npx vite build --logLevel warn --ssr backend/node/serve.ts --outDir dist-backend', options)
}
