import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { variantGroup } from '../../../work/results/review-step.ts'
import { type ShownResult, versionMessages } from './version-messages.ts'

export interface ResultMessage {
  key: string
  /** In epoch milliseconds. */
  at: number
  shows: ShownResult[]
  /** The keys of the messages that show the next versions, by the id of the result. */
  belowKeys: ReadonlyMap<string, string>
  /** Whether the message holds the newest results that wait for a verdict. */
  answers: boolean
  /**
   * The number of results that also wait in earlier messages, and the key of the nearest one. Only
   * set on the message with `answers`.
   */
  above: { count: number; key: string } | null
}

/** The messages in which the chat shows a ticket's results: each step has its own. */
export function resultMessages(ticket: Pick<Ticket, 'variants' | 'execution'>): ResultMessage[] {
  const messages = [...groupBy(ticket.variants, ({ step }) => step).values()]
    .flatMap(messagesOfStep)
    .toSorted((a, b) => a.at - b.at)
  return gateMessages(messages, ticket)
}

function messagesOfStep(variants: Variant[]): ResultMessage[] {
  const { rounds, shows } = versionMessages(variants)
  const keyOf = (place: number) => `results-${variants[0]?.id}-${place}`
  // The first message takes the time of the result that started last, so that a late result does
  // not appear above older messages.
  const begun = Math.min(Math.max(...variants.map(begunAt)), rounds[0]?.at ?? Infinity)
  return shows.map((shown, place) => ({
    key: keyOf(place),
    at: rounds[place - 1]?.at ?? begun,
    shows: shown,
    belowKeys: new Map(
      shown.flatMap(({ id, below }) => (below ? [[id, keyOf(below.message)]] : [])),
    ),
    answers: false,
    above: null,
  }))
}

/** A result that was carried over from an earlier step started when it left that step. */
function begunAt({ history, step, createdAt }: Variant) {
  const before = history.findLast((entry) => entry.step !== step)
  return Date.parse(before?.at ?? createdAt) || 0
}

/** Marks the message with the newest results that the run waits for. */
function gateMessages(messages: ResultMessage[], ticket: Pick<Ticket, 'variants' | 'execution'>) {
  if (ticket.execution.status !== 'waiting_review') return messages
  const waiting = new Set(
    ticket.variants
      .filter((variant) => variantGroup(variant, ticket.execution) === 'review')
      .map(({ id }) => id),
  )
  const counted = messages.flatMap((message) => {
    const count = message.shows.filter(({ id, frozen }) => !frozen && waiting.has(id)).length
    return count > 0 ? { message, count } : []
  })
  const answering = counted.pop()?.message
  const nearest = counted.at(-1)?.message
  const count = counted.reduce((sum, entry) => sum + entry.count, 0)
  const above = nearest ? { count, key: nearest.key } : null
  return messages.map((message) =>
    message === answering ? { ...message, answers: true, above } : message,
  )
}
