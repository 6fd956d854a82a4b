import { useRef, useState } from 'react'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { track } from '../../../core/analytics/track.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import type { SwitchWish } from '../../operations/switch-ads.ts'
import { useSwitchQueue } from '../../operations/switch-queue.ts'
import { switchesAnswered } from '../../operations/switch-reports.ts'
import { heldSwitchWords } from '../../operations/switched-ads-toast.ts'
import { JustPublished } from '../../publish/published/just-published.tsx'
import type { PublishedRow } from '../../publish/published/published-rows.ts'
import { offAbove } from '../../rows/publish-words.ts'
import type { AdSetView, AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { PlacementsDialog } from '../ads/placements-dialog.tsx'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { LinkCell } from './link-cell.tsx'
import { LiveCell } from './live-cell.tsx'
import { TurnOnAllDialog } from './turn-on-all.tsx'

interface PublishedAdsProps {
  data: CampaignsData
  adSet: AdSetView
  rows: readonly PublishedRow[]
}

/** The ads that were just published, ready to be checked and turned on. */
export function PublishedAds({ data, adSet, rows }: PublishedAdsProps) {
  const [shown, setShown] = useState<AdView | null>(null)
  const turnedOnTogether = useRef(false)
  const { pending } = useCampaigns()
  const { wanted, sending, set, flush } = useSwitchQueue(send)

  async function send(wishes: readonly SwitchWish[]) {
    const from = turnedOnTogether.current ? 'turn_on_all' : 'just_published_switch'
    turnedOnTogether.current = false
    const outcome = await campaigns().switchAds(wishes)
    for (const report of switchesAnswered(wishes, outcome, from)) {
      track('ad_status_changed', report)
    }
    showResult(outcome.result, 'published_switch', {
      what: heldSwitchWords(outcome),
      again: async () => (await campaigns().switchAds(wishes)).result,
    })
  }

  const isOn = ({ adId, live }: PublishedRow) => (adId ? (wanted.get(adId) ?? live) : false)

  function turnOn(off: readonly PublishedRow[]) {
    turnedOnTogether.current = true
    for (const { adId, live } of off) if (adId) set(adId, true, live)
    void flush()
  }

  const off = rows.filter((row) => row.adId && !isOn(row) && !row.hasRun)
  const above = offAbove(data, adSet.id)
  const on = rows.filter(({ live }) => live).length
  return (
    <>
      <JustPublished
        adSet={adSet}
        rows={rows}
        idle={above.campaign || above.adSet ? ARRANGE_COPY.switch.offAbove(above, on) : ''}
        actions={
          <TurnOnAllDialog
            data={data}
            adSetId={adSet.id}
            rows={off}
            isNext={pending.every(({ adsetId }) => adsetId !== adSet.id)}
            onConfirm={turnOn}
          />
        }
        controls={(row) => (
          <>
            <LiveCell
              row={row}
              on={isOn(row)}
              isSending={row.adId !== null && sending.has(row.adId)}
              onFlip={(on) => {
                // Without a paid plan, the operator can still pause ads.
                if (!row.adId || (on && lockHolds('publish', 'ad_switch'))) return
                set(row.adId, on, row.live)
              }}
            />
            <LinkCell ad={row.ad} onPlacements={setShown} />
          </>
        )}
      />
      <PlacementsDialog ad={shown} data={data} onClose={() => setShown(null)} />
    </>
  )
}
