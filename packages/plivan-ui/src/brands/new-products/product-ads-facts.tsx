import type { ProductAdsView } from '@plivan/contract/records/product-ads.ts'
import type { ReactNode } from 'react'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { PRODUCT_ADS_COPY } from './product-ads-copy.ts'
import { productAdsNotices, productAdsStrip } from './product-ads-news.ts'

const COPY = PRODUCT_ADS_COPY.strip

interface FactsProps {
  view: ProductAdsView
  now: number
}

const LOOKS = {
  amber: 'bg-amber-tint inset-ring-amber-line',
  red: 'bg-red-tint inset-ring-red-line',
  neutral: 'bg-glass-1 inset-ring-line-2',
}

export const ProductAdsNotices = ({ view, now }: FactsProps) => (
  <div
    role="status"
    aria-label={PRODUCT_ADS_COPY.notices.label}
    className="flex flex-col gap-2 not-empty:mb-3"
  >
    {productAdsNotices(view, now).map(({ kind, tone, icon, title, body }) => (
      <div
        key={kind}
        className={cn('flex items-center gap-3 rounded-md px-3 py-2.5 inset-ring', LOOKS[tone])}
      >
        <TileIcon tone={tone} size={32}>
          <Icon name={icon} />
        </TileIcon>
        <div className="min-w-0 text-13 text-ink-2">
          <div className="text-14 font-semibold text-ink-1">{title}</div>
          {body}
        </div>
      </div>
    ))}
  </div>
)

/** One line of facts: the last check, what it found, and what these ads cost. */
export function ProductAdsStrip({ view, now }: FactsProps) {
  const { lastCheck, next, catalogProducts, auto } = productAdsStrip(view, now)
  return (
    <div className="mb-2 flex min-h-11 items-center gap-4 text-13 text-ink-3">
      <div className="flex min-w-0 flex-1 flex-wrap gap-x-7 gap-y-1">
        <Fact icon="clock">
          {lastCheck === null ? (
            COPY.noCheck
          ) : (
            <>
              {COPY.lastCheck} <Strong>{lastCheck}</Strong>
              {next !== null && (
                <>
                  , {COPY.next} <Strong>{next}</Strong>
                </>
              )}
            </>
          )}
        </Fact>
        {catalogProducts !== null && (
          <Fact icon="globe">
            <Strong>{num(catalogProducts)}</Strong> {COPY.catalog(catalogProducts)}
          </Fact>
        )}
        <Fact icon="check-circle" iconClass="text-green-text">
          {COPY.free} <Strong>{COPY.freeStrong}</Strong>
        </Fact>
      </div>
      <Badge tone={auto ? 'green' : 'neutral'} shape="pill">
        {auto ? COPY.autoOn : COPY.autoOff}
      </Badge>
    </div>
  )
}

interface FactProps {
  icon: IconName
  iconClass?: string
  children: ReactNode
}

const Fact = ({ icon, iconClass, children }: FactProps) => (
  <span className="flex items-center gap-2">
    <Icon name={icon} size={14} className={iconClass} />
    <span>{children}</span>
  </span>
)

const Strong = ({ children }: { children: ReactNode }) => (
  <strong className="font-semibold text-ink-1 tabular-nums">{children}</strong>
)
