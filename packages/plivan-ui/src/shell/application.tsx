import { type ReactNode, useLayoutEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { SessionBoundary } from './session-boundary.tsx'

interface ApplicationProps {
  /**
   * Whether the desktop application has a stored session. Only the server knows whether it is still
   * valid.
   */
  sessionHeld: Promise<boolean>
}

/** Shows the sign-in window or the application, depending on the session. */
export const Application = ({ sessionHeld }: ApplicationProps) => (
  <SessionBoundary>{useSignedIn(sessionHeld)}</SessionBoundary>
)

/** Resolves at the first contentful paint, some time after the first render. */
const firstPaint = () =>
  new Promise<void>((settle) => {
    const observer = new PerformanceObserver((paints) => {
      if (paints.getEntriesByName('first-contentful-paint').length === 0) return
      observer.disconnect()
      settle()
    })
    observer.observe({ type: 'paint', buffered: true })
  })

/**
 * Loads the frame and its first page while the server checks who is signed in, so that both appear
 * together. Without a session, the sign-in window is shown first.
 */
function useSignedIn(sessionHeld: Promise<boolean>) {
  const [firstPath] = useState(useLocation().pathname)
  const [signedIn, setSignedIn] = useState<{ shown?: ReactNode; failure?: unknown }>({})

  useLayoutEffect(() => {
    async function load() {
      if (!(await sessionHeld)) await firstPaint()
      const { loadSignedInPage } = await import('./signed-in.tsx')
      return loadSignedInPage(firstPath)
    }
    load().then(
      (shown) => setSignedIn({ shown }),
      (failure: unknown) => setSignedIn({ failure }),
    )
  }, [firstPath, sessionHeld])

  if (signedIn.failure) throw signedIn.failure
  return signedIn.shown
}
