/*
 * Drives the folder page and the list of shared folders in the browser, and checks the outcome
 * both on the screen and through the document API. Each step waits with says for the message that
 * ends it, since the next one builds on its result. The role given to openApp holds for the API
 * calls that follow, which is how the second test asks as a colleague for what the page doesn't
 * offer.
 */
import { expect, test } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { documentAdd, documentDelete, documentList, share, shareList } from '@/api/office/documentApi'
import type { LibraryDocument } from '@/domain/office/document'
import { choose, front, openApp, press, reply, says } from '../../../tests/app'

async function act(entry: string, action: string) {
  await front.getByRole('button', { name: `${entry}的操作` }).click()
  await press(action)
}

const library = async () => (await documentList()).data
/**
 * Looks through the top level only. A name that isn't there comes back as undefined in spite of
 * the assertion, and namesIn then throws.
 */
const named = async (name: string) => (await library()).find(({ documentName }) => documentName === name)!
const namesIn = async (folder: string) => (await named(folder)).child!.map(({ documentName }) => documentName)

test('a folder is made, filled, renamed and filled up by moving; nothing moves into itself', async () => {
  await openApp('pages/fileManage/directory')
  await choose('创建')
  await press('确认')
  await says('请输入文件名')
  await front.getByPlaceholder('请输入文件名').fill('版型')
  await press('确认')
  await says('修改成功')
  await front.getByText('版型', { exact: true }).click()
  await says('路径：/ 版型')
  // 1536 bytes divided by 1024 give the 1.50KB that the row has to show.
  await userEvent.upload(page.getByLabelText('选择文件'), new File(['x'.repeat(1536)], '尺寸表.xls'))
  await says('上传成功')
  await says(/^1\.50KB \| /)

  await act('尺寸表.xls', '重命名')
  await front.getByPlaceholder('请输入文件名').fill('尺寸表')
  await press('确认')
  await says('修改成功')
  // The list is still being edited after the rename, so a click on the entry brings the hint
  // instead of opening it.
  await front.getByText('尺寸表', { exact: true }).click()
  await says('请先点左上角的“×”退出编辑')
  await front.getByRole('button', { name: '退出编辑' }).click()
  await choose('刷新')
  await press('上一级')
  await act('工艺', '移动到')
  await front.getByRole('combobox', { name: '位置' }).click()
  // Waiting for the other folder first proves that the tree is there; otherwise the missing entry
  // below would also pass on a tree still empty.
  await expect.element(front.getByRole('treeitem', { name: '版型' })).toBeVisible()
  await expect.element(front.getByRole('treeitem', { name: '工艺' })).not.toBeInTheDocument()
  await front.getByRole('checkbox', { name: '版型' }).click()
  await press('确定')
  await press('确认')
  // Polled, because no message is awaited after the last press and the move may still be under
  // way.
  await expect.poll(() => namesIn('版型')).toEqual(['工艺', '尺寸表'])
})

test('colleagues do with a shared folder what they were allowed to, and no more; it is gone for them with the folder', async () => {
  await openApp('pages/fileManage/directory')
  await documentAdd({ type: 0, documentName: '面料卡', parentId: '' })
  const folder = await named('面料卡')
  // The folder was made through the API, past the page, so the list must be read again before its
  // row can be used.
  await choose('刷新')
  await act('面料卡', '共享')
  await press('确认')
  await says('请选择共享人员')
  await front.getByRole('radio', { name: '全部人员' }).click()
  await front.getByRole('checkbox', { name: '查看' }).click()
  await press('确认')
  await says('请选择文件操作权限')
  // The right to view starts out ticked: the first click took it away and left no right at all,
  // and this one gives it back.
  await front.getByRole('checkbox', { name: '查看' }).click()
  await front.getByRole('checkbox', { name: '上传' }).click()
  await press('确认')
  await says('分享成功')

  await openApp('pages/fileManage/shareList', {}, 'worker')
  await front.getByText('面料卡', { exact: true }).click()
  await userEvent.upload(page.getByLabelText('选择文件'), new File(['x'], '色卡.txt'))
  await says('上传成功')
  await expect.element(front.getByRole('button', { name: '创建', exact: true })).not.toBeInTheDocument()
  const refused = '您没有此操作的权限'
  const [file] = (await shareList()).data.find(({ id }) => id === folder.id)!.child as LibraryDocument[]
  // The button is hidden from the colleague, so the refusal is asked of the server directly, both
  // inside the shared folder and outside it.
  await expect(documentAdd({ type: 0, documentName: '面料', parentId: folder.id })).rejects.toBe(refused)
  await expect(documentAdd({ type: 0, documentName: '面料', parentId: '' })).rejects.toBe(refused)
  await expect(documentDelete({ id: file.id })).rejects.toBe(refused)
  const everything = { isView: 1, isUpload: 1, isDelete: 1, isCreateFolder: 1 } as const
  // Who was given a folder can't pass it on either, and so can't widen the rights to it.
  await expect(share({ documentId: folder.id, userIds: '-1', organIds: '', ...everything })).rejects.toBe(refused)

  await openApp('pages/fileManage/directory')
  await act('面料卡', '删除')
  await reply('是否确认删除?', '删除')
  await says('删除成功')
  await openApp('pages/fileManage/shareList', {}, 'worker')
  // Another entry has to be seen first, so that the folder is missed in a list that has loaded.
  await says('制度')
  await expect.element(front.getByText('面料卡', { exact: true })).not.toBeInTheDocument()
})
