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

/** The dialog lists up to this many ads by name and only counts the rest. */
const ASK_NAMED_MAX = 6

interface TurnOnAllDialogProps {
  data: CampaignsData
  adSetId: string
  /** The new ads that have never been on. */
  rows: readonly PublishedRow[]
  /** True if no ads are left to publish, so that turning on the new ones is the next step. */
  isNext: boolean
  onConfirm: (rows: readonly PublishedRow[]) => void
}

/** Turns on all new ads of an ad set after a confirmation. */
export function TurnOnAllDialog({ data, adSetId, rows, isNext, onConfirm }: TurnOnAllDialogProps) {
  const [asking, setAsking] = useState(false)
  /**
   * The ads that the dialog asks about. Does not change if colleagues publish or switch ads while
   * it is open.
   */
  const [asked, setAsked] = useState(rows)
  if (rows.length === 0 && !asking) return null

  function ask() {
    if (lockHolds('publish', 'ad_switch')) return
    setAsked(rows)
    setAsking(true)
  }

  return (
    <>
      <Button variant={isNext ? 'primary' : 'secondary'} onClick={ask}>
        <Icon name="play" />
        {COPY.turnOnAll}
      </Button>
      <TitledDialog
        open={asking}
        size="sm"
        title={COPY.allTitle(asked.length)}
        sub={<TurnOnWords data={data} adSetId={adSetId} ads={asked.length} />}
        onClose={() => setAsking(false)}
        onOpenAutoFocus={focusDialog}
      >
        <ul className="flex flex-col gap-2">
          {asked.slice(0, ASK_NAMED_MAX).map((row) => (
            <li key={row.key} className="flex items-center gap-3">
              <PublishedPicture row={row} />
              <span className="truncate text-14 font-medium">{row.ad?.name ?? row.entry.name}</span>
            </li>
          ))}
          {asked.length > ASK_NAMED_MAX && (
            <li className="text-13 text-ink-3">{COPY.more(asked.length - ASK_NAMED_MAX)}</li>
          )}
        </ul>
        <DialogFooter>
          <DialogClose asChild>
            <Button variant="ghost">{ARRANGE_COPY.cancel}</Button>
          </DialogClose>
          <DialogClose asChild>
            <Button variant="primary" onClick={() => onConfirm(asked)}>
              <Icon name="play" />
              {COPY.allConfirm(asked.length)}
            </Button>
          </DialogClose>
        </DialogFooter>
      </TitledDialog>
    </>
  )
}
