import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'

const COPY = CAMPAIGNS_COPY.first.visual

/** Made-up ads: what a purchase cost each, and how that went on. */
const ADS = [
  { cost: '$8.40', good: true, line: 'M1 21 12 19 24 20 36 14 48 13 60 8 72 6 84 3' },
  { cost: '$14.10', good: true, line: 'M1 14 12 17 24 12 36 14 48 10 60 12 72 9 84 10' },
  { cost: '$41.60', good: false, line: 'M1 5 12 7 24 6 36 11 48 12 60 17 72 18 84 21' },
]

/** Shows a newcomer what the page will look like. */
export const ExampleAds = () => (
  <figure
    aria-label={COPY.label}
    className="flex flex-col rounded-lg bg-bg-3 p-2 shadow-card select-none"
  >
    {ADS.map(({ cost, good, line }, place) => (
      <div
        key={cost}
        className="flex items-center gap-3.5 border-line-1 px-4 py-4.5 not-first:border-t"
      >
        <span className="w-4 text-13 text-ink-3 tabular-nums">{place + 1}</span>
        <span
          className={cn(
            'flex h-13 w-9 items-center justify-center rounded-6',
            [
              'bg-amber-tint text-amber-text',
              'bg-purple-tint text-purple-text',
              'bg-glass-2 text-ink-3',
            ][place],
          )}
        >
          <Icon name="play" size={12} />
        </span>
        <span className="min-w-0 flex-1 truncate text-14 font-medium">{COPY.ads[place]}</span>
        <svg
          viewBox="0 0 85 24"
          width={85}
          height={24}
          fill="none"
          strokeWidth={2}
          strokeLinejoin="round"
          strokeLinecap="round"
          aria-hidden
          className={good ? 'stroke-green' : 'stroke-red'}
        >
          <path d={line} />
        </svg>
        <span className="w-20 text-right">
          <span
            className={cn(
              'block text-15 font-semibold tabular-nums',
              good ? 'text-green-text' : 'text-red-text',
            )}
          >
            {cost}
          </span>
          <span className="block text-12 text-ink-3">{COPY.perPurchase}</span>
        </span>
      </div>
    ))}
  </figure>
)
