// Pictures and files that were uploaded, and the address that a phone is seen under.
import { Records } from './records'
import { Refusal } from './refusal'
import { answer, server } from './server'

interface StoredFile {
  id: number
  path: string
  content: File
}

export const files = new Records<StoredFile>()

answer({ url: 'file/upload', method: 'POST' }, ({ file, pathKey }: { file: unknown; pathKey: string }) => {
  if (!(file instanceof File)) throw new Refusal('请选择文件')
  const stored = files.add({ path: '', content: file })
  stored.path = `${pathKey}/${stored.id}-${file.name}`
  return { id: stored.id, path: stored.path, url: `/files/${stored.id}` }
})

server.get('/files/:id{[0-9]+}', (call) => {
  const { content } = files.get(call.req.param('id'))
  // Never shown as a page: whoever uploaded it could put scripts into one.
  const type = /^(image\/(png|jpeg|webp|gif)|application\/pdf)$/.test(content.type)
    ? content.type
    : 'application/octet-stream'
  return call.body(content.stream(), 200, { 'Content-Type': type, 'X-Content-Type-Options': 'nosniff' })
})

server.post('/address', (call) => call.text('your address is 203.0.113.24'))
