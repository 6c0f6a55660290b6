// The company's library: folders and files, and who else sees and changes some of them.
import {
  childShareList,
  documentAdd,
  documentChildList,
  documentDelete,
  documentList,
  documentUpdate,
  share,
  shareCancel,
  shareList,
} from '@/api/office/documentApi'
import {
  documentType,
  shareRights,
  type LibraryDocument,
  type Share,
  type SharedDocument,
  type ShareRights,
} from '@/domain/office/document'
import { files } from '../files'
import { pictureAt } from '../formFields'
import { departments } from '../people/organizations'
import type { Caller } from '../people/sessions'
import { Records, story } from '../records'
import { Refusal } from '../refusal'
import { answer, byRecord, demand, type Sent } from '../server'
import { now } from '../time'

/**
 * Keeps a tree of folders and files as flat records, each pointing to its parent by id, with ''
 * for the top level. The nested form is built anew for each answer. Shares are separate records,
 * and what a caller may do with an entry is worked out from the shares on it and on the folders
 * above it. Handlers turn the sent parent into a stored id with folderAt, check the rights, and
 * then change the records.
 */
type Stored = Omit<LibraryDocument, 'child'>

const documents = new Records<Stored>()
const shares = new Records<Share & { id: number }>()

/**
 * Compares strictly, so parentId has to be a number or '', never the text that was sent.
 */
const within = (parentId: number | '') => documents.inOrder((each) => each.parentId === parentId)

/** An entry and the folders that it lies in. */
const upwards = (id: number | ''): Stored[] => {
  // The top level ends the climb. For 平车 inside 工艺 the result is 平车, then 工艺. It would not end if
  // a folder lay within itself, which documentUpdate prevents.
  if (!id) return []
  const found = documents.get(id)
  return [found, ...upwards(found.parentId)]
}

/**
 * A folder gets a child list even when it is empty, while a file has no child field at all.
 */
const told = (stored: Stored): LibraryDocument => ({
  ...stored,
  url: pictureAt(stored.url),
  ...(stored.type === documentType.folder && { child: within(stored.id).map(told) }),
})

/**
 * Turns the sent text into what parentId stores: '' stays the top level, an id becomes a number,
 * and a file is refused as a parent.
 */
const folderAt = (id: string) => {
  if (id && documents.get(id).type !== documentType.folder) throw new Refusal('请选择文件夹')
  return id ? Number(id) : ''
}

function named(name: string) {
  if (!name.trim()) throw new Refusal('请输入文件名')
  return name
}

type NewEntry = Sent<Pick<LibraryDocument, 'documentName' | 'type' | 'parentId' | 'url' | 'size'>>

function add({ type, documentName, parentId, url = '', size = '0' }: NewEntry) {
  // Whatever is not the file type becomes a folder, and its url is dropped. A file needs a url
  // that pictureAt can resolve.
  const isFile = Number(type) === documentType.file
  if (isFile && !pictureAt(url)) throw new Refusal('请选择文件')
  return documents.add({
    type: isFile ? documentType.file : documentType.folder,
    documentName: named(documentName),
    parentId: folderAt(parentId),
    url: isFile ? url : '',
    size: Number(size),
    createTime: now(),
    updateTime: '',
  })
}

/**
 * Goes depth first: the contents and their shares disappear before the entry itself, so no record
 * is left pointing to a folder that is gone.
 */
function remove({ id }: Stored) {
  within(id).forEach(remove)
  sharesOf(id).forEach((each) => shares.remove(each.id))
  documents.remove(id)
}

const sharesOf = (documentId: number) => shares.all((each) => each.documentId === documentId)

/** A department with all that it is part of. */
const departmentsOf = (id: number): number[] => (id ? [id, ...departmentsOf(departments.get(id).parentId)] : [])

function reaches({ userIds, organIds }: Share, { member }: Caller) {
  // Splitting the list compares whole ids, so 1 is not found in '12,31'. The user list '-1' means
  // everybody. A share with a department also reaches the departments below it, because the
  // member's own department is followed upwards.
  const has = (ids: string, id: number) => ids.split(',').includes(String(id))
  return userIds === '-1' || has(userIds, member!.id) || departmentsOf(member!.orgaId).some((id) => has(organIds, id))
}

/** What the caller may do with an entry: all that was shared with him of it and of the folders that it lies in. */
function rightsOn(id: number | '', caller: Caller): ShareRights {
  // Rights add up over all shares that reach the caller, so a share further down can add a right
  // but not take one away. The design department may view and upload in 工艺, and therefore in 平车
  // too. For the top level there are no shares and each right is 0.
  const his = upwards(id).flatMap((each) => sharesOf(each.id).filter((one) => reaches(one, caller)))
  const right = (key: keyof ShareRights) => (his.some((each) => each[key] === 1) ? 1 : 0)
  return {
    isView: right('isView'),
    isUpload: right('isUpload'),
    isDelete: right('isDelete'),
    isCreateFolder: right('isCreateFolder'),
  }
}

const sharedWith = (caller: Caller) =>
  function tell(stored: Stored): SharedDocument {
    // The child list from told carries no rights, so it is dropped and rebuilt with tell, which
    // gives every nested entry its own.
    const { child, ...fields } = told(stored)
    return { ...fields, ...(child && { child: within(stored.id).map(tell) }), ...rightsOn(stored.id, caller) }
  }

/** Whoever keeps the library may; others need a share that says so. */
function demandFor(caller: Caller, id: number | '', key: keyof ShareRights, right: 'documentAdd' | 'documentDelete') {
  if (rightsOn(id, caller)[key] !== 1) demand(caller, right)
}

answer(documentList, () => within('').map(told), 'documentList')
answer(documentChildList, ({ parentId }) => within(folderAt(parentId)).map(told), 'documentList')

answer(
  documentAdd,
  (sent, caller) => {
    const key = Number(sent.type) === documentType.file ? 'isUpload' : 'isCreateFolder'
    demandFor(caller, folderAt(sent.parentId), key, 'documentAdd')
    add(sent as NewEntry)
  },
  byRecord,
)

answer(
  documentUpdate,
  ({ id, documentName, parentId }, caller) => {
    const entry = documents.get(id)
    if (documentName !== undefined) {
      demand(caller, 'documentUpdate')
      Object.assign(entry, { documentName: named(documentName), updateTime: now() })
    }
    // A missing parentId leaves the entry where it is, while '' moves it to the top level.
    if (parentId === undefined) return
    const target = folderAt(parentId)
    // Looks for the entry itself among the folders above the target. Moving 工艺 into 平车 is refused,
    // since the way up from 平车 passes 工艺; allowing it would make upwards and told run in circles.
    if (upwards(target).includes(entry)) throw new Refusal('不能移动到自身或其下级文件夹')
    Object.assign(entry, { parentId: target, updateTime: now() })
  },
  'documentList',
)

answer(
  documentDelete,
  ({ id }, caller) => {
    const entry = documents.get(id)
    demandFor(caller, entry.id, 'isDelete', 'documentDelete')
    remove(entry)
  },
  byRecord,
)

answer(
  share,
  ({ documentId, userIds, organIds, ...rights }) => {
    if (!userIds && !organIds) throw new Refusal('请选择共享人员')
    // Pairs of key and 0 or 1, turned into fields below. Only the text '1' grants a right, and a
    // share without any right is refused.
    const granted = shareRights.map(({ key }) => [key, rights[key] === '1' ? 1 : 0])
    if (!granted.some(([, value]) => value === 1)) throw new Refusal('请选择文件操作权限')
    shares.add({ documentId: documents.get(documentId).id, userIds, organIds, ...Object.fromEntries(granted) })
  },
  'documentList',
)

// Takes away the shares on this entry only; what comes from a folder above it stays in force.
answer(
  shareCancel,
  ({ documentId }) => sharesOf(documents.get(documentId).id).forEach((each) => shares.remove(each.id)),
  'documentList',
)

answer(
  shareList,
  (_sent, caller) => {
    const canSee = (id: number | '') => rightsOn(id, caller).isView === 1
    // Lists only the topmost entries that the caller can see. With 制度 shared, the handbook inside
    // it is not listed again beside it but appears as its child. The top level itself is never
    // visible, so a visible entry there always qualifies.
    return documents.inOrder(({ id, parentId }) => canSee(id) && !canSee(parentId)).map(sharedWith(caller))
  },
  'documentShareList',
)

answer(
  childShareList,
  ({ parentId }, caller) => {
    const folder = folderAt(parentId)
    // Also refuses an empty parentId, as nobody has a share on the top level.
    if (rightsOn(folder, caller).isView !== 1) throw new Refusal('该文件夹没有共享给您')
    return within(folder).map(sharedWith(caller))
  },
  'documentShareList',
)

story([documents, shares], () => {
  const folder = (documentName: string, parentId: number | '' = '') =>
    add({ type: '0', documentName, parentId: String(parentId), url: '', size: '' }).id
  const file = (documentName: string, url: string, size: number, parentId: number) =>
    add({ type: '1', documentName, parentId: String(parentId), url, size: String(size) })
  const pdf = new File(['%PDF-1.1\n%%EOF\n'], '员工手册.pdf', { type: 'application/pdf' })
  // The file is stored before its entry, because add checks the url and the path comes from here.
  const { path } = files.add({ path: 'document/staff_handbook.pdf', content: pdf })

  const rules = folder('制度')
  file('员工手册.pdf', path, pdf.size, rules)
  const crafts = folder('工艺')
  file('锁边示意.jpg', 'category/7a9e7e', 48_200, crafts)
  folder('平车', crafts)

  const toRead = { isView: 1, isUpload: 0, isDelete: 0, isCreateFolder: 0 } as const
  const design = departments.find(({ text }) => text === '设计部')!
  shares.add({ documentId: rules, userIds: '-1', organIds: '', ...toRead })
  // isUpload comes after the spread and so replaces the 0 in toRead.
  shares.add({ documentId: crafts, userIds: '', organIds: String(design.id), ...toRead, isUpload: 1 })
})
