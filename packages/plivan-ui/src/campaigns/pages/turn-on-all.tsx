import { useId, useState } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { Button } from '../../kit/button.tsx'
import {
  Dialog,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusDialog,
} from '../../kit/dialog.tsx'
import { Icon } from '../../kit/icon.tsx'
import type { PublishedRow } from '../publish/published/published-rows.ts'
import { offAbove } from '../rows/publish-words.ts'
import type { CampaignsData } from '../state/campaigns-data.ts'
import { AdPicture } from './ad-picture.tsx'
import { ARRANGE_COPY } from './arrange-copy.ts'

const COPY = ARRANGE_COPY.published

/** The dialog names so many ads and counts the others. */
const ASK_NAMED_MAX = 6

interface TurnOnAllProps {
  data: CampaignsData
  adSetId: string
  /** The new ads that are still off. */
  rows: readonly PublishedRow[]
  onConfirm: () => void
}

/** Turns on all new ads of an ad set, after showing them. */
export function TurnOnAll({ data, adSetId, rows, onConfirm }: TurnOnAllProps) {
  const textId = useId()
  const [asking, setAsking] = useState(false)
  if (rows.length === 0) return null
  const above = offAbove(data, adSetId)

  return (
    <Dialog open={asking} onOpenChange={setAsking}>
      <Button onClick={() => lockHolds('publish', 'ad_switch') || setAsking(true)}>
        <Icon name="play" />
        {COPY.turnOnAll}
      </Button>
      <DialogContent size="sm" aria-describedby={textId} onOpenAutoFocus={focusDialog}>
        <DialogHeader>
          <DialogTitle>{COPY.allTitle(rows.length)}</DialogTitle>
          <DialogDescription asChild>
            <div id={textId} className="flex flex-col gap-2">
              {COPY.allSub}
              {(above.campaign || above.adSet) && (
                <span className="text-amber-text">
                  {ARRANGE_COPY.switch.offAbove(above, rows.length)}
                </span>
              )}
            </div>
          </DialogDescription>
        </DialogHeader>
        <ul className="flex flex-col gap-2">
          {rows.slice(0, ASK_NAMED_MAX).map(({ key, ad, entry }) => (
            <li key={key} className="flex items-center gap-3">
              <AdPicture ad={ad ?? { picture: null, kind: 'image' }} />
              <span className="truncate text-14 font-medium">{ad?.name ?? entry.name}</span>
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
      </DialogContent>
    </Dialog>
  )
}
