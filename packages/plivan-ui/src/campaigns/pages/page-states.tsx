import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { track } from '../../core/analytics/track.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LoadNotice } from '../../kit/progress/load-notice.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { adsManagerUrl } from './ads-manager.ts'
import { CampaignsFrame } from './campaigns-frame.tsx'
import { ConnectInBrowser, useConnectInBrowser } from './connect/connect-in-browser.tsx'

interface WaitingProps {
  meta?: MetaConnection
  onRetry: () => void
}

/** What the page shows until it has the campaigns. */
export function Waiting({ meta, onRetry }: WaitingProps) {
  const slow = useSlow(true)
  return (
    <CampaignsFrame state={slow ? 'slow' : 'loading'} metaStatus={meta?.status} aria-busy>
      {/* As high as the head and the tabs that come, so that nothing moves then. */}
      <PageHead title={COPY.title} sub={<span className="block min-h-5" />} className="mb-3" />
      <Skeleton className="my-[5px] h-[30px] w-58" />
      {slow && <LoadNotice icon="clock" {...COPY.slow} onRetry={onRetry} className="mt-4" />}
      <Skeleton className="mt-4 h-8 w-58" />
      <Skeleton className="mt-3 h-96 rounded-14" />
    </CampaignsFrame>
  )
}

interface FailedProps extends WaitingProps {
  /** Goes along when the operator writes to our team. */
  code: string | null | undefined
}

export const Failed = ({ meta, onRetry, code }: FailedProps) => (
  <CampaignsFrame state="error" metaStatus={meta?.status}>
    <PageHead title={COPY.title} />
    <ErrorState
      {...COPY.failed}
      retryLabel={COPY.tryAgain}
      onRetry={onRetry}
      code={code ?? undefined}
      className="m-auto"
      actions={
        <OutLink href={adsManagerUrl(meta?.adAccountId)} icon="external" variant="ghost" size="sm">
          {COPY.adsManager}
        </OutLink>
      }
    />
  </CampaignsFrame>
)

/** Coming back to the window reads the connection again, so the page goes on by itself. */
export function MetaExpired({ meta }: { meta: MetaConnection }) {
  useEffect(() => track('meta_token_expired_shown', { surface: 'campaigns' }), [])
  const connecting = useConnectInBrowser({
    url: meta.manageUrl,
    action: 'reconnect',
    surface: 'campaigns_expired',
  })
  const { title, message, reconnect, inBrowser } = COPY.expired
  return (
    <CampaignsFrame state="expired" metaStatus={meta.status}>
      <PageHead title={COPY.title} />
      <Card padded role="alert" className="gap-4">
        <div className="flex items-center gap-3">
          <TileIcon tone="red">
            <Icon name="alert" />
          </TileIcon>
          <div>
            <div className="text-14 font-semibold">{title}</div>
            <div className="text-13 text-ink-3">{message}</div>
          </div>
        </div>
        <ConnectInBrowser connecting={connecting} label={reconnect} waitFor={inBrowser} />
      </Card>
    </CampaignsFrame>
  )
}
