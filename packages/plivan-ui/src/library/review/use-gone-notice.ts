import { useEffect, useEffectEvent, useRef } from 'react'
import { toast } from '../../kit/layers/toast.tsx'
import type { ReviewVideo } from '../../work/results/review-queue.ts'
import { REVIEW_COPY } from './review-copy.ts'

interface Shown {
  /** The videos that wait; null while they are not known or the window is closed. */
  videos: readonly ReviewVideo[] | null
  /** The one in the window, and the one that the address asks for. */
  shownId: string | undefined
  wantedId: string | undefined
}

/**
 * Says so when a video was judged elsewhere, since another one then takes its place. The returned
 * operation names the video that is judged here.
 */
export function useGoneNotice({ videos, shownId, wantedId }: Shown) {
  const before = useRef<string>(undefined)
  const judged = useRef<string>(undefined)
  const look = useEffectEvent(() => {
    const expected = before.current ?? wantedId
    before.current = shownId
    if (!videos || !expected || expected === judged.current) return
    const isWaiting = videos.some(({ variantId }) => variantId === expected)
    if (!isWaiting) toast.info(REVIEW_COPY.goneAlready)
  })
  const isKnown = videos !== null
  useEffect(() => look(), [shownId, isKnown])
  return (variantId: string) => {
    judged.current = variantId
  }
}
