import { useCallback, useState } from 'react'
import type { LivePlayback } from '../../kit/player/live-playback.ts'
import type { LivePlayer } from '../../kit/player/live-player.ts'
import { PICTURE_CLIP_SECONDS } from '../../overlays/entry/design-limits.ts'
import { createPicturePlayer } from './picture-player.ts'

interface PictureState {
  player: LivePlayer | null
  paused: boolean
  size: LivePlayback['size']
  failed: boolean
}

const NOTHING_YET: PictureState = { player: null, paused: true, size: null, failed: false }

/** Plays a still picture behind the same interface as a video. */
export function usePicturePlayer() {
  const [{ player, paused, size, failed }, setState] = useState(NOTHING_YET)
  /** A new number remounts the image element, which loads the picture again. */
  const [attempt, setAttempt] = useState(0)

  const attach = useCallback((image: HTMLImageElement | null) => {
    if (!image) return
    const change = (news: Partial<PictureState>) => setState((known) => ({ ...known, ...news }))
    const readSize = () => {
      const { naturalWidth: width, naturalHeight: height } = image
      if (width > 0 && height > 0) change({ size: { width, height }, failed: false })
    }
    const clock = createPicturePlayer(PICTURE_CLIP_SECONDS, (next) => change({ paused: next }))
    change({ player: clock, failed: false })
    if (image.complete) readSize()
    const life = new AbortController()
    image.addEventListener('load', readSize, life)
    image.addEventListener('error', () => change({ failed: true }), life)
    return () => {
      life.abort()
      clock.destroy()
      change({ player: null, paused: true })
    }
  }, [])

  const duration = size ? PICTURE_CLIP_SECONDS : 0
  const live: LivePlayback = {
    video: null,
    attach: () => {},
    player,
    paused,
    waiting: false,
    sourceDuration: duration,
    duration,
    size,
    failed,
    retry: () => setAttempt(attempt + 1),
    muted: true,
    setMuted: () => {},
  }
  return { live, picture: { attach, attempt } }
}
