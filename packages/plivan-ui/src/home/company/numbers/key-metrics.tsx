import { Link } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import { HOME_RANGES } from '../../../data/entry/home-ranges.ts'
import { TOUR_ANCHORS } from '../../../frame/tour-anchors.ts'
import { KpiStrip, KpiStripItem } from '../../../kit/charts/kpi-strip.tsx'
import { Segmented } from '../../../kit/fields/segmented.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { COMPANY_COPY } from '../company-copy.ts'
import type { HomeAnalytics, HomeMetrics } from '../home-metrics.ts'
import { HomeSectionHead } from '../home-parts.tsx'

const COPY = COMPANY_COPY.numbers

/** The performance of the shop's ads over a range of days. Pressing a figure shows it in the chart. */
export function HomeKeyMetrics({ metrics }: { metrics: HomeMetrics }) {
  const { adapter, analytics, range, metric, status, error, errorCode } = metrics
  const loading = status === 'idle' || status === 'loading'
  return (
    <section data-tour-anchor={TOUR_ANCHORS.homeKeyMetrics}>
      <HomeSectionHead title={COPY.title} first>
        <span className="min-w-0 truncate text-13 text-ink-3">{analytics.vsLine}</span>
        <span className="ml-auto flex items-center gap-3">
          <Segmented
            size="sm"
            aria-label={COPY.range}
            options={HOME_RANGES.map(({ id, label }) => ({ value: id, label }))}
            value={range}
            onValueChange={(value) => {
              const chosen = HOME_RANGES.find(({ id }) => id === value)
              if (chosen) adapter.setRange(chosen.id)
            }}
          />
          <Link
            to={ROUTES.data}
            className="flex items-center gap-1 rounded-4 text-13 text-ink-2 transition-colors duration-micro hover:text-ink-1"
          >
            {COPY.openData}
            <Icon name="chevron-right" size={14} />
          </Link>
        </span>
      </HomeSectionHead>
      {status === 'error' ? (
        <ErrorState
          title={COPY.failed}
          message={error || COPY.failedLine}
          code={errorCode}
          retryLabel={COPY.retry}
          onRetry={() => void adapter.reload()}
        />
      ) : (
        <KpiStrip
          aria-label={loading ? COPY.loading : COPY.title}
          aria-busy={loading}
          className="@max-[932px]:grid @max-[932px]:grid-cols-3 @max-[420px]:grid-cols-1"
        >
          {analytics.kpis.map((kpi) => (
            <KpiStripItem
              key={kpi.metric}
              label={kpi.label}
              value={kpi.value}
              change={changeOf(kpi.delta)}
              title={COPY.chartIt(kpi.sub)}
              loading={loading}
              chosen={!loading && kpi.metric === metric}
              onChoose={() => adapter.setMetric(kpi.metric)}
              className="data-chosen:inset-ring-[1.5px] data-chosen:inset-ring-blue"
            />
          ))}
        </KpiStrip>
      )}
      {status === 'ready' && analytics.firstPartyNote && (
        <p role="status" className="mt-2 text-12 text-ink-3">
          {analytics.firstPartyNote}
        </p>
      )}
    </section>
  )
}

type Delta = HomeAnalytics['kpis'][number]['delta']

/** Removes the arrow from the text, because the strip draws its own. */
function changeOf({ d, text, trend }: Delta) {
  const by = text.replace(/^[↑↓] /, '')
  if (d === 0) return { by, word: '' }
  return { direction: d > 0 ? 'up' : 'down', by, good: trend === 'good', word: '' } as const
}
