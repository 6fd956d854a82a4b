import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { DialogClose, DialogFooter, focusDialog } from '../../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { usd } from '../../../lib/figures.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { AdPicture } from '../../ad-picture.tsx'
import { campaigns } from '../../entry/campaigns.ts'
import { costOf } from '../../entry/totals.ts'
import { whereOf } from '../../entry/where.ts'
import { switchesAnswered } from '../../operations/switch-reports.ts'
import { heldSwitchWords } from '../../operations/switched-ads-toast.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { TurnOnWords } from './turn-on-words.tsx'

const COPY = ARRANGE_COPY.switch

interface SwitchDialogProps {
  open: boolean
  ad: AdView
  /**
   * Whether the dialog asks to turn the ad on. Does not change if a colleague switches the ad while
   * the dialog is open.
   */
  turnsOn: boolean
  data: CampaignsData
  onClose: () => void
}

/** Asks for confirmation before an ad is turned on or paused. */
export function SwitchDialog({ open, ad, turnsOn, data, onClose }: SwitchDialogProps) {
  // The table may cover only a few days, which is too little to judge the cost per purchase.
  const { totals } = data.ads.find(({ id }) => id === ad.id) ?? ad
  const cost = costOf(totals)
  return (
    <TitledDialog
      open={open}
      size="sm"
      title={turnsOn ? COPY.onTitle : COPY.pauseTitle}
      sub={turnsOn ? <TurnOnWords data={data} adSetId={ad.adsetId} ads={1} /> : COPY.pauseSub}
      onClose={onClose}
      onOpenAutoFocus={focusDialog}
    >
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
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{ARRANGE_COPY.cancel}</Button>
        </DialogClose>
        <DialogClose asChild>
          <Button variant="primary" onClick={() => void flip(ad, turnsOn)}>
            <Icon name={turnsOn ? 'play' : 'pause'} />
            {turnsOn ? COPY.turnOn : COPY.pause}
          </Button>
        </DialogClose>
      </DialogFooter>
    </TitledDialog>
  )
}

async function flip({ id }: AdView, on: boolean) {
  const wish = { adId: id, on }
  // Without a paid plan, the operator can still pause ads.
  if (wish.on && lockHolds('publish', 'ad_switch')) return
  const outcome = await campaigns().switchAds([wish])
  for (const report of switchesAnswered([wish], outcome, 'ad_switch')) {
    track('ad_status_changed', report)
  }
  showResult(outcome.result, 'ad_switch', {
    what: heldSwitchWords(outcome),
    again: async () => (await campaigns().switchAds([wish])).result,
  })
}
