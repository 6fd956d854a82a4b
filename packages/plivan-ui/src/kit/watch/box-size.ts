import { type RefObject, useLayoutEffect, useState } from 'react'
import { watchSizes } from './sizes.ts'

const NO_SIZE = { width: 0, height: 0 }

/** The inner size of an element, measured before the first paint. */
export function useBoxSize(ref: RefObject<Element | null>) {
  const [size, setSize] = useState(NO_SIZE)
  useLayoutEffect(() => {
    const element = ref.current
    if (!element) return
    const measure = () =>
      setSize((before) => {
        const { clientWidth: width, clientHeight: height } = element
        return before.width === width && before.height === height ? before : { width, height }
      })
    measure()
    return watchSizes([element], measure)
  }, [ref])
  return size
}
