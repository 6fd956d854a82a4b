import { Link } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import { KpiStrip, KpiStripItem } from '../../../kit/charts/kpi-strip.tsx'
import { Card, CardHeader, CardTitle } from '../../../kit/layout/card.tsx'
import { List } from '../../../kit/tables/list.tsx'
import { useNow } from '../../../kit/watch/now.ts'
import { cn } from '../../../lib/cn.ts'
import { usd } from '../../../lib/figures.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { activityOf } from '../../rows/activity.ts'
import type { Review } from '../../rows/review.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { ActivityLine } from '../activity/activity-line.tsx'
import { ReviewCard } from './review-card.tsx'

const COPY = CAMPAIGNS_COPY.review

const LATELY = 7

interface SuggestionsTabProps {
  data: CampaignsData
  review: Review
}

/** Suggests which ads to turn on and which to pause. */
export function SuggestionsTab({ data, review }: SuggestionsTabProps) {
  const { turnOn, isReading, pause, toActOn, leakSpend } = review
  const { thresholds, currency } = data
  return (
    <div className="grid grid-cols-[minmax(0,1fr)_356px] items-start gap-3 @max-[1060px]/page:grid-cols-1">
      <div className="flex min-w-0 flex-col gap-3">
        <KpiStrip>
          <KpiStripItem label={COPY.toDecide} value={toActOn} />
          <KpiStripItem
            label={COPY.toTurnOn}
            value={<Count tone="text-green-text">{turnOn.length}</Count>}
          />
          <KpiStripItem
            label={COPY.toPause}
            value={<Count tone="text-red-text">{pause.length}</Count>}
          />
          <KpiStripItem label={COPY.leakSpend} value={usd(leakSpend, currency)} />
        </KpiStrip>
        <ReviewCard
          title={COPY.turnOn}
          reason={thresholds ? COPY.under(usd(thresholds.winner, currency)) : COPY.noLine}
          tone="text-green-text"
          ads={turnOn}
          empty={isReading ? COPY.turnOnReading : COPY.turnOnEmpty}
          data={data}
        />
        <ReviewCard
          title={COPY.pause}
          reason={thresholds ? COPY.over(usd(thresholds.leaker, currency)) : COPY.noLine}
          tone="text-red-text"
          ads={pause}
          empty={COPY.pauseEmpty}
          data={data}
        />
      </div>
      <RecentActivity data={data} />
    </div>
  )
}

const Count = ({ tone, children }: { tone: string; children: number }) => (
  <span className={cn(children > 0 && tone)}>{children}</span>
)

const RecentActivity = ({ data }: { data: CampaignsData }) => (
  <Card role="region" aria-label={COPY.lately}>
    <CardHeader>
      <CardTitle as="h2" className="flex-1 text-16">
        {COPY.lately}
      </CardTitle>
      <Link
        to={ROUTES.campaignsActivity}
        className="text-13 font-medium text-blue-text hover:underline"
      >
        {COPY.all}
      </Link>
    </CardHeader>
    <List>
      {activityOf(data, useNow())
        .slice(0, LATELY)
        .map((row) => (
          <ActivityLine key={row.id} row={row} data={data} />
        ))}
    </List>
  </Card>
)
