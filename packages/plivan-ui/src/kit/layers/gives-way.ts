import { useEffect } from 'react'

/** Pauses the video when another one starts with sound. */
export function useGivesWayToSound(video: HTMLVideoElement | null) {
  useEffect(() => {
    if (!video) return
    const onPlay = ({ target }: Event) => {
      if (target === video || video.paused) return
      if (target instanceof HTMLMediaElement && !target.muted) video.pause()
    }
    // Play events do not bubble.
    document.addEventListener('play', onPlay, true)
    return () => document.removeEventListener('play', onPlay, true)
  }, [video])
}
