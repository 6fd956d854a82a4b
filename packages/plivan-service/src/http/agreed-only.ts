import { CREDITS_CHANGED_EVENT } from '@plivan/contract/events.ts'
import { IDLE_EXECUTION } from '@plivan/contract/records/execution.ts'
import { SetMetaStatusesSchema } from '@plivan/contract/records/meta-write.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import type { HonoRequest } from 'hono'
import { z } from 'zod'
import type { Service, ServiceModule } from '../module.ts'
import { expectRevision, refuse } from './refuse.ts'

/** The fields that we have added to records, by the field or route that returns them. */
const ADDITIONS: Readonly<Record<string, readonly string[]>> = {
  answers: [
    'count',
    'finished',
    'hadText',
    'imported',
    'isMuted',
    'isPicked',
    'original',
    'present',
    'seconds',
  ],
  args: ['changed', 'idea', 'isMuted', 'order', 'product_slug', 'sent', 'shown'],
  campaigns: ['learning', 'lifetimeBudget'],
  creative: ['id', 'media', 'product'],
  details: ['issues', 'revision'],
  entries: ['version'],
  facets: ['created', 'products', 'type'],
  items: ['approvedVersion'],
  library: ['approvedVersion'],
  params: ['again', 'idea'],
  rows: ['bought'],
  saved: ['version'],
  scripts: ['instead'],
  state: ['version'],
  storefront: ['hosts'],
  textVersion: ['fromVersion', 'key'],
  ticket: ['key'],
  tickets: ['key'],
  variants: ['inUse'],
  versions: ['durationMs'],
}

/** The lists of a chat that may arrive in any order. This module reverses them. */
const CHAT_LISTS = ['plans', 'requests', 'results']

/** How long an ad change keeps running after its call has returned. */
const RUN_MS = 3000

/** These paths return outdated data for a while after a change to the ad account. */
const ACCOUNT = ['/api/meta/campaigns']
const ACCOUNT_LATE_MS = 8000
/** These paths return outdated data for a while after a payment. */
const PAID = ['/api/session', '/api/billing', '/api/credits', '/api/credits/ledger']
const PAID_LATE_MS = 15_000

/**
 * Simulates a server that implements only the agreed interface. It lacks our additions, ad changes
 * are still running when their calls return, the ad account lags by a few seconds and payments by
 * more, and no event reports changed credits.
 */
export function createAgreedOnlyModule({ store, now }: Service): ServiceModule {
  let isOn = false
  /** The time until which each ticket with an ad change is reported as running. */
  const runsUntil = new Map<unknown, number>()
  /** The last answers of the lagging paths, by address and session. */
  const copies = new Map<string, unknown>()
  /** The time until which each lagging path is answered from `copies`. */
  const copiedUntil = new Map<string, number>()

  function tellLate(paths: readonly string[], forMs: number) {
    for (const path of paths) copiedUntil.set(path, now() + forMs)
  }

  function agreed(value: unknown, name: string): unknown {
    if (Array.isArray(value)) return value.map((entry) => agreed(entry, name))
    if (typeof value !== 'object' || value === null || name === 'value') return value
    const isRunning = 'id' in value && (runsUntil.get(value.id) ?? 0) > now()
    // A plan that started automatically, without an approval, is still reported as proposed.
    const isUnasked = 'approvedByUserId' in value && value.approvedByUserId === null
    const fields = Object.entries(value).flatMap(([field, inner]) => {
      if (isUnasked && field === 'status') return [[field, 'proposed']]
      if (ADDITIONS[name]?.includes(field)) return []
      if ('ticket' in value && CHAT_LISTS.includes(field) && Array.isArray(inner)) {
        return [[field, inner.toReversed().map((entry) => agreed(entry, field))]]
      }
      const isRun = isRunning && field === 'execution'
      return [[field, isRun ? { ...IDLE_EXECUTION, status: 'running' } : agreed(inner, field)]]
    })
    // Reversed, because a database may return fields in any order.
    return Object.fromEntries(fields.reverse())
  }

  return {
    name: 'agreed-only',
    pages(app) {
      app.use('/pay/*', async ({ req }, next) => {
        await next()
        if (isOn && req.method === 'POST') tellLate(PAID, PAID_LATE_MS)
      })
      app.use('/api/*', async (context, next) => {
        if (!isOn) return next()
        const { req } = context
        const [, , area = '', id = '', action] = req.path.split('/')
        await dropAdditions(req)
        await refuseAdditions(req, store)
        const isRead = req.method === 'GET'
        const asked = isRead && `${req.url} ${req.header('authorization')}`
        if (asked && (copiedUntil.get(req.path) ?? 0) > now() && copies.has(asked)) {
          return Response.json(copies.get(asked))
        }

        await next()
        const { res } = context
        const runsChange = res.ok && action === 'execute' && store.get('tickets', id)?.adChange
        if (runsChange) runsUntil.set(id, now() + RUN_MS)
        if (runsChange || (area === 'meta' && !isRead)) tellLate(ACCOUNT, ACCOUNT_LATE_MS)
        if (req.path === '/api/events/stream' && res.body) {
          context.res = new Response(res.body.pipeThrough(withoutCredits()), res)
        }
        if (!res.headers.get('content-type')?.includes('json')) return
        const answer = agreed(await res.json(), id === 'facets' ? id : area)
        if (asked && res.ok && [...ACCOUNT, ...PAID].includes(req.path)) copies.set(asked, answer)
        context.res = Response.json(answer, { status: res.status })
        // The new response inherits the old one's headers, but has a different length.
        context.res.headers.delete('content-length')
      })
    },
    controls: {
      'agreed-only': {
        about:
          'Answers as a server that keeps what was agreed with the maker and nothing more, until {"on": false}',
        run: (body) => void (isOn = body(z.object({ on: z.boolean().default(true) })).on),
      },
    },
  }
}

/** Removes our additions from requests. */
async function dropAdditions(req: HonoRequest) {
  req.raw.headers.delete(ORDER_KEY_HEADER)
  if (req.method !== 'PUT' || !req.path.startsWith('/api/state/')) return
  const { value } = await req.json()
  const { headers } = req.raw
  req.raw = new Request(req.url, { method: 'PUT', headers, body: JSON.stringify({ value }) })
}

/** Refuses requests that only this service would accept. */
async function refuseAdditions(req: HonoRequest, store: Service['store']) {
  const body = async () => req.raw.clone().json()
  const [, , area, id = '', action = ''] = req.path.split('/')
  if (req.path === '/api/credits/ledger' && req.query('filter') !== 'all') {
    refuse('VALIDATION', 'There is no such filter.')
  }
  const isSwitch = req.method === 'POST' && req.path === '/api/meta/status'
  if (isSwitch && SetMetaStatusesSchema.safeParse(await body()).success) {
    refuse('VALIDATION', 'One ad is switched at a time.')
  }
  // The revision must be the current one, and every step of a run changes it.
  const held = store.get('tickets', id)
  if (area === 'tickets' && held && ['archive', 'restore'].includes(action)) {
    expectRevision(held, z.object({ revision: z.number() }).parse(await body()).revision)
  }
}

/** Removes the events about changed credits. Each event arrives as one chunk. */
const withoutCredits = () =>
  new TransformStream<Uint8Array, Uint8Array>({
    transform(event, stream) {
      const isOwn = new TextDecoder().decode(event).includes(`event: ${CREDITS_CHANGED_EVENT}\n`)
      if (!isOwn) stream.enqueue(event)
    },
  })
