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
  /** Known to the sign-in page alone, which sends it back with the code. */
  secret: string
  /** Returns whether the code is still wanted. */
  onCode: (code: string) => boolean
  /** Called after the listener has closed by itself. */
  onExpire: () => void
  lifetimeMs?: number
  log?: Log
}

/**
 * Waits on this computer for the browser to bring a login code. Any website in the browser can
 * reach this port too, and could sign the window in to its own account if there were no secret.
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
    // Browsers open connections ahead and leave them idle, which would hold the port.
    server.closeAllConnections()
    await closed
  }

  return { port, stop }
}

/** Whether the browser loads a whole page, not a picture or a frame. Older browsers do not say. */
const isDocument = (headers: IncomingHttpHeaders) =>
  ['document', undefined].includes(headers['sec-fetch-dest']?.toString())

const isLoginCode = (code: string) => /^[\w.~-]{6,512}$/.test(code)
