import type { FlowSend, FlowStep, WAIT_UNITS } from '@plivan/contract/records/flow.ts'
import type { Person } from './crowd.ts'
import { type ReactionContext, reactionOf } from './reaction.ts'
import { seededRandom } from './seeded-random.ts'
import { ORDER_PAID } from './shop-events.ts'
import { type Chapter, chapterAt, type FlowRecord } from './stored-flow.ts'

const MINUTE_MS = 60_000
const HOUR_MS = 60 * MINUTE_MS
const DAY_MS = 24 * HOUR_MS
const UNITS: Record<(typeof WAIT_UNITS)[number], number> = {
  minutes: MINUTE_MS,
  hours: HOUR_MS,
  days: DAY_MS,
}
/**
 * How long a person has to wait before re-entering the same flow, if the trigger does not specify
 * it.
 */
const USUAL_PAUSE_MS = 30 * DAY_MS

export type Message = Extract<FlowStep, { t: 'email' | 'sms' }>

export interface ShopPeople extends ReactionContext {
  /** Returns everyone who triggered the event between two times. */
  peopleDoing: (event: string, from: number, to: number) => Person[]
  /** Whether the address was unsubscribed at that time. */
  hasLeft: (address: string, at: number) => boolean
}

/** A message as it was sent to a person. */
export interface Sent {
  person: Person
  /** The step with its text at the time of sending. */
  step: Message
  send: FlowSend
}

/**
 * Returns everything that the flows have sent so far, oldest first. Only this function decides who
 * enters or leaves a flow and who gets which message. The send log, all figures and the mails are
 * derived from it.
 */
export function playFlows(flows: readonly FlowRecord[], shop: ShopPeople): Sent[] {
  const { did, alsoDid } = recallDeeds(shop)
  /** When each person last entered a flow that sent them a message, by flow and address. */
  const rounds = new Map<string, number>()

  function isWritten({ flow, chapter, person, at }: Due) {
    const isOn = chapterAt(flow, at)?.live
    if (!isOn || shop.hasLeft(person.email, at)) return false
    const last = rounds.get(`${flow.id} ${person.email}`) ?? person.at
    const comesTooSoon = last !== person.at && person.at < last + pauseOf(chapter)
    return !comesTooSoon && !endsOf(chapter).some((event) => did(person, event, at))
  }

  return flows
    .flatMap((flow) => duesOf(flow, shop))
    .toSorted((a, b) => a.at - b.at)
    .flatMap((due) => {
      const { flow, person, index, at } = due
      const step = wordsOf(due)
      const to = step.t === 'sms' ? person.phone : person.email
      if (!to || shop.hasLeft(to, at) || !isWritten(due)) return []
      rounds.set(`${flow.id} ${person.email}`, person.at)
      const send: FlowSend = {
        id: sendId(flow, index, person),
        flowId: flow.id,
        flowName: flow.name,
        stepIndex: index,
        channel: step.t,
        toAddress: to,
        sentAt: new Date(at).toISOString(),
        createdAt: new Date(at).toISOString(),
        ...reactionOf([person.id, flow.id, index], step.t, at, shop),
      }
      if (send.order) alsoDid(person, ORDER_PAID, Date.parse(send.order.orderedAt))
      return { person, step, send }
    })
}

export const sendId = ({ id }: Pick<FlowRecord, 'id'>, index: number, person: Pick<Person, 'id'>) =>
  `${id}-${index}-${person.id.replaceAll(' ', '-')}`

/** A message that is planned for a person, but may still be withheld. */
interface Due {
  flow: FlowRecord
  /**
   * The flow as it was when the person entered it. Its waits and questions continue to apply to
   * this person.
   */
  chapter: Chapter
  person: Person
  index: number
  at: number
}

function duesOf(flow: FlowRecord, { now, peopleDoing }: ShopPeople): Due[] {
  return flow.chapters.flatMap((chapter, place) => {
    const { live, triggerDef, from } = chapter
    if (!live || !triggerDef) return []
    const next = flow.chapters[place + 1]
    const until = next ? Math.min(Date.parse(next.from), now) : now
    return peopleDoing(triggerDef.event, Date.parse(from), until).flatMap((person) =>
      messageTimes(chapter, person)
        .filter(({ at }) => at <= now)
        .map((message) => ({ flow, chapter, person, ...message })),
    )
  })
}

/** Returns when each message is due for a person. The flow notices people a few seconds late. */
export function messageTimes({ steps }: Pick<Chapter, 'steps'>, person: Pick<Person, 'id' | 'at'>) {
  let at = person.at + (MINUTE_MS / 6) * seededRandom(person.id, 'start')
  return steps.flatMap((step, index) => {
    if (step.t === 'wait') at += (step.n ?? 1) * UNITS[step.unit ?? 'hours']
    return isMessage(step) ? { index, at } : []
  })
}

/**
 * Returns the message with its current words, so that corrections also reach people who are already
 * in the flow.
 */
function wordsOf({ flow, chapter, index, at }: Due): Message {
  const [then, now] = [chapter.steps[index], chapterAt(flow, at)?.steps[index]]
  if (!then || !isMessage(then)) throw new Error('Only messages are due')
  return now && isMessage(now) && now.t === then.t ? now : then
}

export const isMessage = (step: FlowStep): step is Message => step.t === 'email' || step.t === 'sms'

/**
 * Returns how long a person has to wait before re-entering the flow. The trigger specifies it in
 * words, such as "Once in 14 days for each person".
 */
function pauseOf({ steps }: Chapter) {
  const trigger = steps.find(({ t }) => t === 'trigger')
  const rule = trigger?.t === 'trigger' && trigger.sub
  if (!rule) return USUAL_PAUSE_MS
  const days = /\bonce in (\d+) days\b/i.exec(rule)?.[1]
  return days ? Number(days) * DAY_MS : Infinity
}

/**
 * Returns the events that take a person out of the flow early. The only question in flows is
 * whether the person has ordered, and it is checked before each message.
 */
function endsOf({ steps, triggerDef }: Chapter) {
  const asksForOrder = steps.some(({ t }) => t === 'split')
  return [triggerDef?.exitEvent ?? [], asksForOrder ? ORDER_PAID : []].flat()
}

/** Caches who triggered which event, and when. */
function recallDeeds({ peopleDoing, now }: ShopPeople) {
  const deeds = new Map<string, Map<string, number[]>>()

  function timesOf(event: string) {
    const known = deeds.get(event)
    if (known) return known
    const times = new Map<string, number[]>()
    deeds.set(event, times)
    for (const person of peopleDoing(event, 0, now)) alsoDid(person, event, person.at)
    return times
  }

  function alsoDid({ email }: Pick<Person, 'email'>, event: string, at: number) {
    const times = timesOf(event)
    const own = times.get(email)
    if (own) own.push(at)
    else times.set(email, [at])
  }

  return {
    alsoDid,
    /** Whether the person has triggered the event since entering the flow. */
    did: (person: Person, event: string, until: number) =>
      (timesOf(event).get(person.email) ?? []).some((at) => at > person.at && at <= until),
  }
}
