import { PlivanShell } from './plivan-shell.tsx'
import { loadPageAt, PlivanRoutes } from './routes.tsx'

/** Everything that only a signed-in operator sees, once the page of the address can be drawn. */
export async function signedInAt(path: string) {
  await loadPageAt(path)
  return <SignedIn />
}

const SignedIn = () => (
  <PlivanShell>
    <PlivanRoutes />
  </PlivanShell>
)
