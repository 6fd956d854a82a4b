import { randomBytes } from 'node:crypto'
import {
  createServer,
  type IncomingHttpHeaders,
  type IncomingMessage,
  type ServerResponse,
} from 'node:http'
import { pipeline } from 'node:stream/promises'
import { deferred } from '../deferred.ts'
import type { MediaAnswer, MediaRequest, PageOptions } from '../runtime.ts'
import type { PageFiles } from './page-files.ts'

type Media = PageOptions['media']
type Answer = (request: IncomingMessage, response: ServerResponse) => void | Promise<void>

export interface PageServer {
  port: number
  cookie: { name: string; value: string }
  /** Starts to answer requests. Earlier ones are held until then. */
  open: (media: Media) => void
  /** Returns an address on the page's origin that answers one request and then expires. */
  once: (answer: Answer) => string
}

export const MEDIA_PATH = '/~media/'
export const ONCE_PATH = '/~once/'

/**
 * The uses for which the browser may request media. People upload files of any kind, and one that
 * is loaded as a script or a document would run with the page's rights.
 */
const MEDIA_USES = ['image', 'video', 'audio']

/**
 * The types of media that may be sent. The browser reuses media from its own cache for any purpose,
 * without another request.
 */
const MEDIA_TYPES = /^(?:image|video|audio)\/|^application\/octet-stream\b/i

/**
 * Serves the page's own origin. Every program on this machine can reach the port, so everything
 * except the page's plain files requires a cookie that only the window has.
 */
export async function startPageServer(host: string, files: PageFiles): Promise<PageServer> {
  const cookie = { name: 'window', value: randomBytes(32).toString('hex') }
  const single = new Map<string, Answer>()
  const opened = deferred<Media>()

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const path = request.url ?? '/'
    const refusal = refusalOf(request, host, cookie)
    if (refusal) {
      response.writeHead(refusal).end()
    } else if (path.startsWith(ONCE_PATH)) {
      // The address is used only once, and its content must not stay on the disk.
      response.setHeader('cache-control', 'no-store')
      const waiting = single.get(path)
      single.delete(path)
      if (waiting) await waiting(request, response)
      else response.writeHead(404).end()
    } else {
      const media = await opened.promise
      if (path.startsWith(MEDIA_PATH)) await sendMedia(media, request, response)
      else await files.send(request, response)
    }
  }

  const server = createServer((request, response) => {
    // Keeps the browser from guessing a type other than the declared one.
    response.setHeader('x-content-type-options', 'nosniff')
    // Fails when the page drops the request or a file ends early. The page then sees a broken
    // response.
    answer(request, response).catch(() => response.destroy())
  })
  if (files.upgrade) server.on('upgrade', files.upgrade)
  // No limit, because large files may take a long time.
  server.requestTimeout = 0
  const port = await new Promise<number>((resolve, reject) => {
    server.on('error', reject)
    server.listen(0, '127.0.0.1', () => {
      const address = server.address()
      resolve(address && typeof address === 'object' ? address.port : 0)
    })
  })

  return {
    port,
    cookie,
    open: opened.resolve,
    once(handle) {
      const address = ONCE_PATH + randomBytes(16).toString('hex')
      single.set(address, handle)
      return address
    },
  }
}

/** The status with which a request is refused, or null when it is allowed. */
export function refusalOf(
  { url = '', headers }: { url?: string; headers: IncomingHttpHeaders },
  host: string,
  cookie: PageServer['cookie'],
) {
  // A request under another host name comes from a foreign site that has pointed its name at this
  // port.
  if (headers.host !== host) return 421
  if (!url.startsWith('/~')) return null
  const sent = headers.cookie?.split('; ') ?? []
  if (!sent.includes(`${cookie.name}=${cookie.value}`)) return 403
  const use = headers['sec-fetch-dest']?.toString() ?? ''
  return url.startsWith(MEDIA_PATH) && !MEDIA_USES.includes(use) ? 403 : null
}

async function sendMedia(media: Media, request: IncomingMessage, response: ServerResponse) {
  const gone = new AbortController()
  // Seeking in a video starts and aborts many requests.
  response.on('close', () => gone.abort())
  const headers: MediaRequest['headers'] = {}
  if (request.headers.range) headers.range = request.headers.range
  const answer = await media.handle({
    url: media.prefix + (request.url ?? '').slice(MEDIA_PATH.length),
    method: request.method ?? 'GET',
    headers,
    signal: gone.signal,
  })
  if (!isHarmless(answer)) {
    gone.abort()
    response.writeHead(415).end()
    return
  }
  // An SVG picture may contain scripts, which must not run when it is opened as a page.
  response.setHeader('content-security-policy', 'sandbox')
  response.writeHead(answer.status, answer.statusText, answer.headers)
  if (answer.body) await pipeline(answer.body, response)
  else response.end()
}

/**
 * Whether the answer may be sent to the browser. Errors always may, because the browser runs no
 * content of an error response.
 */
export const isHarmless = ({ status, headers }: Pick<MediaAnswer, 'status' | 'headers'>) =>
  status > 299 || MEDIA_TYPES.test(headers['content-type'] ?? '')
