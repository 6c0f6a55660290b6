/** The folders for what the phone uploads. */
export const uploadFolders = [
  'reimbursement',
  'category',
  'task',
  'majors',
  'document',
  'purchase',
  'spotCheck',
  'finance',
  'problem',
  'extraFee',
] as const

export type UploadFolder = (typeof uploadFolders)[number]

/** A stored picture or file. Actions take some of these members: `JSON.stringify(pictures, ['id', 'path'])`. */
export interface Upload {
  id: number
  path: string
  url: string
  name?: string
}

/** A picture that its record keeps by the address alone, as a form sends it back. */
export const storedPicture = (url: string, folder: UploadFolder): Upload => ({
  id: 1,
  path: url.slice(url.lastIndexOf(`/${folder}/`) + 1),
  url,
})

const stored = /\/(category\/.*)$/

/** What shots and sampled styles are sent with in place of a picture's address. */
export const picturePath = (address: string) => stored.exec(address)?.[1]

/** Some actions answer them as JSON. */
export const uploadsOf = (answered?: Upload[] | string | null): Upload[] =>
  typeof answered === 'string' ? JSON.parse(answered || '[]') : (answered ?? [])

/** Pictures that were stored without a name get one. */
export const namedPictures = (answered?: Upload[] | string | null) =>
  uploadsOf(answered).map((picture) => ({ ...picture, name: picture.name || '示意图' }))

/** Files as text; an empty one for none. */
export const uploadsText = (files: readonly Upload[], ...members: (keyof Upload)[]) =>
  files.length ? JSON.stringify(files, members) : ''
