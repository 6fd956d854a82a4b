import { setDefaultResultOrder } from 'node:dns'
import { setDefaultAutoSelectFamilyAttemptTimeout } from 'node:net'
import { Agent, EnvHttpProxyAgent, fetch } from 'undici'

export type Fetch = typeof fetch
export type Answer = Awaited<ReturnType<Fetch>>

// How long a connection to one of several addresses may take. The default of 250 ms is too short
// for a slow line. IPv4 comes first, because an IPv6 address that leads nowhere would use up all of
// this time.
setDefaultAutoSelectFamilyAttemptTimeout(1500)
setDefaultResultOrder('ipv4first')

/**
 * Every request here has its own timeout. The client's default would abort long work on the server.
 */
const CLIENT = { headersTimeout: 0, bodyTimeout: 0 }

const dispatcher = createDispatcher()

/** Goes through the proxy that HTTPS_PROXY names, except to this computer itself. */
function createDispatcher() {
  const { NO_PROXY, no_proxy: direct = NO_PROXY } = process.env
  const noProxy = direct === '*' ? direct : [direct, 'localhost', '127.0.0.1', '[::1]'].join()
  try {
    return new EnvHttpProxyAgent({ ...CLIENT, noProxy })
  } catch {
    // The variable holds no valid address.
    return new Agent(CLIENT)
  }
}

/**
 * When an answer is garbage-collected before its body is read, the client closes the body, which
 * then reads as an empty file. So each body keeps its answer alive.
 */
const answers = new WeakMap<object, Answer>()

export const serverFetch: Fetch = async (address, init) => {
  const answer = await fetch(address, { ...init, dispatcher })
  if (answer.body) answers.set(answer.body, answer)
  return answer
}

/** The header that carries the session's token. */
export const bearer = (token: string | null): Record<string, string> =>
  token ? { authorization: `Bearer ${token}` } : {}

/**
 * Whether the client accepts the value in a header. Its error for a refused value quotes it,
 * secrets included.
 */
export const isHeaderValue = (value: unknown): value is string =>
  typeof value === 'string' && value.trim() !== '' && /^[\t\x20-\x7e\x80-\xff]+$/.test(value)

/** Cancels the body of an answer that will not be read. */
export function discardBody(answer: Answer) {
  answer.body?.cancel().catch(() => {})
}

/** Some gateways answer with a page of their own and status 200. */
export const isWebPage = ({ headers }: Answer) => /html/i.test(headers.get('content-type') ?? '')
