import { useEffect } from 'react'
import { ROUTES } from '../core/routes.ts'
import { discoverHome } from '../frame/face.ts'
import { usePlatform } from '../frame/use-face.ts'
import { EnterpriseHome } from './platform-home.tsx'
import { PlivanShell } from './plivan-shell.tsx'
import { loadPageAt, PlivanRoutes } from './routes.tsx'

/** Loads the page of the address and gives everything that a signed-in operator sees. */
export async function loadSignedInPage(path: string) {
  await loadPageAt(path)
  return <SignedIn />
}

function SignedIn() {
  const isCompany = !discoverHome(usePlatform())
  // Loads Home in advance, because it would otherwise be empty for a moment when it opens. A
  // company's Home has a script of its own.
  useEffect(() => {
    // Home tries again when it opens, and then reports a failure.
    loadPageAt(ROUTES.home).catch(() => {})
    if (isCompany) EnterpriseHome.load().catch(() => {})
  }, [isCompany])

  return (
    <PlivanShell>
      <PlivanRoutes />
    </PlivanShell>
  )
}
