import { useState } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { DataTable } from '../../../kit/tables/data-table.tsx'
import { SelectionBar } from '../../../kit/tables/selection-bar.tsx'
import { useNow } from '../../../kit/watch/now.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { useIsDeleting } from '../../operations/delete-ads.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { useTableSize } from '../use-table-size.ts'
import { adColumns } from './ad-columns.tsx'
import { CopyAdDialog } from './copy-ad-dialog.tsx'
import { DeleteAdsDialog } from './delete-ads-dialog.tsx'
import { PlacementsDialog } from './placements-dialog.tsx'

const COPY = ARRANGE_COPY.ads

const NONE: ReadonlySet<string> = new Set()

interface AdsTableProps {
  data: CampaignsData
  /** Null while the ads are loading. */
  ads: readonly AdView[] | null
  /** The ads that are being turned on or off at Meta. */
  switching: readonly string[]
}

/** A table of ads that can be switched, previewed, copied and deleted. */
export function AdsTable({ data, ads, switching }: AdsTableProps) {
  const [ticked, setTicked] = useState(NONE)
  /** The ads that Meta did not delete because they are still running. */
  const [running, setRunning] = useState(NONE)
  const [shown, setShown] = useState<AdView | null>(null)
  const [copied, setCopied] = useState<AdView | null>(null)
  const [asked, setAsked] = useState<readonly AdView[] | null>(null)
  const isDeleting = useIsDeleting()
  const now = useNow()
  const { frame, size } = useTableSize()
  const picked = (ads ?? []).filter(({ id }) => ticked.has(id))

  async function remove(chosen: readonly AdView[]) {
    setAsked(null)
    const { result, deletedIds, activeIds } = await campaigns().deleteAds(
      chosen.map(({ id }) => id),
    )
    track('ads_deleted', {
      requested: chosen.length,
      deleted: deletedIds.length,
      refused_delivering: activeIds.length,
      ok: result.ok,
    })
    showResult(result, 'ads_delete')
    setRunning(new Set(activeIds))
    // The remaining ads stay ticked, so that the next click deletes them.
    const done = new Set([...deletedIds, ...activeIds])
    setTicked((now) => new Set([...now].filter((id) => !done.has(id))))
  }

  const actions = {
    onPlacements: setShown,
    onCopy: setCopied,
    onDelete: (ad: AdView) => setAsked([ad]),
  }
  return (
    <div ref={frame}>
      <DataTable
        label={CAMPAIGNS_COPY.adSet.section}
        columns={adColumns({ data, now, running, switching, actions, size })}
        rows={ads ?? undefined}
        nameOf={({ name }) => name}
        ticks={{ ticked, onChange: setTicked }}
        rowHeight={56}
        message={ads && CAMPAIGNS_COPY.adSet.empty}
        className={picked.length > 0 ? 'mb-16' : ''}
      />
      {picked.length > 0 && (
        <SelectionBar
          label={COPY.pickedLabel}
          count={COPY.picked(picked.length)}
          onClear={() => setTicked(NONE)}
        >
          <Button size="sm" variant="ghost" onClick={() => setTicked(NONE)}>
            {COPY.clear}
          </Button>
          <Button
            size="sm"
            variant="danger"
            disabled={isDeleting}
            aria-busy={isDeleting}
            onClick={() => setAsked(picked)}
          >
            <Icon name="trash" />
            {COPY.remove}
          </Button>
        </SelectionBar>
      )}
      <PlacementsDialog ad={shown} data={data} onClose={() => setShown(null)} />
      <CopyAdDialog ad={copied} data={data} onClose={() => setCopied(null)} />
      <DeleteAdsDialog
        ads={asked}
        busy={isDeleting}
        onCancel={() => setAsked(null)}
        onConfirm={() => void (asked && remove(asked))}
      />
    </div>
  )
}
