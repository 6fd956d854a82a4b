import { type ReactNode, useRef } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { usePressGuard } from '../../../kit/layers/press-guard.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Table, Tbody } from '../../../kit/tables/table.tsx'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { usePublishPages } from '../card/publish-pages.ts'
import { SectionTop } from '../card/section-top.tsx'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { publishAndTell } from '../sending/publish-and-tell.ts'
import { useIsPublishing } from '../sending/publish-rows.ts'
import { JustPublishedRow, WIDE_ONLY } from './just-published-row.tsx'
import { publishedLine, type PublishedRow } from './published-rows.ts'

const COPY = PUBLISH_COPY.published

interface JustPublishedProps {
  adSet: AdSetView
  rows: readonly PublishedRow[]
  /** Why ads that are on do not spend anything yet, or empty if they do. */
  idle: string
  /** Shown next to "Clear", such as the button that turns all ads on. */
  actions?: ReactNode
  /** Renders two cells with the switch and the links of an ad. */
  controls?: (row: PublishedRow) => ReactNode
}

/** The outcome of the recently published ads, shown until the member clears it. */
export function JustPublished({ adSet, rows, idle, actions, controls }: JustPublishedProps) {
  const pages = usePublishPages()
  const { pending, publishing } = useCampaigns()
  const isPublishing = useIsPublishing(adSet.id)
  const list = pending.filter(({ adsetId }) => adsetId === adSet.id)
  const sent = new Set(rows.map(({ entry }) => entry.status === 'publishing' && entry.id))
  const own = list.filter(({ id }) => publishing.includes(id))
  const waiting = own.filter(({ id }) => !sent.has(id)).length
  const isClearing = useRef(false)
  // Each ad that moves here from the list above moves the switches of the others.
  const { region } = usePressGuard(`${list.length} ${rows.map(({ key }) => key).join()}`)
  if (rows.length === 0) return null

  async function clear() {
    if (isClearing.current) return
    isClearing.current = true
    const result = await campaigns().dismissBatches(adSet.id, [
      ...new Set(rows.map(({ batch }) => batch.id)),
    ])
    isClearing.current = false
    if (result.ok) toast.success(COPY.cleared)
    else if ('message' in result) {
      toast.warning(COPY.clearFailed(result.message), { source: 'published_clear' })
    }
  }

  async function retry({ entry }: PublishedRow) {
    const ok = await publishAndTell(adSet, [entry.id])
    track('ad_publish_retried', { is_upload: false, ok })
  }

  return (
    <section aria-label={COPY.title}>
      <SectionTop
        title={COPY.title}
        line={publishedLine(rows, waiting, idle)}
        actions={
          <>
            <Button variant="ghost" onClick={() => void clear()}>
              {COPY.clear}
            </Button>
            {actions}
          </>
        }
      />
      <div className="overflow-hidden rounded-14 bg-bg-3 shadow-card">
        <Table aria-label={COPY.title} className="table-fixed">
          <colgroup>
            <col />
            <col className={`w-40 @max-[1060px]/page:w-32 ${WIDE_ONLY}`} />
            <col className="w-37.5 @max-[1060px]/page:w-34 @max-[760px]/page:w-28" />
            <col className="w-32.5 @max-[1060px]/page:w-28" />
            <col className="w-86 @max-[1060px]/page:w-50 @max-[760px]/page:w-36" />
          </colgroup>
          <Tbody {...region}>
            {rows.map((row) => (
              <JustPublishedRow
                key={row.key}
                row={row}
                pages={pages}
                canRetry={list.some(({ id }) => id === row.entry.id)}
                isBusy={isPublishing}
                onRetry={() => retry(row)}
                controls={controls?.(row)}
              />
            ))}
          </Tbody>
        </Table>
      </div>
    </section>
  )
}
