import { tryPlay } from '../../../kit/player/clip-player.ts'
import { SAME } from '../../../kit/player/clips.ts'
import { listenTo } from '../../../kit/player/video-events.ts'

/** A follower that is this many seconds off jumps to its place. */
const SYNC_SEEK_ABOVE = 0.3
/** Nobody sees two videos side by side being less than this apart, in seconds. */
const SYNC_IGNORE_BELOW = 0.04
/** The most by which a follower plays faster or slower to catch up. */
const SYNC_MAX_NUDGE = 0.1

const { HAVE_NOTHING, HAVE_FUTURE_DATA } = HTMLMediaElement

/**
 * Keeps one video at the time of another, both ways: whoever moves the follower moves the leader.
 * Returns the operation that ends it.
 */
export function syncVideos(leader: HTMLVideoElement, follower: HTMLVideoElement) {
  /** Where the follower was last sent, which tells its own moves from those made on it. */
  let sent: number | undefined
  /** A move was wanted while another one was still under way. */
  let isBehind = false
  /** The leader waits for data. */
  let isHolding = false

  const length = () => (Number.isFinite(follower.duration) ? follower.duration : Infinity)
  const target = () => Math.min(leader.currentTime, length())
  const isPastEnd = () => leader.currentTime >= length()
  const isAtEnd = () => isSame(follower.currentTime, length())

  function align() {
    follower.playbackRate = 1
    if (follower.readyState === HAVE_NOTHING) return
    if (follower.seeking) {
      isBehind = true
      return
    }
    const to = target()
    if (isSame(follower.currentTime, to)) return
    sent = to
    follower.currentTime = to
  }

  function follow() {
    isHolding = false
    align()
    const canPlay = !leader.paused && leader.readyState >= HAVE_FUTURE_DATA
    if (canPlay && !isPastEnd() && !isAtEnd()) tryPlay(follower)
  }

  function correct() {
    if (isHolding || leader.paused || leader.seeking || follower.seeking) return
    if (follower.readyState < HAVE_FUTURE_DATA || isPastEnd()) return
    if (follower.paused) return follow()
    const drift = target() - follower.currentTime
    const size = Math.abs(drift)
    if (size > SYNC_SEEK_ABOVE) return align()
    follower.playbackRate =
      size < SYNC_IGNORE_BELOW ? 1 : 1 + Math.sign(drift) * Math.min(size, SYNC_MAX_NUDGE)
  }

  const stopLeader = listenTo(leader, {
    play: follow,
    playing: follow,
    pause() {
      isHolding = false
      follower.pause()
      align()
    },
    seeking: align,
    seeked: follow,
    waiting() {
      isHolding = true
      follower.pause()
    },
    timeupdate: correct,
  })
  const stopFollower = listenTo(follower, {
    loadedmetadata: follow,
    seeking() {
      if (sent !== undefined && isSame(follower.currentTime, sent)) return
      sent = follower.currentTime
      leader.currentTime = sent
    },
    seeked() {
      if (!isBehind) return
      isBehind = false
      align()
    },
  })
  follow()

  return () => {
    stopLeader()
    stopFollower()
    follower.playbackRate = 1
  }
}

const isSame = (a: number, b: number) => Math.abs(a - b) <= SAME
