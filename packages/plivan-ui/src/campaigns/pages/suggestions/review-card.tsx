import { Link } from 'react-router'
import { Card, CardHeader, CardTitle } from '../../../kit/layout/card.tsx'
import { List } from '../../../kit/tables/list.tsx'
import { ListRow } from '../../../kit/tables/row.tsx'
import { cn } from '../../../lib/cn.ts'
import { usd } from '../../../lib/figures.ts'
import { AdPicture } from '../../ad-picture.tsx'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { useCampaigns } from '../../entry/campaigns.ts'
import { whereOf } from '../../entry/where.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { AdSwitch } from '../ads/ad-switch.tsx'
import { costWords } from '../groups/campaign-columns.tsx'

const COPY = CAMPAIGNS_COPY.review

interface ReviewCardProps {
  title: string
  /** Why the ads need a decision. */
  reason: string
  tone: string
  ads: readonly AdView[]
  empty: string
  data: CampaignsData
}

/** Ads that need the same decision, sorted by spend. */
export const ReviewCard = ({ title, reason, tone, ads, empty, data }: ReviewCardProps) => {
  const { switching } = useCampaigns()
  return (
    <Card role="region" aria-label={title}>
      <CardHeader>
        <CardTitle as="h2" className="text-16">
          {title}
        </CardTitle>
        <span className="text-13 text-ink-3">{reason}</span>
      </CardHeader>
      {ads.length === 0 ? (
        <p className="px-(--card-pad) pt-2 pb-(--card-pad) text-14 text-ink-3">{empty}</p>
      ) : (
        <List>
          {ads.map((ad) => (
            <ReviewLine
              key={ad.id}
              ad={ad}
              tone={tone}
              data={data}
              busy={switching.includes(ad.id)}
            />
          ))}
        </List>
      )}
    </Card>
  )
}

type ReviewLineProps = { ad: AdView; tone: string; data: CampaignsData; busy: boolean }

function ReviewLine({ ad, tone, data, busy }: ReviewLineProps) {
  const { text, route } = whereOf(data, ad)
  const { orders, spend } = ad.totals
  return (
    <ListRow
      className="min-h-21"
      leading={<AdPicture ad={ad} size="review" />}
      title={ad.name}
      sub={
        <Link to={route} className="hover:text-ink-1">
          {text}
        </Link>
      }
    >
      <dl className="flex shrink-0 gap-2 @max-[660px]/page:gap-0">
        <Figure label={COPY.perPurchase} tone={tone}>
          {costWords(ad.totals, data.currency)}
        </Figure>
        <Figure label={COPY.purchases(orders)}>{orders.toLocaleString('en-US')}</Figure>
        <Figure label={COPY.spent}>{usd(spend, data.currency)}</Figure>
      </dl>
      <span className="flex w-28 shrink-0 items-center justify-end gap-2.5 @max-[660px]/page:w-10">
        {!busy && (
          <span
            aria-hidden
            className={cn(
              'text-13 @max-[660px]/page:hidden',
              ad.isOn ? 'text-blue-text' : 'text-ink-3',
            )}
          >
            {ad.isOn ? CAMPAIGNS_COPY.on : CAMPAIGNS_COPY.off}
          </span>
        )}
        <AdSwitch ad={ad} data={data} busy={busy} />
      </span>
    </ListRow>
  )
}

type FigureProps = { label: string; tone?: string; children: string }

const Figure = ({ label, tone, children }: FigureProps) => (
  <div className="flex w-21 flex-col-reverse text-right @max-[660px]/page:w-20">
    <dt className="text-12 text-ink-3">{label}</dt>
    <dd className={cn('text-15 font-semibold tabular-nums', tone)}>{children}</dd>
  </div>
)
