import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { num } from '../../lib/figures.ts'
import { DATA_COPY } from '../data-copy.ts'
import { NONE } from './home-measures.ts'

const COPY = DATA_COPY.home.funnel

/** Shows how many of the people reached by the ads went on to buy. */
export function realHomeFunnel(totals: MetaMetrics, oneDay: boolean) {
  const steps = [
    { ...COPY.reached, value: totals.reach },
    { ...COPY.clicked, value: totals.linkClicks },
    { ...COPY.added, value: totals.addToCarts },
    { ...COPY.bought, value: totals.purchases },
  ]
  const top = steps.find(({ value }) => value > 0)?.value ?? 0
  return steps.map(({ label, value, note }, at) => {
    // Meta counts people only once the day is over.
    const isBlank = at === 0 && oneDay && value === 0
    const share = top > 0 ? (value / top) * 100 : 0
    const text = isBlank ? NONE : num(value)
    return {
      label,
      value,
      text,
      share: isBlank ? NONE : shareText(share),
      width: Math.round(Math.min(share, 100) * 100) / 100,
      hint: [label, text, note].filter(Boolean).join(' · '),
    }
  })
}

const shareText = (share: number) =>
  share >= 10 ? `${Math.round(share)}%` : `${share.toFixed(1)}%`
