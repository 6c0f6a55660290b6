// What a class of expenses or assets asks for besides the usual fields, and how it was answered.
import type { CodeOf } from './options'
import { uploadsOf, type Upload } from './uploads'

/** The ways in which it is answered. */
export const inputWay = { text: 1, choice: 2, files: 3 } as const

export interface AssistItem {
  id: number
  /** Of an asset: the item of its class. */
  assistItemId?: number
  name: string
  inputWay: CodeOf<typeof inputWay>
  must: 0 | 1
  /** What can be chosen, joined by ",". */
  chooseItem: string
  content: string | Upload[]
  /** The files of a stored answer. */
  imageList?: Upload[]
  detailId?: number
  /** Files that are still to be uploaded, for the draft of the form. */
  waiting?: string[]
}

/** Ready to be answered; stored files are known by their paths. */
export function answerable({ imageList, ...item }: AssistItem): AssistItem {
  if (item.inputWay !== inputWay.files) return { ...item, content: item.content ?? '' }
  const files = imageList ?? uploadsOf(item.content)
  return { ...item, content: files.map((file) => ({ ...file, name: file.name ?? file.path })) }
}

/** What is asked now, with the answers that were given before. */
export const askedAnew = (items: readonly AssistItem[], before: readonly AssistItem[]) =>
  items.map(answerable).map((item) => {
    const same = before.find(({ id, inputWay }) => id === item.id && inputWay === item.inputWay)
    return same ? { ...item, content: same.content, waiting: same.waiting } : item
  })

/** The answers as they are sent. */
export const answersText = (items: readonly AssistItem[]) =>
  JSON.stringify(
    items.map(({ id, assistItemId, name, inputWay, content, detailId }) => ({
      id,
      assistItemId,
      name,
      inputWay,
      content: Array.isArray(content) ? content.map(({ id, path }) => ({ id, path })) : content,
      detailId,
    })),
  )

const isAnswered = ({ content }: AssistItem) => !!content?.length

/** Names the first one that has to be answered. */
export function faultInItems(items: readonly AssistItem[]) {
  const open = items.find((item) => item.must && !isAnswered(item))
  return open && `辅助项${open.name}为必填项`
}
