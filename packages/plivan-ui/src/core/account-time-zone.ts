import { useEffect } from 'react'
import { usePlivan } from './store/plivan-store.ts'

/** The shop's time zone. Undefined where the organisation has no company pages. */
export function useAccountTimeZone(load = true) {
  const company = usePlivan(({ session }) => session?.platform === 'enterprise')
  const timeZone = usePlivan(({ brand }) => brand?.timeZone ?? undefined)
  const loadBrand = usePlivan((state) => state.loadBrand)
  useEffect(() => {
    if (load && company) void loadBrand()
  }, [load, company, loadBrand])
  return company ? timeZone : undefined
}
