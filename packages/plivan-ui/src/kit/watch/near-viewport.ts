import { type RefObject, useEffect, useState } from 'react'
import { poolFor } from './in-view.ts'

/** Elements up to this far above or below the visible part of the page or chat count as near. */
export const LAZY_VIDEO_ROOT_MARGIN = '400px 0px'

/** Calls `onNear` whenever the element moves near the visible part of the page or away from it. */
export const watchNearViewport = (element: Element, onNear: (near: boolean) => void) =>
  // A chat scrolls in its own area, and the margin applies only to the area that is observed.
  poolFor(
    { rootMargin: LAZY_VIDEO_ROOT_MARGIN },
    element.closest('[data-slot=sheet-body], main'),
  ).watch(element, onNear)

export function useNearViewport(ref: RefObject<Element | null>) {
  const [near, setNear] = useState(false)
  useEffect(() => (ref.current ? watchNearViewport(ref.current, setNear) : undefined), [ref])
  return near
}
