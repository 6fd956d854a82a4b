import { seededRandom } from './seeded-random.ts'
import { SHOP_EVENTS } from './shop-events.ts'

const HOUR_MS = 60 * 60_000

/** A person who triggered an event in the shop. */
export interface Person {
  /** Also the seed for the person's random behaviour, such as when they open a message. */
  id: string
  at: number
  /** People with the same address count as one person. */
  email: string
  /** Null if the person did not agree to text messages. */
  phone: string | null
}

/** The simulated people of a shop. All their data is derived from `origin`. */
export interface Crowd {
  /** When the shop's website began to record events. */
  origin: number
  until: number
}

const BY_NAME = new Map(SHOP_EVENTS.map((event) => [event.name, event]))

/**
 * All events of a visit share a group, so that the same people appear from the first page to the
 * order.
 */
const groupOf = (event: string) => (BY_NAME.get(event)?.stage === undefined ? event : 'visit')

/** How many people trigger the event in an hour. The number rises and falls over the day. */
function peopleIn(event: string, hour: number) {
  const { people = 0 } = BY_NAME.get(event) ?? {}
  const tide = 1 + 0.6 * Math.sin((2 * Math.PI * (hour % 24)) / 24)
  return Math.floor((people / 24) * tide + seededRandom(groupOf(event), hour))
}

function* hoursOf({ origin, until }: Crowd, from: number, to: number) {
  const first = Math.max(Math.floor((from - origin) / HOUR_MS), 0)
  const last = Math.ceil((Math.min(to, until) - origin) / HOUR_MS)
  for (let hour = first; hour < last; hour += 1) yield hour
}

/**
 * Returns when a person triggered the event. A visit begins in the first half of its hour and takes
 * six minutes for each stage.
 */
function timeOf({ origin }: Crowd, event: string, hour: number, place: number) {
  const { stage } = BY_NAME.get(event) ?? {}
  const minute = seededRandom(groupOf(event), hour, place, 'minute')
  return origin + (hour + (stage === undefined ? minute : minute / 2 + stage / 10)) * HOUR_MS
}

/** Returns everyone who triggered the event between two times. */
export function peopleDoing(crowd: Crowd, event: string, from: number, to: number): Person[] {
  return Array.from(hoursOf(crowd, from, to)).flatMap((hour) =>
    Array.from({ length: peopleIn(event, hour) }, (_, place) => {
      const id = `${groupOf(event)} ${hour} ${place}`
      return { id, at: timeOf(crowd, event, hour, place), ...addressesOf(id) }
    }).filter(({ at }) => at >= from && at < Math.min(to, crowd.until)),
  )
}

/**
 * Counts how often an event was triggered, without building a list of people, because there can be
 * thousands.
 */
export function countDoing(crowd: Crowd, event: string, from: number, to: number) {
  let count = 0
  for (const hour of hoursOf(crowd, from, to)) {
    for (let place = 0; place < peopleIn(event, hour); place += 1) {
      const at = timeOf(crowd, event, hour, place)
      if (at >= from && at < Math.min(to, crowd.until)) count += 1
    }
  }
  return count
}

const FIRST =
  'anna tom lena jo ruth max ida finn nora emil clara otto maya leo vera hugo edith karl alma ben greta oscar rosa paul thea sam lily jonas freya adam'.split(
    ' ',
  )
const LAST =
  'kerr bryce moor sand pell vane holt reed lund marsh dale frost quinn wolf hart berg lane page snow webb rowe nash cole finch hale'.split(
    ' ',
  )

function addressesOf(id: string) {
  const number = Math.floor(seededRandom(id, 'who') * FIRST.length * LAST.length ** 2)
  const houses = Math.floor(number / FIRST.length)
  const [first, last, house] = [
    FIRST[number % FIRST.length],
    LAST[houses % LAST.length],
    LAST[Math.floor(houses / LAST.length)],
  ]
  const phone = seededRandom(id, 'phone')
  return {
    email: `${first}.${last}@${house}.example`,
    phone: phone < 0.42 ? `+45${String(Math.floor((phone / 0.42) * 1e8)).padStart(8, '0')}` : null,
  }
}
