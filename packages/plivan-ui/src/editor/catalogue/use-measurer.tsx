import { useCallback, useState } from 'react'
import { useFontsReady } from '../stage/use-fonts-ready.ts'
import { attachMeasurer, type Measurer } from './measurer.ts'

/** Null until the fonts are loaded, because the sizes depend on them. */
export function useMeasurer() {
  const fontsReady = useFontsReady()
  const [measurer, setMeasurer] = useState<Measurer | null>(null)
  const host = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const attached = attachMeasurer(element)
    setMeasurer(attached)
    return () => {
      attached.destroy()
      setMeasurer(null)
    }
  }, [])
  return { measurer: fontsReady ? measurer : null, host: <MeasuringPlace host={host} /> }
}

/** An off-screen element with the size of the canvas. */
const MeasuringPlace = ({ host }: { host: (element: HTMLElement | null) => void }) => (
  <div
    ref={host}
    aria-hidden
    className="pointer-events-none invisible fixed top-0 -left-[3000px] h-[640px] w-[360px]"
  />
)
