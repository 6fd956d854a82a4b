import { useEffect } from 'react'
import { usePlivan } from './store/plivan-store.ts'

/** Returns the shop's time zone, or undefined if the organisation has no brand profile. */
export function useAccountTimeZone(load = true) {
  const hasProfile = usePlivan(({ session }) => session !== null && session.platform !== 'ads')
  const timeZone = usePlivan(({ brand }) => brand?.timeZone ?? undefined)
  const loadBrand = usePlivan((state) => state.loadBrand)
  useEffect(() => {
    if (load && hasProfile) void loadBrand()
  }, [load, hasProfile, loadBrand])
  return hasProfile ? timeZone : undefined
}
