import { Link } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import type { HomeOverview } from '../../../data/entry/home-overview.ts'
import { useAdsViewStore } from '../../../data/entry/view-state.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { HOME_COPY } from '../../home-copy.ts'
import { Banner, bannerCardClass } from './banner.tsx'

const COPY = HOME_COPY.metaSection

/** The range of days in the banner, as the Data page names it. */
const BANNER_RANGE = '7'
/** Values with more characters than this get a smaller font. */
const LONG_VALUE = 9

const STATS: Partial<Record<string, string>> = COPY.stats

type Delta = HomeOverview['stats'][number]['delta']

const TRENDS = { good: 'text-green-text', bad: 'text-red-text', '': 'text-ink-3' }

/** The sales figures of the shop's ads at Meta. */
export const Overview = ({ overview }: { overview: HomeOverview }) => (
  <Banner state="ready">
    <div className={bannerCardClass}>
      <p className="pr-32 text-13 text-ink-3">{COPY.tag}</p>
      <Button asChild size="sm" className="absolute top-4.5 right-4.5 rounded-pill">
        <Link to={ROUTES.data} onClick={showBannerDays}>
          {COPY.openData}
          <Icon name="chevron-right" />
        </Link>
      </Button>
      <h3 className="mt-2 truncate text-28 font-semibold tabular-nums">
        {COPY.sales(overview.sales)}
      </h3>
      <p className={cn('mt-0.5 text-13', TRENDS[overview.salesDelta?.trend ?? ''])}>
        {salesLine(overview.salesDelta)}
      </p>
      <dl className="mt-auto flex justify-between gap-3">
        {overview.stats.map(({ metric, value, delta }) => (
          <div key={metric}>
            <dt className="line-clamp-1 text-13 break-all text-ink-3">{STATS[metric]}</dt>
            {/* Figures are never truncated. If there is no room for the change next to a figure,
                it wraps to a hidden line. */}
            <dd className="flex h-6 flex-wrap items-baseline gap-x-1.5 overflow-hidden whitespace-nowrap tabular-nums">
              <span
                title={value}
                data-long={value.length > LONG_VALUE || undefined}
                className="text-16 font-semibold data-long:text-13"
              >
                {value}
              </span>
              <span aria-hidden className={cn('text-12', TRENDS[delta.trend])}>
                {delta.text}
              </span>
              <span className="sr-only">{spokenDelta(delta)}</span>
            </dd>
          </div>
        ))}
      </dl>
    </div>
  </Banner>
)

/** Makes the Data page show the same sales: of all campaigns, with the default attribution. */
function showBannerDays() {
  const { campaign, attribution } = useAdsViewStore.getInitialState()
  useAdsViewStore.setState({ range: BANNER_RANGE, campaign, attribution })
}

function salesLine(delta: Delta | null) {
  if (!delta) return COPY.salesNew
  return delta.d === 0 ? COPY.salesSame : COPY.salesChange(delta.text)
}

function spokenDelta({ cur, prev, d, text }: Delta) {
  if (cur === null || prev === null) return COPY.spoken.unknown
  if (d === 0) return COPY.spoken.same
  if (prev === 0) return COPY.spoken.first
  const size = text.replace(/^\S+\s/, '')
  return d > 0 ? COPY.spoken.up(size) : COPY.spoken.down(size)
}
