import { type RefObject, useEffect, useState } from 'react'
import { poolFor } from './in-view.ts'

/** Above and below the visible part of the main area. */
export const LAZY_VIDEO_ROOT_MARGIN = '400px 0px'

/** Calls `onNear` when the element comes near the visible part of the page and when it leaves. */
export const watchNearViewport = (element: Element, onNear: (near: boolean) => void) =>
  poolFor({ rootMargin: LAZY_VIDEO_ROOT_MARGIN }, element.closest('main')).watch(element, onNear)

export function useNearViewport(ref: RefObject<Element | null>) {
  const [near, setNear] = useState(false)
  useEffect(() => (ref.current ? watchNearViewport(ref.current, setNear) : undefined), [ref])
  return near
}
