import { type ReactNode, useEffect, useState } from 'react'
import { useLocation } from 'react-router'
import { SessionBoundary } from './session-boundary.tsx'

/** The sign-in or the application, whichever the session allows. */
export const Application = () => <SessionBoundary>{useSignedIn()}</SessionBoundary>

/**
 * The frame and its first page load while the server says who is signed in, and appear together.
 * The sign-in window needs neither.
 */
function useSignedIn() {
  const [firstPath] = useState(useLocation().pathname)
  const [signedIn, setSignedIn] = useState<{ shown?: ReactNode; failure?: unknown }>({})

  useEffect(() => {
    import('./signed-in.tsx')
      .then(({ signedInAt }) => signedInAt(firstPath))
      .then(
        (shown) => setSignedIn({ shown }),
        (failure: unknown) => setSignedIn({ failure }),
      )
  }, [firstPath])

  if (signedIn.failure) throw signedIn.failure
  return signedIn.shown
}
