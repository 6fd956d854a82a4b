import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { numberOf, textOf } from '../../../work/results/json-fields.ts'
import { INSIGHTS_COPY as COPY } from './insights-copy.ts'
import { MetaAdsTable } from './meta-ads-table.tsx'
import { metaAdRows } from './meta-ads.ts'
import { MetaBoard } from './meta-board.tsx'
import { formatTaskDay, metricColumns } from './metrics.ts'

/** The best ads answer most questions. The others follow on request. */
const ROWS_SHOWN = 5

/** The answer to a question about the account's ads: which of them did best, and their figures. */
export function MetaInsights({ result }: { result: JsonObject }) {
  const [isWhole, setIsWhole] = useState(false)
  const rows = metaAdRows(result)
  const shown = isWhole ? rows : rows.slice(0, ROWS_SHOWN)
  const ranking = textOf(result.metric)
  const currency = textOf(result.currency)
  const dayOf = (day: string | null) => formatTaskDay(day ?? '') || '-'
  return (
    <div data-slot="meta-insights" className="flex min-w-0 flex-col gap-4">
      {rows.length > 0 && <MetaBoard rows={rows} shown={shown} currency={currency} />}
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
        <MetaAdsTable rows={shown} columns={metricColumns(rows, ranking)} currency={currency} />
      ) : (
        <p>{COPY.noAds}</p>
      )}
      {rows.length > ROWS_SHOWN && (
        <Button
          variant="ghost"
          size="sm"
          className="self-start"
          onClick={() => setIsWhole(!isWhole)}
        >
          {isWhole ? COPY.fewer(ROWS_SHOWN) : COPY.all(rows.length)}
        </Button>
      )}
    </div>
  )
}
