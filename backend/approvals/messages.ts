// Messages that leave over other channels: here they are only kept.
import { sendDingMsg } from '@/api/approvals/reviewApi'
import { notifyAdd } from '@/api/people/userApi'
import { groupChatList } from '@/api/production/productionApi'
import { company, factoryOf } from '../partners/factories'
import { Records } from '../records'
import { answer, answerPartners, toAll } from '../server'

interface Message {
  id: number
  fromUserId?: number
  /** The members who get it, by their ids. */
  notifyUsers: string
  /** Group chats that get it, too. */
  groups?: string
  content: string
  img: string
}

export const messages = new Records<Message>()

answer(
  sendDingMsg,
  ({ content, img, notifyUser }, { member }) => {
    messages.add({ fromUserId: member?.id, notifyUsers: notifyUser, content, img })
    return null
  },
  toAll,
)

answer(
  notifyAdd,
  ({ content, img, notifyUsers }, { member }) => {
    messages.add({ fromUserId: member?.id, notifyUsers, content, img })
    return null
  },
  toAll,
)

const groupChats = new Records<{ id: number; groupChat: string }>(() =>
  ['管理层群', '仓库收发群', '跟单生产群'].map((groupChat) => ({ groupChat })),
)

answerPartners(groupChatList, (_sent, caller) => (factoryOf(caller) === company ? groupChats.all() : []), toAll)
