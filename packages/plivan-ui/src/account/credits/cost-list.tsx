import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { VIDEO_LENGTHS, VIDEO_PRICE_SECONDS, videoCredits } from '../entry/credit-costs.ts'
import { CREDITS_COPY } from './credits-copy.ts'

const COPY = CREDITS_COPY.costs

interface CostListProps {
  prices: CreditPriceList
  className?: string
}

export const CostList = ({ prices, className }: CostListProps) => (
  <section className={cn('flex flex-col gap-2.5', className)}>
    <h2 className="text-12 font-medium text-ink-3">{COPY.title}</h2>
    <CostRow
      icon="video"
      label={COPY.video(VIDEO_PRICE_SECONDS)}
      note={videoCostNote(prices)}
      price={num(videoCredits(prices, VIDEO_PRICE_SECONDS))}
    />
    <CostRow icon="image" label={COPY.image} price={num(prices.image)} />
    <CostRow
      icon="refresh"
      label={COPY.version}
      note={COPY.versionNote}
      price={COPY.versionEither(num(prices.image), num(prices.video))}
    />
    <CostRow icon="edit" label={COPY.free} price={COPY.freeWord} free />
  </section>
)

interface CostRowProps {
  icon: IconName
  label: string
  note?: string
  price: string
  free?: boolean
}

const CostRow = ({ icon, label, note, price, free = false }: CostRowProps) => (
  <div className="flex items-start gap-2.5 text-13">
    <Icon name={icon} size={16} className="mt-px shrink-0 text-ink-3" />
    <div className="min-w-0 grow">
      {label}
      {note && <p className="text-12 text-ink-3">{note}</p>}
    </div>
    <span className={cn('whitespace-nowrap tabular-nums', free && 'text-green-text')}>
      {price}
      {!free && <span className="text-ink-3"> {CREDITS_COPY.unit}</span>}
    </span>
  </div>
)

/**
 * Returns the prices of the other video lengths: a rate per second if all lengths share one,
 * otherwise the price of each.
 */
export function videoCostNote(prices: CreditPriceList, lengths = VIDEO_LENGTHS) {
  const priceOf = (seconds: number) => COPY.videoOther(seconds, num(videoCredits(prices, seconds)))
  const rate = creditsASecond(prices, lengths)
  if (rate === null) {
    return lengths
      .filter((seconds) => seconds !== VIDEO_PRICE_SECONDS)
      .map(priceOf)
      .join(' · ')
  }
  const longest = Math.max(...lengths)
  return [longest > VIDEO_PRICE_SECONDS && priceOf(longest), COPY.videoRate(num(rate))]
    .filter(Boolean)
    .join(' · ')
}

function creditsASecond(prices: CreditPriceList, lengths: readonly number[]) {
  const [rate = null, ...others] = new Set(
    lengths.map((seconds) => videoCredits(prices, seconds) / seconds),
  )
  return others.length === 0 && Number.isInteger(rate) ? rate : null
}
