import { once } from 'node:events'
import {
  createServer,
  type IncomingHttpHeaders,
  type IncomingMessage,
  type ServerResponse,
} from 'node:http'
import { log as mainLog, type Log } from '../log.ts'
import { DONE_PAGE } from './done-page.ts'

/** How long the sign-in in the browser may take. */
const LOOPBACK_LIFETIME_MS = 10 * 60_000
const HOST = '127.0.0.1'

interface LoopbackOptions {
  /** Only the sign-in page knows the secret, and sends it back with the code. */
  secret: string
  /** Returns whether the code is still wanted. */
  onCode: (code: string) => boolean
  /** Called when the listener has timed out. */
  onExpire: () => void
  lifetimeMs?: number
  log?: Log
}

/**
 * Listens on a local port for the login code from the browser. Any website can reach this port too;
 * without the secret, it could sign the window in to an account of its own.
 */
export async function startLoopbackServer({
  secret,
  onCode,
  onExpire,
  lifetimeMs = LOOPBACK_LIFETIME_MS,
  log = mainLog,
}: LoopbackOptions) {
  let lastPage: Promise<unknown> = Promise.resolve()
  let stopping: Promise<void> | undefined

  function respond(request: IncomingMessage, response: ServerResponse) {
    response.setHeader('connection', 'close')
    const target = request.url ?? ''
    const url = URL.canParse(target, `http://${HOST}`) ? new URL(target, `http://${HOST}`) : null
    if (request.method !== 'GET' || url?.pathname !== '/callback') {
      response.writeHead(404, { 'content-type': 'text/plain' }).end('not found')
      return
    }
    const code = url.searchParams.get('code')?.trim() ?? ''
    const fromSignIn = url.searchParams.get('secret') === secret && isDocument(request.headers)
    if (!fromSignIn || !isLoginCode(code) || !onCode(code)) {
      response.writeHead(400, { 'content-type': 'text/plain' }).end('missing or invalid code')
      return
    }
    lastPage = once(response, 'close')
    response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(DONE_PAGE)
    void stop()
  }

  const server = createServer(respond)
  server.listen(0, HOST)
  await once(server, 'listening')
  const address = server.address()
  const port = typeof address === 'object' && address ? address.port : 0
  const timer = setTimeout(() => void expire(), lifetimeMs).unref()

  async function expire() {
    log.info('Loopback sign-in listener expired', { port })
    await stop()
    onExpire()
  }

  const stop = () => (stopping ??= close())

  async function close() {
    clearTimeout(timer)
    const closed = once(server, 'close')
    server.close()
    await lastPage
    // Browsers keep spare connections open, which would block the port.
    server.closeAllConnections()
    await closed
  }

  return { port, stop }
}

/**
 * Whether the browser loads a whole page rather than a picture or a frame. Older browsers do not
 * send this header.
 */
const isDocument = (headers: IncomingHttpHeaders) =>
  ['document', undefined].includes(headers['sec-fetch-dest']?.toString())

const isLoginCode = (code: string) => /^[\w.~-]{6,512}$/.test(code)
