import { Agent, fetch } from 'undici'

export type Fetch = typeof fetch
export type Answer = Awaited<ReturnType<Fetch>>

/** Every exchange here has a clock of its own; the client's would cut off the server's long work. */
const dispatcher = new Agent({ headersTimeout: 0, bodyTimeout: 0 })

export const serverFetch: Fetch = (address, init) => fetch(address, { ...init, dispatcher })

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
