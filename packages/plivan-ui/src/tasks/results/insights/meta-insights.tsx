import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { numberOf, textOf } from '../../../work/results/json-fields.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import { MetaAdsTable } from './meta-ads-table.tsx'
import { metaAdRows } from './meta-ads.ts'
import { MetaBoard } from './meta-board.tsx'
import { formatTaskDay, metricColumns } from './metrics.ts'

/** The answer to a question about the account's ads: which of them did best, and their figures. */
export function MetaInsights({ result }: { result: JsonObject }) {
  const rows = metaAdRows(result)
  const ranking = textOf(result.metric)
  const currency = textOf(result.currency)
  const dayOf = (day: string | null) => formatTaskDay(day ?? '') || '-'
  return (
    <div data-slot="meta-insights" className="flex min-w-0 flex-col gap-4">
      {rows.length > 0 && <MetaBoard rows={rows} currency={currency} />}
      <p className="text-12 text-ink-3">
        {COPY.summary(
          rows.length,
          numberOf(result.considered) ?? rows.length,
          ranking === null ? '-' : COPY.metric(ranking),
          dayOf(textOf(result.since)),
          dayOf(textOf(result.until)),
        )}
      </p>
      {rows.length > 0 ? (
        <MetaAdsTable rows={rows} columns={metricColumns(rows, ranking)} currency={currency} />
      ) : (
        <p>{COPY.noAds}</p>
      )}
    </div>
  )
}
