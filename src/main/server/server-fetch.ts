import { setDefaultResultOrder } from 'node:dns'
import { setDefaultAutoSelectFamilyAttemptTimeout } from 'node:net'
import { Agent, EnvHttpProxyAgent, fetch } from 'undici'

export type Fetch = typeof fetch
export type Answer = Awaited<ReturnType<Fetch>>

// How long one of several addresses may take. The usual 250 ms are too short for a weak line, and
// IPv6 that leads nowhere would take all of this time.
setDefaultAutoSelectFamilyAttemptTimeout(1500)
setDefaultResultOrder('ipv4first')

/** Every exchange here has a clock of its own; the client's would cut off the server's long work. */
const CLIENT = { headersTimeout: 0, bodyTimeout: 0 }

const dispatcher = createDispatcher()

/** Goes through the proxy that HTTPS_PROXY names, except to this computer itself. */
function createDispatcher() {
  const { NO_PROXY, no_proxy: direct = NO_PROXY } = process.env
  const noProxy = direct === '*' ? direct : [direct, 'localhost', '127.0.0.1', '[::1]'].join()
  try {
    return new EnvHttpProxyAgent({ ...CLIENT, noProxy })
  } catch {
    // The variable holds no address.
    return new Agent(CLIENT)
  }
}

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
