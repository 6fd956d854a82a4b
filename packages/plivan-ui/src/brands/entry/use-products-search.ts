import { useEffect, useRef, useState } from 'react'
import { useSearchParams } from 'react-router'

const PRODUCTS_SEARCH_PARAM = 'search'

/** The search text for products, which is also kept in the page's address. */
export function useProductsSearch() {
  const [params, setParams] = useSearchParams()
  const address = params.get(PRODUCTS_SEARCH_PARAM) ?? ''
  const [typed, setTyped] = useState(address)
  const input = useRef<HTMLInputElement>(null)

  useEffect(() => {
    // The address never overwrites what the operator is typing.
    if (document.activeElement !== input.current) setTyped(address)
  }, [address])

  function onTyped(text: string) {
    setTyped(text)
    const words = text.trim()
    setParams(
      (held) => {
        const next = new URLSearchParams(held)
        if (words) next.set(PRODUCTS_SEARCH_PARAM, words)
        else next.delete(PRODUCTS_SEARCH_PARAM)
        return next
      },
      { replace: true },
    )
  }

  return { typed, onTyped, input }
}
