import { useEffect } from 'react'
import { discoverHome } from '../frame/face.ts'
import { usePlatform } from '../frame/use-face.ts'
import { EnterpriseHome } from './home-faces.tsx'
import { PlivanShell } from './plivan-shell.tsx'
import { loadPageAt, PlivanRoutes } from './routes.tsx'

/** Loads the page of the address and gives everything that a signed-in operator sees. */
export async function signedInAt(path: string) {
  await loadPageAt(path)
  return <SignedIn />
}

function SignedIn() {
  const isCompany = !discoverHome(usePlatform())
  // A seller's Home is part of this script. A company's is read now, or it would come late when it opens.
  useEffect(() => {
    // Home itself tries again, and says when that fails.
    if (isCompany) EnterpriseHome.load().catch(() => {})
  }, [isCompany])

  return (
    <PlivanShell>
      <PlivanRoutes />
    </PlivanShell>
  )
}
