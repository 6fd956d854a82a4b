import { luck, picked } from './luck.ts'
import { SHOP_EVENTS } from './shop-events.ts'

const HOUR_MS = 60 * 60_000

/** Somebody who did something in the shop. */
export interface Person {
  /** Decides all that this person does. */
  id: string
  at: number
  email: string
  /** Only of people who agreed to text messages. */
  phone: string | null
}

/** The shop's people. Everything about them follows from when the shop began. */
export interface Crowd {
  /** When the shop's website began to count. */
  origin: number
  until: number
}

/** How many people do it in the hour: more in the evening of their day. */
function peopleIn(event: string, hour: number) {
  const { people = 0 } = SHOP_EVENTS.find(({ name }) => name === event) ?? {}
  const tide = 1 + 0.6 * Math.sin((2 * Math.PI * (hour % 24)) / 24)
  return Math.floor((people / 24) * tide + luck(event, hour))
}

function* hoursOf({ origin, until }: Crowd, from: number, to: number) {
  const first = Math.max(Math.floor((from - origin) / HOUR_MS), 0)
  const last = Math.ceil((Math.min(to, until) - origin) / HOUR_MS)
  for (let hour = first; hour < last; hour += 1) yield hour
}

/** When within its hour somebody did it. */
const timeOf = ({ origin }: Crowd, event: string, hour: number, place: number) =>
  origin + (hour + luck(event, hour, place, 'minute')) * HOUR_MS

/** Everybody who did something between two times. */
export function peopleDoing(crowd: Crowd, event: string, from: number, to: number): Person[] {
  return Array.from(hoursOf(crowd, from, to)).flatMap((hour) =>
    Array.from({ length: peopleIn(event, hour) }, (_, place) => {
      const id = `${event} ${hour} ${place}`
      return { id, at: timeOf(crowd, event, hour, place), ...addressesOf(id) }
    }).filter(({ at }) => at >= from && at < Math.min(to, crowd.until)),
  )
}

/** How many those are, also for what thousands do. */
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
  const number = String(Math.floor(luck(id, 'phone') * 1e8)).padStart(8, '0')
  return {
    email: `${picked(FIRST, id, 'first')}@${picked(LAST, id, 'last')}.example`,
    phone: luck(id, 'texts') < 0.42 ? `+45${number}` : null,
  }
}
