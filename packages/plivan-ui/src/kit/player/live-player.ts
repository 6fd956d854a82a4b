import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { tryPlay } from './clip-player.ts'
import { clipsDuration, clipStarts, finishedOf, holdingClip, holds, locate, SAME } from './clips.ts'
import { listenTo, onNextFrame } from './video-events.ts'

/**
 * The clips to play. They are read again at every step, so that the player follows changes to the
 * document.
 */
export interface ClipSource {
  /** An empty list plays the whole video. */
  clips: () => readonly LibraryTextClip[]
}

/** Plays the kept clips of a video as if they were one. All its times are finished time. */
export interface LivePlayer {
  readonly time: number
  /** Calls the listener with the time of every frame. Returns a function that unsubscribes it. */
  subscribe: (listener: (seconds: number) => void) => () => void
  play: () => void
  toggle: () => void
  /** Moves to a time and pauses. */
  seek: (seconds: number) => void
  /** Moves to a time and keeps playing if the video was playing. */
  jump: (seconds: number) => void
  destroy: () => void
}

/**
 * The player leaves a clip this early, because at 24 frames a second the next frame would be past
 * the clip's end.
 */
const ONE_FRAME = 0.042

const WHOLE_VIDEO: ClipSource = { clips: () => [] }

export function createLivePlayer(
  video: HTMLVideoElement,
  source: ClipSource = WHOLE_VIDEO,
): LivePlayer {
  const listeners = new Set<(seconds: number) => void>()
  let time = 0
  /** The index of the clip that is playing. */
  let current = 0
  /** The target of the last jump, reported as the current time until the video has reached it. */
  let wanted: { finished: number; source: number } | undefined
  /**
   * The element handles one jump at a time. Of the jumps requested in the meantime, only the last
   * one is kept.
   */
  let queued: number | undefined
  let cancelFrame: (() => void) | undefined
  let heardOfFrame = false

  function keptClips() {
    const clips = source.clips()
    return clipsDuration(clips) > 0 ? clips : undefined
  }

  function length() {
    const clips = keptClips()
    if (clips) return clipsDuration(clips)
    return Number.isFinite(video.duration) ? video.duration : 0
  }

  function report(finished: number) {
    time = finished
    heardOfFrame = true
    for (const listener of listeners) listener(finished)
  }

  function reportPlace() {
    const onItsWay = queued !== undefined
    if (wanted && (onItsWay || isSame(video.currentTime, wanted.source))) report(wanted.finished)
    else report(finishedAt(video.currentTime))
  }

  function finishedAt(at: number) {
    const clips = keptClips()
    if (!clips) return at
    const clip = clips[current]
    // Clips may show the same part of the source. The clip that is playing then takes precedence.
    if (clip && holds(clip, at)) return (clipStarts(clips)[current] ?? 0) + at - clip.in
    const holding = holdingClip(clips, at)
    if (holding >= 0) current = holding
    return finishedOf(clips, at)
  }

  function moveTo(place: { finished: number; source: number }) {
    wanted = place
    report(place.finished)
    // Also drops an older queued jump: the element may have finished seeking without having fired
    // `seeked` yet.
    queued = video.seeking ? place.source : undefined
    if (queued === undefined) video.currentTime = place.source
  }

  function jump(seconds: number) {
    const end = length()
    const finished = Math.max(end > 0 ? Math.min(seconds, end) : seconds, 0)
    const clips = keptClips()
    if (!clips) return moveTo({ finished, source: finished })
    const place = locate(clips, finished)
    current = place.index
    moveTo({ finished, source: place.source })
  }

  function seek(seconds: number) {
    if (!video.paused) video.pause()
    jump(seconds)
  }

  function play() {
    const end = length()
    if (!video.loop && end > 0 && time >= end - SAME) jump(0)
    tryPlay(video)
  }

  function playClip(clips: readonly LibraryTextClip[], index: number) {
    const clip = clips[index]
    if (!clip) return
    current = index
    moveTo({ finished: clipStarts(clips)[index] ?? 0, source: clip.in })
    // The element stops after a clip that reaches the end of the file.
    tryPlay(video)
  }

  /** Called after the frame at this source time has been shown. */
  function played(at: number) {
    const clips = keptClips()
    if (!clips) {
      wanted = undefined
      return report(at)
    }
    current = Math.min(current, clips.length - 1)
    // Nothing was cut out between these two clips, so the video continues without a jump.
    while (at >= (clips[current]?.out ?? Infinity) && runsOn(clips, current)) current += 1
    const clip = clips[current]
    if (!clip) return
    if (at >= clip.out - ONE_FRAME && !runsOn(clips, current)) {
      if (current < clips.length - 1) return playClip(clips, current + 1)
      return video.loop ? playClip(clips, 0) : seek(clipsDuration(clips))
    }
    if (at < clip.in - SAME && holdingClip(clips, at) < 0) return playClip(clips, 0)
    wanted = undefined
    report(finishedAt(at))
  }

  function follow() {
    if (cancelFrame || video.paused) return
    cancelFrame = onNextFrame(video, (at) => {
      cancelFrame = undefined
      // During a jump the frame still belongs to the old position.
      if (!video.seeking) played(at)
      follow()
    })
  }

  function stopFollowing() {
    cancelFrame?.()
    cancelFrame = undefined
  }

  const stopListening = listenTo(video, {
    play: follow,
    pause() {
      stopFollowing()
      reportPlace()
    },
    seeking: reportPlace,
    seeked() {
      const next = queued
      queued = undefined
      if (next === undefined || isSame(next, video.currentTime)) return reportPlace()
      video.currentTime = next
      report(wanted && isSame(wanted.source, next) ? wanted.finished : finishedAt(next))
    },
    timeupdate() {
      // A hidden window draws no frames while the sound keeps playing.
      if (!heardOfFrame && !video.paused && !video.seeking) played(video.currentTime)
      heardOfFrame = false
    },
    ended() {
      if (keptClips()) played(video.currentTime)
    },
    loadeddata() {
      if (video.paused) reportPlace()
    },
  })

  return {
    get time() {
      return time
    },
    subscribe(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    play,
    toggle: () => (video.paused ? play() : video.pause()),
    seek,
    jump,
    destroy() {
      stopFollowing()
      listeners.clear()
      stopListening()
    },
  }
}

const isSame = (a: number, b: number) => Math.abs(a - b) <= SAME

/** Whether the next clip starts where this one ends, as after a plain split. */
function runsOn(clips: readonly LibraryTextClip[], index: number) {
  const [clip, next] = clips.slice(index, index + 2)
  return clip !== undefined && next !== undefined && isSame(clip.out, next.in)
}
