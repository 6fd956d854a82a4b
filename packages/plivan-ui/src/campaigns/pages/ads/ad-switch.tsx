import { useState } from 'react'
import { SwitchCell } from '../../../kit/tables/switch-cell.tsx'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'
import { SwitchDialog } from './switch-dialog.tsx'

const COPY = ARRANGE_COPY.switch

interface AdSwitchProps {
  ad: AdView
  data: CampaignsData
  /** True while the ad is being switched at Meta. */
  busy: boolean
}

/** Turns an ad on or off after a confirmation. The switch does not move until Meta has answered. */
export function AdSwitch({ ad, data, busy }: AdSwitchProps) {
  const [asking, setAsking] = useState(false)
  const [turnsOn, setTurnsOn] = useState(false)
  const busyWord = ad.isOn ? COPY.pausing : COPY.turningOn
  return (
    <>
      <SwitchCell
        label={COPY.label(ad.name)}
        title={ARRANGE_COPY.published.flip(ad.name, ad.isOn)}
        on={ad.isOn}
        {...(busy && { busy: busyWord })}
        onChange={() => {
          setTurnsOn(!ad.isOn)
          setAsking(true)
        }}
      />
      <SwitchDialog
        open={asking}
        ad={ad}
        turnsOn={turnsOn}
        data={data}
        onClose={() => setAsking(false)}
      />
    </>
  )
}
