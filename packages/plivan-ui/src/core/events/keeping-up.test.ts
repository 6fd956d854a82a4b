import type { RelayMessage } from '@plivan/contract/bridge.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { cardOf, eventOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { type SeededChoices, seededChoices } from '../../testing/seeded-choices.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { followActivity } from './follow-activity.ts'

/**
 * After failed, late or lost answers, the store must soon match the server again, without a click
 * or another event.
 */
const STORIES = 300
const SECOND = 1000
const TROUBLE_MS = 12 * SECOND
/**
 * Covers the longest retry delay, which equals the length of the outage, and the pause after a slow
 * read.
 */
const MENDED_MS = 30 * SECOND

const state = usePlivan.getState

/** A server that fails, answers late with outdated data, and loses its stream. */
function troubledServer({ upTo, isOften }: SeededChoices) {
  const tickets = new Map<string, { revision: number; unread: number }>()
  const log: { id: number; data: string }[] = []
  let made = 0
  const server = { isTroubled: true, reads: 0 }
  let send: ((message: RelayMessage) => void) | undefined

  const messageOf = ({ id, data }: (typeof log)[number]): RelayMessage => ({
    kind: 'message',
    id: String(id),
    event: 'message',
    data,
  })

  function tell(type: string, ticketId: string) {
    const event = {
      id: log.length + 1,
      data: JSON.stringify(eventOf(log.length + 1, type, ticketId)),
    }
    log.push(event)
    send?.(messageOf(event))
  }

  function create() {
    const id = `t${(made += 1)}`
    tickets.set(id, { revision: 1, unread: 1 })
    tell('ticket.created', id)
  }

  function change(id: string) {
    const { revision, unread } = tickets.get(id) ?? { revision: 0, unread: 0 }
    tickets.set(id, { revision: revision + 1, unread: unread + 1 })
    tell('agent.replied', id)
  }

  function remove(id: string) {
    tickets.delete(id)
    tell('ticket.deleted', id)
  }

  /** Closes the stream, or asks the page to read everything again. */
  function interrupt(isResync: boolean) {
    if (isResync) send?.({ kind: 'message', id: null, event: 'resync', data: '{}' })
    else send?.({ kind: 'closed', reason: 'Cut', retryInMs: null })
  }

  function respond(request: string) {
    const id = request.replace('GET /api/tickets/', '')
    const held = tickets.get(id)
    if (held) return answer(snapshotOf(id, held.revision, held.unread))
    if (request.startsWith('GET /api/tickets/')) return refusal(404, 'NOT_FOUND')
    const cards = Array.from(tickets, ([card, { revision, unread }]) =>
      cardOf(card, { revision, unreadCount: unread }),
    )
    return answer({ tickets: cards, cursor: log.length })
  }

  installServer(
    async (request) => {
      if (!/^GET \/api\/(tickets|events)/.test(request)) return refusal(404, 'NOT_FOUND')
      server.reads += 1
      if (!server.isTroubled) return respond(request)
      const early = respond(request)
      await new Promise((done) => setTimeout(done, upTo(isOften(0.1) ? 9 * SECOND : SECOND)))
      if (isOften(0.2)) throw new Error('Cut')
      if (isOften(0.3)) return refusal(503, 'INTERNAL')
      return isOften(0.5) ? early : respond(request)
    },
    {
      activity: {
        subscribe(cursor, listener) {
          send = listener
          listener({ kind: 'open' })
          for (const event of log.slice(cursor)) listener(messageOf(event))
          return () => {
            if (send === listener) send = undefined
          }
        },
      },
    },
  )

  return {
    server,
    tickets,
    create,
    change,
    remove,
    interrupt,
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  return () => vi.useRealTimers()
})

test.for(Array.from({ length: STORIES }, (_, seed) => seed))(
  'soon after an outage the page shows what the server has (story %i)',
  async (seed) => {
    usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
    const choices = seededChoices(seed)
    const { upTo, isOften } = choices
    const { server, tickets, create, change, remove, interrupt } = troubledServer(choices)
    for (let count = 0; count < 4; count += 1) create()
    const wanted = new Set<string>()
    const stop = followActivity()

    for (let passed = 0; passed < TROUBLE_MS;) {
      const id = [...tickets.keys()][upTo(tickets.size)]
      const chance = upTo(100)
      if (id === undefined || chance < 10) create()
      else if (chance < 55) change(id)
      else if (chance < 60) remove(id)
      else if (chance < 68) interrupt(isOften(0.4))
      else {
        wanted.add(id)
        void state().readTicketOnce(id)
      }
      const pause = upTo(SECOND)
      await vi.advanceTimersByTimeAsync(pause)
      passed += pause
    }
    server.isTroubled = false
    await vi.advanceTimersByTimeAsync(MENDED_MS)

    const has = Object.fromEntries(tickets)
    const { tickets: cards, snapshots, unread } = state()
    const cardsHeld = Object.values(cards).map(({ id, revision }) => [
      id,
      { revision, unread: unread[id] ?? 0 },
    ])
    expect(Object.fromEntries(cardsHeld)).toEqual(has)
    for (const id of wanted) {
      expect([id, snapshots[id]?.ticket.revision]).toEqual([id, has[id]?.revision])
    }
    const { reads } = server
    await vi.advanceTimersByTimeAsync(60 * SECOND)
    expect(server.reads).toBe(reads)
    stop()
  },
)
