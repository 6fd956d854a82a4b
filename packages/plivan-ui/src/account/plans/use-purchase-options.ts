import type { CreditPurchaseOptions } from '@plivan/contract/records/credits.ts'
import { useEffect, useState } from 'react'
import { creditsAdapter } from '../entry/credits.ts'

/** What credits cost on top of a plan; null while it is unknown. */
export function usePurchaseOptions() {
  const [options, setOptions] = useState<CreditPurchaseOptions | null>(null)
  useEffect(() => {
    // Without an answer the plans leave out this price.
    creditsAdapter
      .get()
      .purchaseOptions()
      .then(setOptions, () => {})
  }, [])
  return options
}
