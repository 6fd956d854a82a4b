import type { Trend } from '@plivan/contract/records/content.ts'
import type { ReactNode } from 'react'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { HOME_COPY } from '../../home-copy.ts'
import { type DiscoverRead, discoverReadState } from '../discover-read.ts'
import { TrendsBanner } from './trends-banner.tsx'

const COPY = HOME_COPY.trends

interface TrendsProps {
  read: DiscoverRead<Trend>
  paused: boolean
  onPick: (words: string) => void
}

/** The ads that currently sell, or a message that explains why there are none. */
export function Trends({ read, paused, onPick }: TrendsProps) {
  const { remote, items, reload } = read
  const state = discoverReadState(read)
  if (state === 'ready') {
    // The key resets the banner to the first slide when the number of slides changes.
    return <TrendsBanner key={items.length} slides={items} paused={paused} onPick={onPick} />
  }
  return (
    <QuietBanner busy={state === 'loading'}>
      {state === 'empty' && <p>{COPY.empty}</p>}
      {remote.state === 'error' && (
        <>
          <p role="alert">{remote.message || COPY.loadFallback}</p>
          <Button size="sm" variant="ghost" onClick={reload}>
            {COPY.retry}
          </Button>
        </>
      )}
    </QuietBanner>
  )
}

const QuietBanner = ({ busy, children }: { busy: boolean; children: ReactNode }) => (
  <section
    aria-label={COPY.label}
    aria-busy={busy || undefined}
    data-tour-anchor={TOUR_ANCHORS.homeTrends}
    className="flex h-50 flex-col items-center justify-center gap-3 rounded-14 bg-glass-1 px-6 text-center text-14 text-ink-2"
  >
    {children}
  </section>
)
