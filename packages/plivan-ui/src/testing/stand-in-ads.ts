import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { SetStateSchema } from '@plivan/contract/records/state.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { usePlivan } from '../core/store/plivan-store.ts'
import { adAccountOf, type ShortAdSet } from './ad-account.ts'
import { cardOf, sessionOf, snapshotOf } from './records.ts'
import { answer, installServer, refusal } from './stand-in-bridge.ts'
import { runOf } from './ticket-parts.ts'

const ChangeSchema = z.object({
  id: z.string().default(''),
  ids: z.array(z.string()).optional(),
  status: z.enum(['active', 'paused']).optional(),
  dailyBudget: z.number().optional(),
})
const TicketSchema = z.object({
  title: z.string().default(''),
  source: z.string().optional(),
  autoExecute: z.boolean().optional(),
  adChange: z.object({ adId: z.string().optional(), action: z.string() }).optional(),
})

/** Lets a test answer in place of the server. Undefined keeps the usual answer. */
type Trick = (request: string, body: unknown) => PlivanResponse | undefined

/** Installs a server for a company with these ads, its shared state, its Library and its board. */
export function installAds(first: readonly ShortAdSet[]) {
  const shop = {
    account: adAccountOf(first),
    slots: new Map<string, Json>(),
    /** The changes that the page requested from Meta and from the board, in order. */
    asked: [] as string[],
    tickets: new Map<string, { card: TicketSummary; body: z.infer<typeof TicketSchema> }>(),
    products: [] as Partial<Product>[],
    trick: (() => undefined) as Trick,
    statusOf: (id: string) => shop.account.ads.find((ad) => ad.id === id)?.status,
  }
  usePlivan.setState({
    session: sessionOf('ada', { platform: 'enterprise' }),
    boardLoaded: true,
  })

  /** Today's account is empty, since the longer ranges already include its figures. */
  const treeFor = (range: string) =>
    range.includes('range=today')
      ? adAccountOf([], { currency: shop.account.currency })
      : shop.account

  function changeAds(body: unknown) {
    const { id, ids = [id], status, dailyBudget } = ChangeSchema.parse(body)
    shop.asked.push(...ids.map((one) => `${one} ${status ?? dailyBudget}`))
    const { ads, adsets, campaigns } = shop.account
    for (const ad of ads) if (ids.includes(ad.id) && status) ad.status = status
    for (const holder of [...adsets, ...campaigns]) {
      if (holder.id === id && dailyBudget !== undefined) holder.dailyBudget = dailyBudget
    }
    return answer({ ok: true, dryRun: false, results: ids.map((one) => ({ id: one, ok: true })) })
  }

  function writeSlot(key: string, sent: unknown) {
    const { value } = SetStateSchema.parse(sent)
    shop.slots.set(key, value)
    return answer({ key, value })
  }

  function fileTicket(sent: unknown) {
    const body = TicketSchema.parse(sent)
    const number = shop.tickets.size + 1
    const card = cardOf(`t${number}`, { number, title: body.title })
    shop.tickets.set(card.id, { card, body })
    shop.asked.push(`file ${card.id}`)
    return answer(card)
  }

  function runTicket(id: string) {
    const { body } = shop.tickets.get(id) ?? {}
    shop.asked.push(`run ${id}`)
    const { adId = '', action } = body?.adChange ?? {}
    const status = action === 'pause' ? 'paused' : 'active'
    for (const ad of shop.account.ads) if (ad.id === adId) ad.status = status
    return answer({ ...snapshotOf(id), ticket: cardOf(id, { execution: runOf('done') }) })
  }

  installServer((request, body) => {
    const tricked = shop.trick(request, body)
    if (tricked) return tricked
    const [method, path = ''] = request.split(' ')
    const [, , area, second = '', third = ''] = path.split('/')
    if (path.startsWith('/api/meta/campaigns')) return answer(treeFor(path))
    if (area === 'meta' && method === 'POST') return changeAds(body)
    if (method === 'PUT') return writeSlot(decodeURIComponent(third), body)
    if (path.startsWith('/api/state')) {
      return answer({ entries: [...shop.slots].map(([key, value]) => ({ key, value })) })
    }
    if (path.startsWith('/api/products')) return answer({ products: shop.products })
    if (area === 'team') return answer({ members: [] })
    if (area === 'library') return answer({ items: [], hasNextPage: false, endCursor: null })
    if (request === 'GET /api/tickets') {
      return answer({ tickets: [...shop.tickets.values()].map(({ card }) => card), cursor: 1 })
    }
    if (request === 'POST /api/tickets') return fileTicket(body)
    if (third === 'execute') return runTicket(second)
    if (third === 'archive') {
      shop.asked.push(`archive ${second}`)
      return answer(cardOf(second, { archivedAt: '2026-11-12T10:00:00Z' }))
    }
    return refusal(404, 'NOT_FOUND')
  })
  return shop
}
