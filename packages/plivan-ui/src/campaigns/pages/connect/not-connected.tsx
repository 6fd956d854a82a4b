import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useEffect, useState } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { PageHead } from '../../../frame/page-head.tsx'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { CampaignsFrame } from '../campaigns-frame.tsx'
import { ConnectInBrowser, useConnectInBrowser } from './connect-in-browser.tsx'
import { ExampleAds } from './example-ads.tsx'
import { NeedDialog } from './need-dialog.tsx'

const COPY = CAMPAIGNS_COPY.first

const trackPress = (place: 'primary' | 'quiet', action: string) =>
  track('first_page_cta_clicked', { page: 'campaigns', place, action })

/** Tells what the page is for until Meta is connected, and then gives way by itself. */
export function NotConnected({ meta }: { meta: MetaConnection }) {
  const [asking, setAsking] = useState(false)
  const connecting = useConnectInBrowser({
    url: meta.manageUrl,
    action: 'connect',
    surface: 'campaigns_not_connected',
  })
  useEffect(() => track('first_page_viewed', { page: 'campaigns' }), [])

  return (
    <CampaignsFrame state="not-connected" metaStatus={meta.status}>
      <PageHead title={CAMPAIGNS_COPY.title} />
      <div className="grid grid-cols-[minmax(0,1fr)_minmax(0,1fr)] items-center gap-14 pt-10 max-[1000px]:grid-cols-1">
        <div className="flex flex-col items-start">
          <h2 className="text-28 font-semibold text-balance">{COPY.title}</h2>
          <ul className="mt-6 mb-8 flex flex-col gap-3.5">
            {COPY.points.map(({ icon, text }) => (
              <li key={icon} className="flex items-center gap-3 text-14 text-ink-2">
                <Icon name={icon} className="text-ink-3" />
                {text}
              </li>
            ))}
          </ul>
          <ConnectInBrowser
            connecting={connecting}
            label={COPY.cta}
            waitFor={COPY.inBrowser}
            size="lg"
            onPress={() => trackPress('primary', 'connect_meta')}
          />
          <Button
            variant="link"
            className="mt-4"
            onClick={() => {
              trackPress('quiet', 'what_you_need')
              setAsking(true)
            }}
          >
            {COPY.quiet}
          </Button>
        </div>
        <ExampleAds />
      </div>
      <NeedDialog
        open={asking}
        onClose={() => setAsking(false)}
        onConnect={() => connecting.open()}
      />
    </CampaignsFrame>
  )
}
