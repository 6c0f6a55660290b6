// What the build does for slow networks and old browsers.
import { resolve } from 'node:path'
import { build, type Plugin } from 'vite'

/** The kit's icon font becomes a file of its own: a page without icons does not wait for it. */
export const iconFontApart: Plugin = {
  name: 'icon-font-apart',
  apply: 'build',
  generateBundle(_options, bundle) {
    for (const file of Object.values(bundle)) {
      if (file.type !== 'asset' || !file.fileName.endsWith('.css')) continue
      file.source = String(file.source).replace(/url\("?data:font\/woff2;[^,]*,([^)"]+)"?\)/g, (_url, font) => {
        const reference = this.emitFile({ type: 'asset', name: 'icons.woff2', source: Buffer.from(font, 'base64') })
        return `url(${this.getFileName(reference).split('/').at(-1)})`
      })
    }
  },
}

/** Everything that the language may use by `lib` in tsconfig.json, and Chrome 70 lacks. */
const builtIns = [
  ...['at', 'find-last', 'find-last-index', 'to-sorted', 'to-reversed', 'to-spliced', 'with'].map(
    (name) => `es.array.${name}`,
  ),
  ...['at-alternative', 'match-all', 'replace-all'].map((name) => `es.string.${name}`),
  ...['from-entries', 'has-own'].map((name) => `es.object.${name}`),
  ...['all-settled', 'any'].map((name) => `es.promise.${name}`),
  'es.global-this',
  'web.queue-microtask',
  'web.structured-clone',
]

const polyfills = `
  ${builtIns.map((name) => `import 'core-js/modules/${name}'`).join('\n')}
  AbortSignal.timeout ??= (time) => {
    const abort = new AbortController()
    setTimeout(() => abort.abort(), time)
    return abort.signal
  }`

/** Built-ins that came after Chrome 70 are fetched by the browsers that lack the latest of them, before anything runs. */
export const polyfilled: Plugin = {
  name: 'polyfilled',
  apply: (_config, { command, isSsrBuild }) => command === 'build' && !isSsrBuild,
  async generateBundle() {
    const entry = 'polyfills.js'
    const made = await build({
      configFile: false,
      logLevel: 'warn',
      plugins: [
        {
          name: 'entry',
          resolveId: (id) => (id === entry ? id : null),
          load: (id) => (id === entry ? polyfills : null),
        },
      ],
      build: { write: false, target: 'chrome70', rolldownOptions: { input: entry, output: { format: 'iife' } } },
    })
    const { output } = (Array.isArray(made) ? made[0] : made) as { output: { code: string }[] }
    this.emitFile({ type: 'asset', fileName: 'assets/polyfills.js', source: output[0].code })
  },
  transformIndexHtml: () => [
    {
      tag: 'script',
      children: `Array.prototype.toSorted && self.structuredClone || document.write('<script src="./assets/polyfills.js"></' + 'script>')`,
      injectTo: 'head-prepend',
    },
  ],
}

interface ModuleGraph {
  getModuleInfo(id: string): { importedIds: string[] } | null
}

/** Names one file for pages and all that they import: they don't wait for what others share. */
export function pageWithParts(name: string, pages: string[]) {
  const parts = new Set<string>()
  const add = (id: string, graph: ModuleGraph) => {
    if (parts.has(id) || id.endsWith('vant/es/index.mjs')) return
    parts.add(id)
    graph.getModuleInfo(id)?.importedIds.forEach((each) => add(each, graph))
  }
  return (id: string, graph: ModuleGraph) => {
    pages.forEach((page) => add(resolve(page), graph))
    const looks = id.replace(/[^/]+$/, 'style/index.mjs') // a control of the kit is known by them
    return parts.has(id) || parts.has(looks) ? name : null
  }
}
