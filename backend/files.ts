// Pictures and files that were uploaded, and the address that a phone is seen under.
import { uploadFolders, type Upload, type UploadFolder } from '@/domain/uploads'
import { Records } from './records'
import { Refusal } from './refusal'
import { answerAccounts, server, toAll } from './server'

interface StoredFile {
  id: number
  path: string
  content: File
}

export const files = new Records<StoredFile>()

answerAccounts(
  { url: 'file/upload', method: 'POST' },
  ({ file, pathKey }: { file: unknown; pathKey: string }) => {
    if (!(file instanceof File)) throw new Refusal('请选择文件')
    if (!uploadFolders.includes(pathKey as UploadFolder)) throw new Refusal('上传目录不存在')
    const name = crypto.getRandomValues(new Uint32Array(4)).join('_') // who knows the address may see the file
    return told(files.add({ path: `${pathKey}/${name}${/\.\w+$/.exec(file.name) ?? ''}`, content: file }))
  },
  toAll,
)

const fileAt = (path: string) => files.find((each) => each.path === path)

const told = ({ id, path }: StoredFile): Upload => ({ id, path, url: `/files/${path}` })

/** The files that a record names, as JSON. Their ids could be guessed, their paths can't. */
export const uploadsIn = (json?: string): Upload[] =>
  JSON.parse(json || '[]').map(({ path, name }: Upload) => {
    const stored = fileAt(path)
    if (!stored) throw new Refusal('文件不存在')
    return { ...told(stored), name: name ?? stored.content.name }
  })

server.get('/files/:folder/:name', (call) => {
  const { folder, name } = call.req.param()
  const stored = fileAt(`${folder}/${name}`)
  if (!stored) return call.notFound()
  const { content } = stored
  // Never shown as a page: whoever uploaded it could put scripts into one.
  const type = /^(image\/(png|jpeg|webp|gif)|application\/pdf)$/.test(content.type)
    ? content.type
    : 'application/octet-stream'
  return call.body(content.stream(), 200, { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' })
})

server.post('/address', (call) => call.text('your address is 203.0.113.24'))
