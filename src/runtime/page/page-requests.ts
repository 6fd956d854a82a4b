import type { Protocol } from 'devtools-protocol/types/protocol.js'
import type { PageOptions } from '../runtime.ts'
import { MEDIA_PATH, ONCE_PATH } from './page-server.ts'
import type { PageSession } from './page-session.ts'

interface RequestRules extends Pick<PageOptions, 'hosts' | 'onLeave'> {
  origin: string
  mediaPrefix: string
}

type Decision =
  | { kind: 'continue'; url?: string }
  | { kind: 'redirect'; url: string }
  | { kind: 'leave'; url: string }

/**
 * Keeps the window on its own page, and redirects requests for mapped hosts to the servers that
 * answer them.
 */
export async function guardRequests(page: PageSession, rules: RequestRules) {
  page.on('Fetch.requestPaused', (paused) => {
    // A request that was dropped while it waited here cannot be continued.
    follow(page, paused, decideRequest(paused, page.targetId, rules), rules.onLeave).catch(() => {})
  })
  const patterns: Protocol.Fetch.RequestPattern[] = [
    { urlPattern: '*', resourceType: 'Document' },
    { urlPattern: `${rules.mediaPrefix}*` },
    ...rules.hosts.map(({ origin }) => ({ urlPattern: `${origin}/*` })),
  ]
  await page.send('Fetch.enable', { patterns })
}

export function decideRequest(
  {
    request,
    resourceType,
    frameId,
  }: Pick<Protocol.Fetch.RequestPausedEvent, 'request' | 'resourceType' | 'frameId'>,
  mainFrame: string,
  { origin, mediaPrefix, hosts }: Omit<RequestRules, 'onLeave'>,
): Decision {
  const { url } = request
  if (resourceType === 'Document' && frameId === mainFrame) {
    return isOwnDocument(url, origin) ? { kind: 'continue' } : { kind: 'leave', url }
  }
  // Scripts have already mapped their media addresses. Only those in style sheets arrive here.
  if (url.startsWith(mediaPrefix)) {
    return { kind: 'redirect', url: origin + MEDIA_PATH + url.slice(mediaPrefix.length) }
  }
  const host = hosts.find((route) => url.startsWith(`${route.origin}/`))
  return host
    ? { kind: 'continue', url: host.target + url.slice(host.origin.length) }
    : { kind: 'continue' }
}

/** The page's one document, or a file that is about to be saved. */
const isOwnDocument = (url: string, origin: string) =>
  url.split(/[?#]/, 1)[0] === `${origin}/` || url.startsWith(origin + ONCE_PATH)

async function follow(
  page: PageSession,
  { requestId }: Protocol.Fetch.RequestPausedEvent,
  decision: Decision,
  onLeave: RequestRules['onLeave'],
) {
  switch (decision.kind) {
    case 'continue':
      await page.send('Fetch.continueRequest', { requestId, url: decision.url })
      break
    case 'redirect': {
      const responseHeaders = [{ name: 'location', value: decision.url }]
      await page.send('Fetch.fulfillRequest', { requestId, responseCode: 307, responseHeaders })
      break
    }
    case 'leave':
      await page.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' })
      onLeave(decision.url)
  }
}
