import { useState } from 'react'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { DialogClose, DialogFooter, focusDialog } from '../../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { PublishedPicture } from '../../publish/published/published-picture.tsx'
import type { PublishedRow } from '../../publish/published/published-rows.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { TurnOnWords } from '../ads/turn-on-words.tsx'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.published

/** The dialog names so many ads and counts the others. */
const ASK_NAMED_MAX = 6

interface TurnOnAllProps {
  data: CampaignsData
  adSetId: string
  /** The new ads that are still off. */
  rows: readonly PublishedRow[]
  /** Nothing waits to be published, so this is what there is to do. */
  isNext: boolean
  onConfirm: () => void
}

/** Turns on all new ads of an ad set, after showing them. */
export function TurnOnAll({ data, adSetId, rows, isNext, onConfirm }: TurnOnAllProps) {
  const [asking, setAsking] = useState(false)
  if (rows.length === 0) return null
  return (
    <>
      <Button
        variant={isNext ? 'primary' : 'secondary'}
        onClick={() => lockHolds('publish', 'ad_switch') || setAsking(true)}
      >
        <Icon name="play" />
        {COPY.turnOnAll}
      </Button>
      <TitledDialog
        open={asking}
        size="sm"
        title={COPY.allTitle(rows.length)}
        sub={<TurnOnWords data={data} adSetId={adSetId} ads={rows.length} />}
        onClose={() => setAsking(false)}
        onOpenAutoFocus={focusDialog}
      >
        <ul className="flex flex-col gap-2">
          {rows.slice(0, ASK_NAMED_MAX).map((row) => (
            <li key={row.key} className="flex items-center gap-3">
              <PublishedPicture row={row} />
              <span className="truncate text-14 font-medium">{row.ad?.name ?? row.entry.name}</span>
            </li>
          ))}
          {rows.length > ASK_NAMED_MAX && (
            <li className="text-13 text-ink-3">{COPY.more(rows.length - ASK_NAMED_MAX)}</li>
          )}
        </ul>
        <DialogFooter>
          <DialogClose asChild>
            <Button variant="ghost">{ARRANGE_COPY.cancel}</Button>
          </DialogClose>
          <DialogClose asChild>
            <Button variant="primary" onClick={onConfirm}>
              <Icon name="play" />
              {COPY.allConfirm(rows.length)}
            </Button>
          </DialogClose>
        </DialogFooter>
      </TitledDialog>
    </>
  )
}
