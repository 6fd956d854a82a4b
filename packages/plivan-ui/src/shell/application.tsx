import { type ReactNode, useLayoutEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { SessionBoundary } from './session-boundary.tsx'

interface ApplicationProps {
  /** Whether somebody seems to be signed in. Only the server knows for certain. */
  sessionHeld: Promise<boolean>
}

/** The sign-in or the application, whichever the session allows. */
export const Application = ({ sessionHeld }: ApplicationProps) => (
  <SessionBoundary>{useSignedIn(sessionHeld)}</SessionBoundary>
)

/** Settles when what shows first has been drawn. */
const firstPicture = () =>
  new Promise<void>((settle) => {
    requestAnimationFrame(() => setTimeout(settle))
  })

/**
 * The frame and its first page load while the server says who is signed in, and appear together.
 * Where nobody seems to be, the sign-in window goes first.
 */
function useSignedIn(sessionHeld: Promise<boolean>) {
  const [firstPath] = useState(useLocation().pathname)
  const [signedIn, setSignedIn] = useState<{ shown?: ReactNode; failure?: unknown }>({})

  useLayoutEffect(() => {
    async function load() {
      if (!(await sessionHeld)) await firstPicture()
      const { signedInAt } = await import('./signed-in.tsx')
      return signedInAt(firstPath)
    }
    load().then(
      (shown) => setSignedIn({ shown }),
      (failure: unknown) => setSignedIn({ failure }),
    )
  }, [firstPath, sessionHeld])

  if (signedIn.failure) throw signedIn.failure
  return signedIn.shown
}
