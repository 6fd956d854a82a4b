import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useEffect, useRef } from 'react'
import { useGivesWayToSound } from '../kit/layers/gives-way.ts'
import { useLivePlayer } from '../kit/player/live-playback.ts'
import type { LivePlayer } from '../kit/player/live-player.ts'
import { playheadAfter } from './document/playhead-after.ts'
import { usePicturePlayer } from './stage/use-picture-player.ts'

interface PlaybackOptions {
  src: string
  isPicture: boolean
  clips: readonly LibraryTextClip[]
}

/** The player for the edited video or still picture. */
export function usePlayback({ src, isPicture, clips }: PlaybackOptions) {
  const video = useLivePlayer({ src, clips })
  const still = usePicturePlayer()
  useGivesWayToSound(video.video)
  useSteadyPicture(video.player, clips)
  return { live: isPicture ? still.live : video, picture: isPicture ? still.picture : null }
}

/** Keeps the playhead on the same frame when earlier parts are cut or restored. */
function useSteadyPicture(player: LivePlayer | null, clips: PlaybackOptions['clips']) {
  const shown = useRef(clips)
  useEffect(() => {
    const seconds = player && playheadAfter(shown.current, clips, player.time)
    shown.current = clips
    if (seconds !== null) player?.jump(seconds)
  }, [player, clips])
}
