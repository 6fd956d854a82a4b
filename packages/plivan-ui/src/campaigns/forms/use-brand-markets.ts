import { useEffect, useState } from 'react'
import { api } from '../../core/api/api.ts'

const NONE: readonly string[] = []

/** The countries in which the brand sells. None when they cannot be read. */
export function useBrandMarkets() {
  const [markets, setMarkets] = useState(NONE)
  useEffect(() => {
    const reading = new AbortController()
    void api.brand(reading.signal).then(
      (brand) => {
        if (!reading.signal.aborted) setMarkets(brand.markets ?? NONE)
      },
      () => {},
    )
    return () => reading.abort()
  }, [])
  return markets
}
