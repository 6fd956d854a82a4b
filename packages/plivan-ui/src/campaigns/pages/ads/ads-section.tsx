import { Button } from '../../../kit/buttons/button.tsx'
import { type DatePreset, DateRange } from '../../../kit/filters/date-range.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { SectionHead } from '../../../kit/layout/section.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { usd } from '../../../lib/figures.ts'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import { TREE_RANGE } from '../../entry/meta-tree.ts'
import { adRows } from '../../rows/ad-rows.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { AdsTable } from './ads-table.tsx'

const RANGES: readonly DatePreset[] = [
  { value: 'today', label: 'Today' },
  { value: 'last_7d_and_today', label: COPY.lastDays(7) },
  { value: TREE_RANGE, label: COPY.lastDays(30) },
  { value: 'last_90d_and_today', label: COPY.lastDays(90) },
]

/** The ads of an ad set, with their figures for the selected date range. */
export function AdsSection({ data, adSetId }: { data: CampaignsData; adSetId: string }) {
  const { adSetRange, rangeAds, rangeStatus, rangeErrorCode, switching } = useCampaigns()
  const { thresholds, currency } = data
  const ads = rangeAds && rangeAds.filter(({ adsetId }) => adsetId === adSetId)

  return (
    <>
      <SectionHead
        first
        title={COPY.adSet.section}
        meta={ads?.length}
        right={
          <DateRange
            label={COPY.adSet.days}
            presets={RANGES}
            value={adSetRange}
            onChange={(value) => typeof value === 'string' && campaigns().setAdSetRange(value)}
          >
            <Button size="sm">
              {RANGES.find(({ value }) => value === adSetRange)?.label}
              <Icon name="chevron-down" />
            </Button>
          </DateRange>
        }
      />
      {thresholds && (
        <p className="-mt-2.5 mb-3 text-13 text-ink-3">
          {COPY.adSet.lines(usd(thresholds.winner, currency), usd(thresholds.leaker, currency))}
        </p>
      )}
      {!ads && rangeStatus === 'error' ? (
        <ErrorState
          retryLabel={COPY.tryAgain}
          title={COPY.adSet.failed}
          message={COPY.failed.message}
          onRetry={() => void campaigns().reload()}
          code={rangeErrorCode ?? undefined}
        />
      ) : (
        <AdsTable data={data} ads={ads && adRows(ads)} switching={switching} />
      )}
    </>
  )
}
