import type { PlivanBridge, PlivanSessionState } from '@plivan/contract/bridge.ts'
import { type ReactNode, useEffect, useState } from 'react'
import { HashRouter } from 'react-router'
import { registerRealAdapters } from './core/adapters/registry.ts'
import { type AnalyticsConfig, NO_ANALYTICS } from './core/analytics-config.ts'
import { reportShownFailure, listenForFailures } from './core/analytics/failures.ts'
import { configureAnalytics } from './core/analytics/track.ts'
import { api } from './core/api/api.ts'
import { watchHistory } from './core/leave-guard.ts'
import { installSignOutReset, usePlivan } from './core/store/plivan-store.ts'
import { createDesktopTransport } from './core/transport/desktop-transport.ts'
import { configureTransport, type PlivanTransport } from './core/transport/transport.ts'
import { PageErrorBoundary } from './frame/page-error-boundary.tsx'
import { registerPages } from './frame/pages.ts'
import { setFailureReporter } from './kit/layers/toast.tsx'
import { ignoreStrayFiles } from './lib/stray-files.ts'
import { ignoreStrayPresses } from './lib/stray-presses.ts'
import { initTheme } from './lib/theme.ts'
import { startAnalytics } from './shell/analytics/start-analytics.ts'
import { Application } from './shell/application.tsx'
import { PAGES } from './shell/pages.ts'

interface DesktopAppProps {
  plivan: PlivanBridge
  analytics: AnalyticsConfig
}

/** The application, connected to the API object that the desktop exposes to its page. */
export function DesktopApp({ plivan, analytics }: DesktopAppProps) {
  const [transport] = useState(() => createDesktopTransport(plivan))
  const [sessionHeld] = useState(async () => (await plivan.session.get()).signedIn)
  useEffect(() => plivan.session.onChange(endLostSession), [plivan])
  return <PlivanApp transport={transport} analytics={analytics} sessionHeld={sessionHeld} />
}

/** Only a lost session matters here. The page knows about sign-ins from its own calls. */
function endLostSession({ status, signedIn }: PlivanSessionState) {
  const { sessionStatus, endSession } = usePlivan.getState()
  if (status === 'error' && !signedIn && sessionStatus === 'signed-in') endSession('desktop_main')
}

interface PlivanAppProps {
  transport: PlivanTransport
  /** Wraps the application in the router that suits its host. */
  routerFactory?: (children: ReactNode) => ReactNode
  analytics?: AnalyticsConfig
  /** Whether the host holds a session. This is known before the server answers. */
  sessionHeld?: Promise<boolean>
}

const HELD = Promise.resolve(true)

const inHashRouter = (children: ReactNode) => <HashRouter>{children}</HashRouter>

/** The root component. */
export function PlivanApp({
  transport,
  routerFactory = inHashRouter,
  analytics = NO_ANALYTICS,
  sessionHeld = HELD,
}: PlivanAppProps) {
  // Runs before the children render, because they rely on this setup.
  useState(() => {
    configureTransport(transport)
    configureAnalytics(analytics)
    registerRealAdapters(api)
    installSignOutReset()
    registerPages(PAGES)
    setFailureReporter(reportShownFailure)
    initTheme()
    watchHistory()
    ignoreStrayFiles()
    ignoreStrayPresses()
  })
  useEffect(() => configureTransport(transport), [transport])
  useEffect(() => {
    configureAnalytics(analytics)
    return startAnalytics(analytics)
  }, [analytics])
  useEffect(listenForFailures, [])

  return routerFactory(
    <PageErrorBoundary>
      <Application sessionHeld={sessionHeld} />
    </PageErrorBoundary>,
  )
}
