import { PlivanShell } from './plivan-shell.tsx'
import { loadPageAt, PlivanRoutes } from './routes.tsx'

/** Loads the page of the address and gives everything that a signed-in operator sees. */
export async function signedInAt(path: string) {
  await loadPageAt(path)
  return <SignedIn />
}

const SignedIn = () => (
  <PlivanShell>
    <PlivanRoutes />
  </PlivanShell>
)
