import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useGivesWayToSound } from '../kit/gives-way.ts'
import { useLivePlayer } from '../kit/live-playback.ts'
import { usePicturePlayer } from './stage/use-picture-player.ts'

interface PlaybackOptions {
  src: string
  isPicture: boolean
  clips: readonly LibraryTextClip[]
}

/** Plays what is edited, be it a video or a still picture. */
export function usePlayback({ src, isPicture, clips }: PlaybackOptions) {
  const video = useLivePlayer({ src, clips })
  const still = usePicturePlayer()
  useGivesWayToSound(video.video)
  return { live: isPicture ? still.live : video, picture: isPicture ? still.picture : null }
}
