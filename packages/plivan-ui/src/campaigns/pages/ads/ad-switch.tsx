import { useState } from 'react'
import { SwitchCell } from '../../../kit/tables/switch-cell.tsx'
import { useSwitching } from '../../operations/switch-ads.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { SwitchDialog } from './switch-dialog.tsx'

const COPY = ARRANGE_COPY.switch

/** Turns an ad on or off after asking. It stays as it is until Meta has answered. */
export function AdSwitch({ ad, data }: { ad: AdView; data: CampaignsData }) {
  const [asking, setAsking] = useState(false)
  const busy = useSwitching(({ ids }) => ids.includes(ad.id))
  const busyWord = ad.isOn ? COPY.pausing : COPY.turningOn
  return (
    <>
      <SwitchCell
        label={COPY.label(ad.name)}
        on={ad.isOn}
        {...(busy && { busy: busyWord })}
        onChange={() => setAsking(true)}
      />
      <SwitchDialog open={asking} ad={ad} data={data} onClose={() => setAsking(false)} />
    </>
  )
}
