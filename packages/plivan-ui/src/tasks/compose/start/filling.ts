import { onSignOut } from '../../../core/sign-out.ts'
import { useComposeStore } from '../../entry/compose-store.ts'

/** Identifies the latest filling. Files that an earlier one is still loading are no longer wanted. */
let latest = 0

/** Prevents sending while files from another page or a template are being loaded. */
export function beginFilling() {
  const own = (latest += 1)
  useComposeStore.setState({ filling: true })
  /** Whether these files are still wanted. */
  return () => latest === own
}

/** Allows sending again, once the files have loaded or are no longer wanted. */
export function endFilling() {
  latest += 1
  useComposeStore.setState({ filling: false })
}
onSignOut(endFilling)
