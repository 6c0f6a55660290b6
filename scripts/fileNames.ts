// Names for the built files that change only with what is in them: a phone keeps the others through an update.
import { createHash } from 'node:crypto'
import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import { basename, relative } from 'node:path'
import type { Plugin, Rolldown } from 'vite'

/** What the start is followed by, with and without a session: its files come together with those of the start. */
const afterLogin = ['src/platform/pages/pageLoader.ts', 'src/pages/application/index.vue']
const beforeLogin = ['src/pages/public/login.vue']

const hash = (text: string) => createHash('sha256').update(text).digest('base64url').slice(0, 8)

const replaceNames = (text: string, names: Iterable<string>, by: Map<string, string>) =>
  [...names].reduce((rest, name) => rest.replaceAll(name, by.get(name)!), text)

/** The file with all that it imports. */
function withImports(name: string, files: Map<string, { imports: string[] }>, found = new Set<string>()) {
  if (!found.has(name)) files.get(found.add(name) && name)?.imports.forEach((each) => withImports(each, files, found))
  return found
}

/** What a file is called in every build: by its name and the first of its modules. */
const lastingName = ({ name, facadeModuleId, moduleIds }: Rolldown.OutputChunk) =>
  `${name}-${hash(relative('.', facadeModuleId ?? moduleIds.toSorted()[0] ?? name)).slice(0, 4)}`

/**
 * A file names only those that it imports. Those that it may load later have lasting names in it, and index.html alone
 * knows what they are called in this build. Otherwise one changed word would rename nearly everything.
 */
export const lastingNames: Plugin = {
  name: 'lasting-names',
  apply: (_config, { command, isSsrBuild }) => command === 'build' && !isSsrBuild,
  writeBundle({ dir }, bundle) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
    const looks = Object.values(bundle).filter((file) => file.type === 'asset' && file.fileName.endsWith('.css'))
    const lasting = new Map([
      ...chunks.map((file) => [basename(file.fileName), lastingName(file)] as const),
      ...looks.map(({ fileName }) => [basename(fileName), basename(fileName).replace(/-.{8}\.css$/, '.css')] as const),
    ])

    const files = new Map(
      chunks.map(({ fileName, imports }) => {
        const text = readFileSync(`${dir}/${fileName}`, 'utf8').replace(
          /(\bfrom|\bimport)?(["'`])\.\/([^"'`]+)\2/g,
          (mention, isImport, _quote, name) =>
            isImport || !lasting.has(name) ? mention : `fileNames["${lasting.get(name)}"]`,
        )
        return [basename(fileName), { text, imports: imports.map((path) => basename(path)) }]
      }),
    )

    const sums = new Map([...files].map(([name, file]) => [name, hash(replaceNames(file.text, file.imports, lasting))]))
    const names = new Map([...lasting.keys()].map((name) => [name, name]))
    for (const name of files.keys()) {
      const content = [...withImports(name, files)].map((each) => sums.get(each)!)
      names.set(name, `${lasting.get(name)}-${hash(content.sort().join())}.js`)
    }
    for (const [name, { text, imports }] of files) {
      writeFileSync(`${dir}/assets/${name}`, replaceNames(text, imports, names))
      renameSync(`${dir}/assets/${name}`, `${dir}/assets/${names.get(name)}`)
    }

    /** What a page needs, as links for the browser. */
    const linksOf = (modules: string[]) => {
      const first = chunks.filter(({ moduleIds }) =>
        modules.some((module) => moduleIds.some((id) => id.endsWith(module))),
      )
      const needed = new Set(first.flatMap(({ fileName }) => [...withImports(basename(fileName), files)]))
      const parts = chunks.filter(({ fileName }) => needed.has(basename(fileName)))
      const styles = new Set(parts.flatMap(({ viteMetadata }) => [...(viteMetadata?.importedCss ?? [])]))
      return [...[...needed].map((name) => `assets/${names.get(name)}`), ...styles]
    }
    const page = replaceNames(readFileSync(`${dir}/index.html`, 'utf8'), files.keys(), names)
    const script = `<script id="files">
      fileNames = {}
      for (const name of ${JSON.stringify([...names.values()])}) fileNames[name.replace(/-.{8}(?:\\.js|(\\.css))$/, '$1')] = './' + name
      for (const href of localStorage.accessToken ? ${JSON.stringify(linksOf(afterLogin))} : ${JSON.stringify(linksOf(beforeLogin))}) {
        const [rel, as] = href.endsWith('.css') ? ['preload', 'style'] : ['modulepreload', 'script']
        document.head.append(Object.assign(document.createElement('link'), { rel, as, href, crossOrigin: '' }))
      }
    </script>`
    writeFileSync(
      `${dir}/index.html`,
      page.replace('<script type="module"', (start) => `${script}\n    ${start}`),
    )
  },
}
