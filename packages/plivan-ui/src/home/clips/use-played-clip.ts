import { useEffect, useState } from 'react'
import { clipHidden, clipVisible, unloadVideo } from '../../kit/player/clip-player.ts'

/**
 * Plays a video element while `plays` is true, and unloads the video when it unmounts. Returns the
 * element and the `ref` for it.
 */
export function usePlayedClip(plays: boolean) {
  const [video, setVideo] = useState<HTMLVideoElement | null>(null)
  useEffect(() => {
    if (!video) return
    if (plays) clipVisible(video)
    else clipHidden(video)
    return () => clipHidden(video)
  }, [video, plays])
  useEffect(() => (video ? () => unloadVideo(video) : undefined), [video])
  return [video, setVideo] as const
}
