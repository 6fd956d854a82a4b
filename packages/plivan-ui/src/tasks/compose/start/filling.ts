import { onSignOut } from '../../../core/sign-out.ts'
import { useComposeStore } from '../../entry/compose-store.ts'

/** Rises with each start. What an older one still does is not wanted any more. */
let latest = 0

/** Nothing is sent while files of another page or of a template are on their way to the box. */
export function beginFilling() {
  const own = (latest += 1)
  useComposeStore.setState({ filling: true })
  /** Whether what is on its way is still wanted. */
  return () => latest === own
}

/** The files are there, or nobody waits for them any more. */
export function endFilling() {
  latest += 1
  useComposeStore.setState({ filling: false })
}
onSignOut(endFilling)
