import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { track } from '../../core/analytics/track.ts'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { reloadConnections } from '../../settings/entry/connections.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { ConnectInBrowser, useConnectInBrowser } from '../pages/connect/connect-in-browser.tsx'

const COPY = CAMPAIGNS_COPY.expired

/** The page that shows the notice, as named in product events. */
type Surface = 'campaigns' | 'home'

/**
 * Whether Meta no longer accepts the shop's access, according to the connection or to `errorCode`,
 * the error of the page's own request.
 */
export function useMetaExpired(
  surface: Surface,
  meta: Pick<MetaConnection, 'status'> | undefined,
  errorCode: string | null | undefined,
) {
  const refused = errorCode === 'META_TOKEN_REJECTED'
  const isExpired = refused || meta?.status === 'invalid'
  useEffect(() => {
    // Updates the rail and the settings, which show the expired connection too.
    if (refused) void reloadConnections()
  }, [refused])
  useEffect(() => {
    if (isExpired) track('meta_token_expired_shown', { surface })
  }, [isExpired, surface])
  return isExpired
}

interface MetaExpiredNoticeProps {
  /** The service's web page for connecting Meta. */
  url: string
  surface: Surface
}

/**
 * The connection is read again when the window regains focus, so the notice disappears once Meta is
 * connected.
 */
export function MetaExpiredNotice({ url, surface }: MetaExpiredNoticeProps) {
  const connecting = useConnectInBrowser({
    url,
    action: 'reconnect',
    surface: `${surface}_expired`,
  })
  return (
    <Card padded role="alert" className="gap-4">
      <div className="flex items-center gap-3">
        <TileIcon tone="red">
          <Icon name="alert" />
        </TileIcon>
        <div>
          <div className="text-14 font-semibold">{COPY.title}</div>
          <div className="text-13 text-ink-3">{COPY.message}</div>
        </div>
      </div>
      <ConnectInBrowser connecting={connecting} label={COPY.reconnect} waitFor={COPY.inBrowser} />
    </Card>
  )
}
