import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useState } from 'react'
import { AdsVisual } from '../../../frame/first-pages/ads-visual.tsx'
import {
  FirstPage,
  FirstPageQuiet,
  trackFirstPageCta,
} from '../../../frame/first-pages/first-page.tsx'
import { FIRST_RUN_COPY } from '../../../frame/first-pages/first-run-copy.ts'
import { PageHead } from '../../../frame/page-head.tsx'
import { WhatYouNeedDialog } from '../../../settings/entry/what-you-need-dialog.tsx'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { CampaignsFrame } from '../campaigns-frame.tsx'
import { ConnectInBrowser, useConnectInBrowser } from './connect-in-browser.tsx'

const COPY = FIRST_RUN_COPY.campaigns

/** Explains what the page is for. Disappears once Meta is connected. */
export function NotConnected({ meta }: { meta: MetaConnection }) {
  const [asking, setAsking] = useState(false)
  const connecting = useConnectInBrowser({
    url: meta.manageUrl,
    action: 'connect',
    surface: 'campaigns_not_connected',
  })
  return (
    <CampaignsFrame
      state="not-connected"
      metaStatus={meta.status}
      className="flex min-h-full flex-col"
    >
      <FirstPage
        page="campaigns"
        head={<PageHead title={CAMPAIGNS_COPY.title} />}
        kicker={COPY.kicker}
        title={COPY.title}
        points={COPY.points}
        visual={<AdsVisual />}
        primary={
          <ConnectInBrowser
            connecting={connecting}
            label={COPY.cta}
            waitFor={CAMPAIGNS_COPY.connectInBrowser}
            size="lg"
            onPress={() => trackFirstPageCta('campaigns', 'primary', 'connect_meta')}
          />
        }
        quiet={
          <FirstPageQuiet
            onClick={() => {
              trackFirstPageCta('campaigns', 'quiet', 'what_you_need')
              setAsking(true)
            }}
          >
            {COPY.quiet}
          </FirstPageQuiet>
        }
      />
      <WhatYouNeedDialog
        open={asking}
        onClose={() => setAsking(false)}
        onConnect={() => connecting.open()}
      />
    </CampaignsFrame>
  )
}
