import type { Insights } from '@plivan/contract/records/insights.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { AdsFilters } from './filters.ts'
import { deltaOf, KEY_METRICS, type Measure, shareText, textOf } from './measures.ts'

const COPY = DATA_COPY.pulse

/** The smallest change listed, and the size at which a bad change is critical. */
const PULSE_MIN = 0.1
const PULSE_CRITICAL = 0.25
const PULSE_SHOWN = 3
const PULSE_ORDER = ['red', 'amber', 'green'] as const

export interface PulseCard {
  id: string
  tone: (typeof PULSE_ORDER)[number]
  metric: string
  from: string
  to: string
  delta: string
  because: string
  /** The campaigns and ad sets that caused the change, if known. */
  driven?: readonly { name: string; share: string; route: string }[]
}

export type PulseBlock = ReturnType<typeof realPulse>

/** Returns the measures with large changes, bad changes first. */
export function realPulseCards(
  { totals, previous, currency, campaigns }: Insights,
  vsLabel: string,
): PulseCard[] {
  const cards = KEY_METRICS.flatMap((measure): PulseCard[] => {
    const [before, now] = [measure.valueOf(previous), measure.valueOf(totals)]
    const change = isFirst(measure, before, now) ? Infinity : deltaOf(now, before)
    // Rounded as it is shown on screen.
    if (change === null || Math.round(Math.abs(change) * 100) / 100 < PULSE_MIN) return []
    // Spending more is not bad when sales rose by at least as much.
    const isPaidBack =
      measure.id === 'spend' &&
      totals.purchaseValue - previous.purchaseValue >= totals.spend - previous.spend
    const good = change > 0 === (measure.good === 'up') || isPaidBack
    const badTone = Math.abs(change) >= PULSE_CRITICAL ? 'red' : 'amber'
    return [
      {
        id: `pl-${measure.id}`,
        tone: good ? 'green' : badTone,
        metric: DATA_COPY.measures[measure.id].pulse,
        from: textOf(measure, before, currency),
        to: textOf(measure, now, currency),
        delta: change === Infinity ? COPY.first : `${change > 0 ? '↑' : '↓'} ${shareText(change)}`,
        because: `${COPY.across(campaigns.length)} · ${vsLabel}`,
      },
    ]
  })
  return cards.toSorted((a, b) => PULSE_ORDER.indexOf(a.tone) - PULSE_ORDER.indexOf(b.tone))
}

/**
 * Whether a good figure rose from zero. This rise has no percentage and ranks as the largest
 * change.
 */
const isFirst = ({ good }: Measure, before: number | null, now: number | null) =>
  good === 'up' && before === 0 && now !== null && now > 0

export function realPulse(cards: readonly PulseCard[], { pulseAll }: Pick<AdsFilters, 'pulseAll'>) {
  const count = (tone: PulseCard['tone']) => cards.filter((card) => card.tone === tone).length
  const more = Math.max(cards.length - PULSE_SHOWN, 0)
  const label = pulseAll ? COPY.less : COPY.more(more)
  return {
    cards: pulseAll ? cards : cards.slice(0, PULSE_SHOWN),
    meta: COPY.counts(count('red'), count('amber')),
    more,
    moreLabel: more === 0 ? '' : label,
    all: pulseAll,
  }
}
