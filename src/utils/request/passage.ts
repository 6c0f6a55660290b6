// Whatever changes something at the server goes through here. Only one action sends at a time, so that each request is
// somebody's, who learns what becomes of it: see `posting`.
import type { Whole } from './req'

export interface Change {
  url: string
  params?: object
  method?: string
  /** It changes nothing, or can be repeated at will. */
  reads?: boolean
}

export interface Answer {
  status: number
  /** Missing where something else than the backend has answered. */
  body?: Partial<Whole>
}

/** Lets a request out and its answer in, or answers in the server's place. */
type Passage = (change: Change, exchange: () => Promise<Answer>) => Promise<Answer>

export interface Sender {
  pass: Passage
}

let sender: Sender | undefined
let turn: Promise<void> | undefined
/** Longer than a request and the look after it may take: whoever never ends holds nobody up for good. */
const patience = 90_000

/** Who comes while another one sends waits until that is through. */
export async function sendInTurn<Result>(mine: Sender, act: () => Promise<Result>) {
  const before = turn
  let end = () => {}
  const own = new Promise<void>((resolve) => (end = resolve))
  turn = own
  if (before) await Promise.race([before, new Promise((resolve) => setTimeout(resolve, patience))])
  sender = mine
  try {
    return await act()
  } finally {
    if (sender === mine) sender = undefined
    if (turn === own) turn = undefined
    end()
  }
}

const isChange = ({ reads, method = 'POST' }: Change) => method !== 'GET' && !reads

let readAt = -Infinity

/** What the phone shows is a moment old: hardly anybody has moved it since. */
export const hasJustRead = () => Date.now() - readAt < 30_000

export const pass: Passage = async (call, exchange) => {
  if (isChange(call)) return sender ? sender.pass(call, exchange) : exchange()
  const answer = await exchange()
  readAt = Date.now()
  return answer
}
