import type { TableColumn } from '../../../kit/tables/data-table-column.ts'
import { cn } from '../../../lib/cn.ts'
import { fx, money2 } from '../../../lib/figures.ts'
import { AdPicture } from '../../ad-picture.tsx'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import { costOf, returnOf } from '../../entry/totals.ts'
import { lifeWords, shownCostTone } from '../../rows/ad-rows.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import type { TableSize } from '../use-table-size.ts'
import { type AdActions, AdMenu } from './ad-menu.tsx'
import { AdSwitch } from './ad-switch.tsx'

const TONES = { good: 'text-green-text', bad: 'text-red-text' }

const WIDTHS = {
  wide: { status: 148, spend: 112, purchases: 112, roas: 104, cost: 156 },
  small: { status: 124, spend: 92, purchases: 96, roas: 76, cost: 140 },
  tight: { status: 92, spend: 88, purchases: 92, roas: 68, cost: 120 },
}

interface ColumnsInput {
  data: CampaignsData
  now: number
  /** Ads that could not be deleted because they are still running. */
  running: ReadonlySet<string>
  switching: readonly string[]
  actions: AdActions
  size: TableSize
}

export function adColumns({
  data,
  now,
  running,
  switching,
  actions,
  size,
}: ColumnsInput): TableColumn<AdView>[] {
  const widths = WIDTHS[size]
  const isTight = size === 'tight'
  return [
    {
      id: 'name',
      head: COPY.columns.ad,
      cell: (ad) => (
        <span className="flex min-w-0 items-center gap-3">
          <AdPicture ad={ad} />
          <span className="min-w-0">
            <span className="block truncate font-medium">{ad.name}</span>
            {running.has(ad.id) && ad.isOn ? (
              <span className="block truncate text-12 text-amber-text">
                {ARRANGE_COPY.ads.stillRuns}
              </span>
            ) : (
              <span className="block truncate text-12 text-ink-3">{lifeWords(ad, data, now)}</span>
            )}
          </span>
        </span>
      ),
      sortBy: ({ name }) => name,
    },
    {
      id: 'status',
      head: COPY.columns.status,
      width: widths.status,
      cell: (ad) => <AdSwitch ad={ad} data={data} busy={switching.includes(ad.id)} />,
    },
    {
      id: 'spend',
      head: COPY.columns.spend,
      width: widths.spend,
      num: true,
      cell: ({ totals }) => money2(totals.spend, data.currency),
      sortBy: ({ totals }) => totals.spend,
    },
    {
      id: 'purchases',
      head: COPY.columns.purchases,
      width: widths.purchases,
      num: true,
      cell: ({ totals }) => totals.orders.toLocaleString('en-US'),
      sortBy: ({ totals }) => totals.orders,
    },
    {
      id: 'roas',
      head: COPY.columns.roas,
      hint: COPY.columns.roasHint,
      width: widths.roas,
      num: true,
      cell({ totals }) {
        const value = returnOf(totals)
        return value === null ? COPY.none : fx(value)
      },
      sortBy: ({ totals }) => returnOf(totals),
    },
    {
      id: 'cost',
      head: isTight ? COPY.columns.costShort : COPY.columns.cost,
      hint: isTight ? COPY.columns.cost : undefined,
      width: widths.cost,
      num: true,
      cell(ad) {
        const cost = costOf(ad.totals)
        const tone = shownCostTone(ad, data)
        return (
          <span className={cn('text-right', tone && TONES[tone])}>
            <span className="block font-medium">
              {cost === null ? COPY.none : money2(cost, data.currency)}
            </span>
            {tone && <span className="block text-12">{COPY.adSet[tone]}</span>}
          </span>
        )
      },
      sortBy: ({ totals }) => costOf(totals),
    },
    { id: 'more', head: '', width: 48, cell: (ad) => <AdMenu ad={ad} actions={actions} /> },
  ]
}
