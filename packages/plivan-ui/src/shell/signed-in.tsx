import { useEffect } from 'react'
import { ROUTES } from '../core/routes.ts'
import { discoverHome } from '../frame/face.ts'
import { usePlatform } from '../frame/use-face.ts'
import { EnterpriseHome } from './platform-home.tsx'
import { PlivanShell } from './plivan-shell.tsx'
import { loadPageAt, PlivanRoutes } from './routes.tsx'

/** Loads the page at this address, then returns everything that a signed-in operator sees. */
export async function loadSignedInPage(path: string) {
  await loadPageAt(path)
  return <SignedIn />
}

function SignedIn() {
  const isCompany = !discoverHome(usePlatform())
  // Preloads Home, which would otherwise be empty for a moment when it opens. The Home of companies
  // has its own script.
  useEffect(() => {
    // Home retries when it opens, and reports a failure then.
    loadPageAt(ROUTES.home).catch(() => {})
    if (isCompany) EnterpriseHome.load().catch(() => {})
  }, [isCompany])

  return (
    <PlivanShell>
      <PlivanRoutes />
    </PlivanShell>
  )
}
