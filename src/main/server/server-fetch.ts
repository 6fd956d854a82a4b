import { Agent, fetch } from 'undici'

export type Fetch = typeof fetch
export type Answer = Awaited<ReturnType<Fetch>>

/** Every exchange here has a clock of its own; the client's would cut off the server's long work. */
const dispatcher = new Agent({ headersTimeout: 0, bodyTimeout: 0 })

/**
 * The client closes a body that nobody reads yet as soon as its answer is collected as garbage, and
 * it then reads as an empty file. So each body keeps its answer.
 */
const answers = new WeakMap<object, Answer>()

export const serverFetch: Fetch = async (address, init) => {
  const answer = await fetch(address, { ...init, dispatcher })
  if (answer.body) answers.set(answer.body, answer)
  return answer
}

/** The session's token, as the server wants it. */
export const bearer = (token: string | null): Record<string, string> =>
  token ? { authorization: `Bearer ${token}` } : {}

/** Whether the client would send it. What it refuses it quotes in its error, secrets included. */
export const isHeaderValue = (value: unknown): value is string =>
  typeof value === 'string' && value.trim() !== '' && /^[\t\x20-\x7e\x80-\xff]+$/.test(value)

/** Gives up an answer whose body nobody reads. */
export function discardBody(answer: Answer) {
  answer.body?.cancel().catch(() => {})
}
