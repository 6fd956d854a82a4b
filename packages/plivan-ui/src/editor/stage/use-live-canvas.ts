import { useCallback, useState } from 'react'
import { CW } from '../../overlays/entry/canvas.ts'
import { attachLiveCanvas, type LiveCanvas } from './live-canvas.ts'

/**
 * Attaches a canvas to the element that gets `host` as its ref, and keeps it at the element's size.
 */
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
