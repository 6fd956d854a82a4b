import type { FlowResults, FlowSend, FlowSends } from '@plivan/contract/records/flow.ts'
import { US_ACCOUNT } from '../meta/account/meta-world.ts'
import { type Span, spanOf } from '../meta/figures/account-books.ts'
import { clockIn } from '../meta/figures/account-clock.ts'
import { windowsOf } from '../meta/figures/window.ts'
import type { Call, Service } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import { isRecording } from '../session/sender.ts'
import type { Stored } from '../store/tables.ts'
import { countDoing, type Crowd, type Person, peopleDoing } from './crowd.ts'
import { readUnsubscribes } from './flow-people.ts'
import { playFlows, type Sent, type ShopPeople } from './journey.ts'
import { SIGNED_UP } from './shop-events.ts'
import type { FlowRecord } from './stored-flow.ts'

/** The number of days that the figures on all pages cover. */
export const RANGE_DAYS = 30

const SHOWN_SENDS = 100

/** Opens the statistics and the send log of an organisation's flows. */
export function openFlowBooks(
  { store, now }: Service,
  { organization }: Pick<Call, 'organization'>,
) {
  const at = now()
  const crowd: Crowd = { origin: Date.parse(organization.createdAt), until: at }
  const products = productsOf(store, organization.id)
  const flows = store.all('flows').filter((flow) => flow.organizationId === organization.id)
  const clock = clockIn(US_ACCOUNT.timeZone)
  /** Includes today, so that a flow that was just turned on already shows figures. */
  const spansOf = (range = `last_${RANGE_DAYS}d`) => {
    const days = range.startsWith('last_') ? range.replace(/d$/, 'd_and_today') : range
    const windows = windowsOf(days, 'period', clock, at)
    return {
      since: windows.since,
      now: spanOf(windows, clock),
      before: spanOf(windows.previous, clock),
    }
  }

  /** The people who signed up on the shop's page. They are counted like the simulated ones. */
  function signedUp(event: string, from: number, to: number): Person[] {
    if (event !== SIGNED_UP) return []
    return store
      .all('signups')
      .filter(({ organizationId }) => organizationId === organization.id)
      .map(({ id, email, phone, createdAt }) => ({ id, email, phone, at: Date.parse(createdAt) }))
      .filter((person) => person.at >= from && person.at < to)
  }

  /** Test messages appear in the log, but not in the figures. */
  const testsOf = (isWanted: (test: Stored<'flowTests'>) => boolean): FlowSend[] =>
    store
      .all('flowTests')
      .filter((test) => test.organizationId === organization.id && isWanted(test))
      .map(({ id, flowId, flowName, stepIndex, channel, toAddress, status, createdAt }) => ({
        id,
        flowId,
        flowName,
        stepIndex,
        channel,
        toAddress,
        status,
        createdAt,
        sentAt: createdAt,
        deliveredAt: status === 'logged' ? null : createdAt,
        openedAt: null,
        clickedAt: null,
        order: null,
      }))
      .toReversed()

  const peopleDoingIt = (event: string, from: number, to: number) => [
    ...peopleDoing(crowd, event, from, to),
    ...signedUp(event, from, to),
  ]

  const shop: ShopPeople = {
    now: at,
    recording: isRecording(organization),
    prices: products.flatMap(({ price }) => (price ? price / 100 : [])),
    currency: products.find(({ currency }) => currency)?.currency ?? 'USD',
    peopleDoing: peopleDoingIt,
    hasLeft: readUnsubscribes(store, organization.id),
  }
  let played: Sent[] | undefined
  const everySent = () => (played ??= playFlows(flows, shop))

  /** Returns the messages that were sent in a period, oldest first. */
  const sentIn = ({ from, to }: Span) =>
    everySent().filter(({ send }) => {
      const time = Date.parse(send.createdAt)
      return time >= from && time < to
    })
  const sentBy = ({ id }: FlowRecord, span: Span) =>
    sentIn(span).filter(({ send }) => send.flowId === id)

  return {
    crowd,
    spansOf,

    /** Counts the different people who triggered an event. */
    countPeople: (event: string, { from, to }: Span) =>
      new Set(peopleDoingIt(event, from, to).map(({ email }) => email)).size,

    /** Counts how often an event was triggered. */
    countTimes: (event: string, { from, to }: Span) =>
      countDoing(crowd, event, from, to) + signedUp(event, from, to).length,

    /** Finds a sent message by its id. */
    sent: (id: string) => everySent().find(({ send }) => send.id === id),

    recent: (hours: number) =>
      [
        ...sentIn({ from: at - hours * 60 * 60_000, to: at }).map(({ send }) => send),
        ...testsOf(({ createdAt }) => Date.parse(createdAt) >= at - hours * 60 * 60_000),
      ].toSorted((a, b) => b.createdAt.localeCompare(a.createdAt)),

    sends(flow: FlowRecord): FlowSends {
      const sends = sentBy(flow, spansOf().now).map(({ send }) => send)
      const places = [...new Set(sends.map(({ stepIndex }) => stepIndex ?? 0))].sort(
        (a, b) => a - b,
      )
      return {
        ...sumOf(sends),
        steps: places.map((stepIndex) => {
          const own = sends.filter((send) => send.stepIndex === stepIndex)
          const { sends: count, delivered } = sumOf(own)
          const opened = own.filter(({ openedAt }) => openedAt).length
          const clicked = own.filter(({ clickedAt }) => clickedAt).length
          return { stepIndex, sends: count, delivered, opened, clicked }
        }),
        items: [...testsOf(({ flowId }) => flowId === flow.id), ...sends.toReversed()].slice(
          0,
          SHOWN_SENDS,
        ),
      }
    },

    results(range: string): FlowResults {
      const spans = spansOf(range)
      const rows = flows.map((flow) => {
        const sent = sentBy(flow, spans.now)
        const places = [...new Set(sent.map(({ send }) => send.stepIndex ?? 0))]
        return {
          flowId: flow.id,
          ...figuresOf(sent),
          previous: figuresOf(sentBy(flow, spans.before)),
          steps: places.map((stepIndex) => ({
            stepIndex,
            orders: sent.filter(({ send }) => send.stepIndex === stepIndex && send.order).length,
          })),
        }
      })
      return {
        flows: rows,
        total: addUp(rows),
        previous: addUp(rows.map(({ previous }) => previous)),
        rule: 'An order counts when it comes from somebody who opened a message of a flow.',
        since: spans.since,
        currency: shop.currency,
        syncedAt: new Date(at).toISOString(),
        syncError: null,
      }
    },
  }
}

const sumOf = (sends: FlowSend[]) => ({
  emails: sends.filter(({ channel }) => channel === 'email').length,
  sms: sends.filter(({ channel }) => channel === 'sms').length,
  sends: sends.length,
  delivered: sends.filter(({ deliveredAt }) => deliveredAt).length,
})

/** Counts everyone who ordered as having come back to the shop. */
function figuresOf(sent: Sent[]) {
  const countOf = (some: Sent[]) => new Set(some.map(({ person }) => person.email)).size
  const ordered = sent.filter(({ send }) => send.order)
  return {
    orders: ordered.length,
    recovered: ordered.reduce((sum, { send }) => sum + (send.order?.total ?? 0), 0),
    back: countOf(ordered),
    reached: countOf(sent.filter(({ send }) => send.deliveredAt)),
  }
}

type Figures = ReturnType<typeof figuresOf>

const addUp = (rows: Figures[]): Figures =>
  rows.reduce(
    (sum, row) => ({
      orders: sum.orders + row.orders,
      recovered: sum.recovered + row.recovered,
      back: sum.back + row.back,
      reached: sum.reached + row.reached,
    }),
    { orders: 0, recovered: 0, back: 0, reached: 0 },
  )
