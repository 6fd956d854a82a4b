import { monthDay, startOfDay } from '../../lib/dates.ts'
import { DAY, HOUR, MINUTE } from '../../lib/times.ts'
import { plural } from '../../lib/words.ts'
import { PRODUCT_ADS_COPY } from './product-ads-copy.ts'

type Ago =
  | { kind: 'now' }
  | { kind: 'span'; words: string }
  | { kind: 'yesterday' }
  | { kind: 'day'; words: string }

/** "48 minutes", "3 hours". Partial minutes are dropped. */
export function spanWords(ms: number) {
  const minutes = Math.floor(ms / MINUTE)
  return minutes < 60 ? plural(minutes, 'minute') : plural(Math.floor(ms / HOUR), 'hour')
}

/** How long ago a time was, in the operator's local days. Null for an invalid time. */
function agoOf(iso: string, now: number): Ago | null {
  const time = Date.parse(iso)
  if (Number.isNaN(time)) return null
  const past = Math.max(now - time, 0)
  if (past < MINUTE) return { kind: 'now' }
  const today = startOfDay(new Date(now)).getTime()
  if (past < HOUR || time >= today) return { kind: 'span', words: spanWords(past) }
  // A day may have only 23 hours, so yesterday is found by going back to its noon.
  const yesterday = startOfDay(new Date(today - DAY / 2)).getTime()
  if (time >= yesterday) return { kind: 'yesterday' }
  return { kind: 'day', words: monthDay(new Date(time)) }
}

/** "12 minutes ago", "yesterday", "on Nov 9". */
export function agoSentence(iso: string, now: number) {
  const ago = agoOf(iso, now)
  switch (ago?.kind) {
    case undefined:
      return null
    case 'now':
      return 'a moment ago'
    case 'span':
      return `${ago.words} ago`
    case 'yesterday':
      return 'yesterday'
    case 'day':
      return `on ${ago.words}`
  }
}

const COPY = PRODUCT_ADS_COPY.live

/** "3 hours ago", "since yesterday". */
export function productLiveWords(liveAt: string, now: number) {
  const ago = agoOf(liveAt, now)
  switch (ago?.kind) {
    case undefined:
      return ''
    case 'now':
      return COPY.justNow
    case 'span':
      return `${ago.words} ago`
    case 'yesterday':
      return COPY.since('yesterday')
    case 'day':
      return COPY.since(ago.words)
  }
}

/** "for 20 minutes", "since yesterday". */
export function sinceWords(iso: string, now: number) {
  const ago = agoOf(iso, now)
  if (!ago || ago.kind === 'now') return 'for a moment'
  if (ago.kind === 'span') return `for ${ago.words}`
  return `since ${ago.kind === 'yesterday' ? 'yesterday' : ago.words}`
}
