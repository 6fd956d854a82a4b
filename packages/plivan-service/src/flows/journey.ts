import type { FlowSend, FlowStep, WAIT_UNITS } from '@plivan/contract/records/flow.ts'
import type { Person } from './crowd.ts'
import { luck, picked } from './luck.ts'
import { CHECKOUT_STARTED, ORDER_PAID } from './shop-events.ts'
import type { Chapter, FlowRecord } from './stored-flow.ts'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const UNITS: Record<(typeof WAIT_UNITS)[number], number> = {
  minutes: MINUTE_MS,
  hours: HOUR_MS,
  days: 24 * HOUR_MS,
}

/** Of everybody who gets such a message, so many buy. */
const BUYING = { email: 0.075, sms: 0.11 }

export interface Surroundings {
  now: number
  /** Messages are only written down. */
  recording: boolean
  /** What people buy, in major units. */
  prices: readonly number[]
  currency: string
}

type Flow = Pick<FlowRecord, 'id' | 'name' | 'chapters'>

/**
 * What one person gets from a flow, and what they do with it. The send log, the lines of the steps and
 * the results all come from here, so that they agree, and time moves them together.
 */
export function journeyOf(flow: Flow, person: Person, around: Surroundings): FlowSend[] {
  const chapter = chapterAt(flow, person.at)
  if (!chapter?.live) return []
  const leavesAt = exitOf(chapter, person)
  const sends: FlowSend[] = []
  let at = entersAt(person)
  for (const [index, step] of chapter.steps.entries()) {
    if (step.t === 'wait') at += (step.n ?? 1) * UNITS[step.unit ?? 'hours']
    if (step.t !== 'email' && step.t !== 'sms') continue
    const isOver = at > around.now || at >= leavesAt || !chapterAt(flow, at)?.live
    if (isOver) break
    const to = step.t === 'sms' ? person.phone : person.email
    if (!to) continue
    const send = sendOf({ flow, person, index, step, at, to, around })
    sends.push(send)
    if (send.order) break
  }
  return sends
}

/** A flow notices people a little later. */
export const entersAt = ({ id, at }: Pick<Person, 'id' | 'at'>) =>
  at + (MINUTE_MS / 6) * luck(id, 'start')

/** When a person is due to get each message, while nothing keeps them from it. */
export function duesOf({ steps }: Pick<Chapter, 'steps'>, from: number) {
  let at = from
  return steps.flatMap((step, index) => {
    if (step.t === 'wait') at += (step.n ?? 1) * UNITS[step.unit ?? 'hours']
    return step.t === 'email' || step.t === 'sms' ? { index, step, at } : []
  })
}

export const chapterAt = ({ chapters }: Pick<FlowRecord, 'chapters'>, at: number) =>
  chapters.findLast(({ from }) => Date.parse(from) <= at)

/** Many who begin a checkout just finish it. The flow lets them go when that ends it early. */
function exitOf({ triggerDef }: Chapter, { id, at }: Person) {
  if (triggerDef?.exitEvent !== ORDER_PAID) return Infinity
  const finishes = triggerDef.event === CHECKOUT_STARTED ? 0.43 : 0.04
  return luck(id, 'finishes') < finishes ? at + luck(id, 'when') * 50 * MINUTE_MS : Infinity
}

interface SendInput {
  flow: Flow
  person: Person
  index: number
  step: Extract<FlowStep, { t: 'email' | 'sms' }>
  at: number
  to: string
  around: Surroundings
}

function sendOf({ flow, person, index, step, at, to, around }: SendInput): FlowSend {
  const chance = (what: string) => luck(person.id, flow.id, index, what)
  const base = {
    id: `${flow.id}-${index}-${person.id.replaceAll(' ', '-')}`,
    flowId: flow.id,
    flowName: flow.name,
    stepIndex: index,
    channel: step.t,
    toAddress: to,
    sentAt: timeText(at),
    createdAt: timeText(at),
  }
  const nothing = { deliveredAt: null, openedAt: null, clickedAt: null, order: null }
  if (around.recording) return { ...base, ...nothing, status: 'logged' }
  if (chance('arrives') > 0.975) return { ...base, ...nothing, status: 'bounced' }

  /** The time at which something happens, unless that is still to come. */
  const happens = (time: number) => (time <= around.now ? timeText(time) : null)
  const delivered = at + 20_000 * chance('delivery')
  const opened = delivered + 9 * HOUR_MS * chance('opening') ** 3
  const clicked = opened + 4 * MINUTE_MS * chance('reading')
  const ordered = clicked + 2 * HOUR_MS * chance('deciding') ** 2
  const buys = chance('buys') < BUYING[step.t]
  const clicks = buys || chance('clicks') < 0.11
  const opens = clicks || chance('opens') < 0.46
  const orderedAt = buys ? happens(ordered) : null
  const isDelivered = happens(delivered)
  return {
    ...base,
    status: isDelivered ? 'delivered' : 'sent',
    deliveredAt: isDelivered,
    openedAt: opens ? happens(opened) : null,
    clickedAt: clicks ? happens(clicked) : null,
    order:
      orderedAt === null
        ? null
        : {
            name: `#${4000 + Math.floor(chance('number') * 5000)}`,
            total: Math.min(
              picked(around.prices, person.id, 'one') ?? 0,
              picked(around.prices, person.id, 'other') ?? 0,
            ),
            currency: around.currency,
            orderedAt,
          },
  }
}

const timeText = (time: number) => new Date(time).toISOString()
