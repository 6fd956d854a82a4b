import type { FlowSend } from '@plivan/contract/records/flow.ts'
import { seededRandom, picked } from './seeded-random.ts'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS

/** The share of recipients who buy. */
const BUYING = { email: 0.075, sms: 0.11 }

export interface ReactionContext {
  now: number
  /** Whether messages are only logged and not sent. */
  recording: boolean
  /** The prices of the shop's products, in major units. */
  prices: readonly number[]
  currency: string
}

type Reaction = Pick<FlowSend, 'status' | 'deliveredAt' | 'openedAt' | 'clickedAt' | 'order'>

/**
 * Returns what has happened to a message so far: whether it bounced, or was delivered, opened and
 * clicked, and whether it led to an order.
 */
export function reactionOf(
  names: (string | number)[],
  channel: 'email' | 'sms',
  at: number,
  { now, recording, prices, currency }: ReactionContext,
): Reaction {
  const chance = (what: string) => seededRandom(...names, what)
  const nothing = { deliveredAt: null, openedAt: null, clickedAt: null, order: null }
  if (recording) return { ...nothing, status: 'logged' }
  if (chance('arrives') > 0.975) return { ...nothing, status: 'bounced' }

  /** Returns the time of an event, or null if it has not happened yet. */
  const happens = (time: number) => (time <= now ? new Date(time).toISOString() : null)
  const delivered = at + 20_000 * chance('delivery')
  const opened = delivered + 9 * HOUR_MS * chance('opening') ** 3
  const clicked = opened + 4 * MINUTE_MS * chance('reading')
  const ordered = clicked + 2 * HOUR_MS * chance('deciding') ** 2
  const buys = chance('buys') < BUYING[channel]
  const clicks = buys || chance('clicks') < 0.11
  const opens = clicks || chance('opens') < 0.46
  const orderedAt = buys ? happens(ordered) : null
  const deliveredAt = happens(delivered)
  const total = Math.min(
    picked(prices, ...names, 'one') ?? 0,
    picked(prices, ...names, 'other') ?? 0,
  )
  return {
    status: deliveredAt ? 'delivered' : 'sent',
    deliveredAt,
    openedAt: opens ? happens(opened) : null,
    clickedAt: clicks ? happens(clicked) : null,
    order:
      orderedAt === null
        ? null
        : { name: `#${4000 + Math.floor(chance('number') * 5000)}`, total, currency, orderedAt },
  }
}
