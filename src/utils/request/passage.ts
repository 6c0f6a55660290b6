// Whatever changes something at the server goes through here. Only one action sends at a time, so that each request is
// somebody's, who learns what becomes of it: see `posting`.
/** Every answer of the backend. Lists that come in pages tell how many rows there are. */
export interface Whole<Data = unknown> {
  code: number
  data: Data
  msg: string
  total: number
}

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

interface Sender {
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

export const isChange = ({ reads, method = 'POST' }: Change) => method !== 'GET' && !reads

/** When each address was asked last. The later pages of a list have a time of their own: they make its first one no newer. */
const readAt = new Map<string, number>()
const partOf = ({ url, params }: Change) =>
  params && 'currentPage' in params && params.currentPage !== 1 ? `${url} …` : url

/**
 * For figures that are to tell whether something was booked: answers how to read them again, which is false unless those that
 * are shown now are a moment old. Else a colleague may have moved them.
 */
export function watchFigures(renew: () => Promise<boolean>) {
  const [shown, before] = [Date.now(), new Map(readAt)]
  const isFresh = (url: string) => shown - (before.get(url) ?? -Infinity) < 30_000
  return async () => {
    const start = Date.now()
    return (await renew()) && [...readAt].every(([url, time]) => time < start || isFresh(url))
  }
}

export const pass: Passage = async (call, exchange) => {
  if (isChange(call)) return sender ? sender.pass(call, exchange) : exchange()
  const askedAt = Date.now()
  const answer = await exchange()
  readAt.set(partOf(call), askedAt)
  return answer
}
