import type { MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { PageBack } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { Banner } from '../../kit/layout/banner.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { PlatformMark } from '../../kit/look/platform-mark.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { metaPublishSoon } from '../entry/connections.ts'
import { trackConnectionAction } from '../entry/track-connection.ts'
import { LoadError } from '../parts/load-error.tsx'
import { SettingsView } from '../parts/settings-view.tsx'
import { CheckCard } from './check-card.tsx'
import { DisconnectMeta } from './disconnect-meta.tsx'
import { META_COPY } from './meta-copy.ts'
import { readMetaLink, useMetaLinkStore } from './meta-link-store.ts'
import { reconnectReason, manageSubOf } from './meta-link.ts'

const COPY = META_COPY.manage

/** How often to poll a check that is still running on the server. */
const CHECK_POLL_MS = 3000

/** The Meta assets that the shop uses, and whether the connection works. */
export function SettingsMeta() {
  const { link, status, error, errorCode } = useMetaLinkStore()
  useEffect(() => void readMetaLink(), [])
  const isChecking = link?.lastCheck?.rows.some((row) => row.status === 'run')
  useEffect(() => {
    if (!isChecking) return
    const timer = setInterval(() => void readMetaLink(), CHECK_POLL_MS)
    return () => clearInterval(timer)
  }, [isChecking])

  function content() {
    if (link) return <Linked link={link} />
    if (status === 'ready') return <NotLinked />
    if (status === 'error') {
      return (
        <LoadError
          title={COPY.loadFailed}
          message={error}
          code={errorCode}
          onRetry={() => void readMetaLink()}
        />
      )
    }
    return <Skeleton className="h-140 rounded-14" />
  }

  return (
    <SettingsView>
      <header className="mb-1 flex min-h-11 items-center gap-3.5">
        <PageBack to={ROUTES.settingsConnections} label={COPY.back} />
        <PlatformMark id="meta" name={COPY.title} />
        <div className="min-w-0 flex-1">
          <h2 className="text-16 font-semibold">{COPY.title}</h2>
          <p className="line-clamp-2 text-13 text-ink-3">{link && manageSubOf(link)}</p>
        </div>
        {link && <DisconnectMeta />}
      </header>
      {content()}
    </SettingsView>
  )
}

const Linked = ({ link }: { link: MetaLoginConnection }) => (
  <>
    {reconnectReason(link) ? (
      <Banner tone="red" title={COPY.refused} action={<Reconnect />}>
        {COPY.refusedNote}
      </Banner>
    ) : (
      metaPublishSoon(link.missingPermissions) && (
        <Banner tone="amber" icon="lock" title={COPY.readOnly} action={<Reconnect />}>
          {COPY.readOnlyNote}
        </Banner>
      )
    )}
    <CheckCard link={link} />
  </>
)

const Reconnect = () => (
  <Button asChild size="sm" variant="primary">
    <Link
      to={ROUTES.settingsMetaConnect}
      onClick={() =>
        trackConnectionAction({
          provider: 'meta',
          action: 'reconnect',
          surface: 'meta_check',
          destination: 'in_app',
        })
      }
    >
      {COPY.reconnect}
    </Link>
  </Button>
)

const NotLinked = () => (
  <EmptyState
    icon={<Icon name="meta" />}
    title={COPY.none.title}
    action={
      <Button asChild variant="primary">
        <Link to={ROUTES.settingsMetaConnect}>{COPY.none.connect}</Link>
      </Button>
    }
  />
)
