import { useId } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { Button } from '../../kit/button.tsx'
import {
  Dialog,
  DialogBody,
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  focusDialog,
} from '../../kit/dialog.tsx'
import { Icon } from '../../kit/icon.tsx'
import { usd } from '../../lib/figures.ts'
import { costOf } from '../entry/totals.ts'
import { showResult } from '../operations/show-result.ts'
import { switchAds } from '../operations/switch-ads.ts'
import { switchesAnswered } from '../operations/switch-reports.ts'
import { offAbove } from '../rows/publish-words.ts'
import { whereOf } from '../rows/where.ts'
import type { AdView, CampaignsData } from '../state/campaigns-data.ts'
import { AdPicture } from './ad-picture.tsx'
import { ARRANGE_COPY } from './arrange-copy.ts'

const COPY = ARRANGE_COPY.switch

interface SwitchDialogProps {
  open: boolean
  ad: AdView
  data: CampaignsData
  onClose: () => void
}

/** Asks before an ad is turned on or paused. */
export function SwitchDialog({ open, ad, data, onClose }: SwitchDialogProps) {
  const textId = useId()
  const turnsOn = !ad.isOn
  const above = offAbove(data, ad.adsetId)
  const cost = costOf(ad.totals)
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <DialogContent size="sm" aria-describedby={textId} onOpenAutoFocus={focusDialog}>
        <DialogHeader>
          <DialogTitle>{turnsOn ? COPY.onTitle : COPY.pauseTitle}</DialogTitle>
        </DialogHeader>
        <DialogBody className="gap-4">
          <DialogDescription asChild>
            <div id={textId} className="-mt-4 flex flex-col gap-2">
              {turnsOn ? COPY.onSub : COPY.pauseSub}
              {turnsOn && (above.campaign || above.adSet) && (
                <span className="text-amber-text">{COPY.offAbove(above)}</span>
              )}
            </div>
          </DialogDescription>
          <div className="flex items-center gap-3 rounded-md bg-glass-1 p-3">
            <AdPicture ad={ad} size="review" />
            <div className="min-w-0 flex-1">
              <div className="truncate text-14 font-semibold">{ad.name}</div>
              <div className="truncate text-12 text-ink-3">{whereOf(data, ad).text}</div>
            </div>
            {cost !== null && cost > 0 && (
              <div className="text-right">
                <div className="text-15 font-semibold tabular-nums">{usd(cost, data.currency)}</div>
                <div className="text-12 text-ink-3">{COPY.perPurchase}</div>
              </div>
            )}
          </div>
        </DialogBody>
        <DialogFooter>
          <DialogClose asChild>
            <Button variant="ghost">{ARRANGE_COPY.cancel}</Button>
          </DialogClose>
          <DialogClose asChild>
            <Button variant="primary" onClick={() => void flip(ad)}>
              <Icon name={turnsOn ? 'play' : 'pause'} />
              {turnsOn ? COPY.turnOn : COPY.pause}
            </Button>
          </DialogClose>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}

async function flip({ id, name, campaignId, isOn }: AdView) {
  const target = { id, name, campaignId, on: !isOn }
  // Whoever has no plan may still stop what spends money.
  if (target.on && lockHolds('publish', 'ad_switch')) return
  const outcome = await switchAds([target])
  for (const report of switchesAnswered([target], outcome, 'ad_switch')) {
    track('ad_status_changed', report)
  }
  showResult(outcome.result, 'ad_switch')
}
