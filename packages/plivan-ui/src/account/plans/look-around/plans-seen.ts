import { usePlivan } from '../../../core/store/plivan-store.ts'
import { accountKey } from '../payment/started-checkouts.ts'

function storageKey() {
  const { session } = usePlivan.getState()
  return `marketing-plivan:plans-seen:${session ? accountKey(session) : ''}`
}

/** Stored on the device, since an account without a record would see the plans at every start. */
export function werePlansSeen() {
  try {
    return localStorage.getItem(storageKey()) !== null
  } catch {
    return false
  }
}

export function rememberPlansSeen() {
  try {
    localStorage.setItem(storageKey(), 'yes')
  } catch {
    // The plans open again at the next start.
  }
}
