import { useCallback, useState } from 'react'
import { CW } from '../../overlays/entry/canvas.ts'
import { attachLiveCanvas, type LiveCanvas } from './live-canvas.ts'

/** A canvas over the element that `host` is given to, kept at its size. */
export function useLiveCanvas() {
  const [canvas, setCanvas] = useState<LiveCanvas | null>(null)
  const host = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const attached = attachLiveCanvas(element)
    const fit = () => {
      if (element.clientWidth > 0) attached.setScale(element.clientWidth / CW)
    }
    fit()
    const observer = new ResizeObserver(fit)
    observer.observe(element)
    setCanvas(attached)
    return () => {
      observer.disconnect()
      setCanvas(null)
    }
  }, [])
  return { canvas, host }
}
