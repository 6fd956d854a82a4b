import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { useEffect, useEffectEvent, useState } from 'react'
import { clipsDuration } from './clips.ts'
import { type ClipSource, createLivePlayer, type LivePlayer } from './live-player.ts'
import { listenTo } from './video-events.ts'

type Clips = readonly LibraryTextClip[]

interface LivePlayerOptions {
  src: string
  /** Without clips, the whole video plays. */
  clips?: Clips | (() => Clips)
  onFailed?: (afterRetry: boolean) => void
}

interface VideoState {
  player: LivePlayer | null
  paused: boolean
  /** Whether playback has stopped to load more of the file. */
  waiting: boolean
  /** In seconds, or 0 until it is known. */
  sourceDuration: number
  size: { width: number; height: number } | null
  failed: boolean
  muted: boolean
}

/** The state and the controls of a video, for the component that shows it. */
export interface LivePlayback extends VideoState {
  video: HTMLVideoElement | null
  /** The ref for the component's video element. It also sets the element's file. */
  attach: (video: HTMLVideoElement | null) => void
  /** The length of the finished video. */
  duration: number
  retry: () => void
  setMuted: (muted: boolean) => void
}

const NOTHING_YET: VideoState & { retried: boolean } = {
  player: null,
  paused: true,
  waiting: false,
  sourceDuration: 0,
  size: null,
  failed: false,
  retried: false,
  muted: false,
}

export function useLivePlayer({ src, clips = [], onFailed }: LivePlayerOptions): LivePlayback {
  const [video, attach] = useState<HTMLVideoElement | null>(null)
  const [{ retried, ...state }, setState] = useState(NOTHING_YET)
  const change = (news: Partial<typeof NOTHING_YET>) => setState((known) => ({ ...known, ...news }))

  const currentClips = useEffectEvent(() => clipsOf(clips))
  const onChange = useEffectEvent(change)
  const onError = useEffectEvent(() => {
    change({ failed: true })
    onFailed?.(retried)
  })

  useEffect(() => {
    if (!video) return
    return playFile(video, src, {
      clips: () => currentClips(),
      onChange: (news) => onChange(news),
      onError: () => onError(),
    })
  }, [video, src])

  return {
    ...state,
    video,
    attach,
    duration: clipsDuration(clipsOf(clips)) || state.sourceDuration,
    retry() {
      change({ failed: false, retried: true })
      video?.load()
    },
    setMuted: (muted) => video && silence(video, muted),
  }
}

interface FileHandlers extends ClipSource {
  onChange: (news: Partial<typeof NOTHING_YET>) => void
  onError: () => void
}

function playFile(
  video: HTMLVideoElement,
  src: string,
  { clips, onChange, onError }: FileHandlers,
) {
  let size: VideoState['size'] = null
  const readFile = () => {
    const { duration, videoWidth: width, videoHeight: height } = video
    if (width > 0 && height > 0 && (size?.width !== width || size.height !== height)) {
      size = { width, height }
      onChange({ size })
    }
    onChange({
      sourceDuration: Number.isFinite(duration) ? duration : 0,
      failed: false,
      retried: false,
    })
  }
  const readSound = () => onChange({ muted: video.muted })
  const player = createLivePlayer(video, { clips })
  const stopListening = listenTo(video, {
    play: () => onChange({ paused: false }),
    pause: () => onChange({ paused: true }),
    waiting: () => onChange({ waiting: true }),
    canplay: () => onChange({ waiting: false }),
    playing: () => onChange({ waiting: false }),
    loadedmetadata: readFile,
    durationchange: readFile,
    volumechange: readSound,
    error: onError,
  })
  readSound()
  video.src = src
  onChange({ player, retried: false })

  return () => {
    stopListening()
    player.destroy()
    video.pause()
    // Calling `load` without a file frees the buffered data.
    video.removeAttribute('src')
    video.load()
    onChange({ player: null, paused: true, waiting: false })
  }
}

function silence(video: HTMLVideoElement, muted: boolean) {
  video.muted = muted
}

const clipsOf = (clips: Clips | (() => Clips)) => (typeof clips === 'function' ? clips() : clips)

/** Calls `show` immediately and on every frame, so that a clock can be updated without a render. */
export function usePlayerTime(
  { player, duration }: Pick<LivePlayback, 'player' | 'duration'>,
  show: (seconds: number) => void,
) {
  const showTime = useEffectEvent(show)
  useEffect(() => {
    showTime(player?.time ?? 0)
    return player?.subscribe((seconds) => showTime(seconds))
    // `show` may depend on the duration too.
  }, [player, duration])
}
