import { tryPlay } from '../../../kit/player/clip-player.ts'
import { SAME } from '../../../kit/player/clips.ts'
import { listenTo } from '../../../kit/player/video-events.ts'

/** If the follower is off by more than this many seconds, it jumps to the leader's time. */
const SYNC_SEEK_ABOVE = 0.3
/** Up to this difference, in seconds, two videos side by side look in sync. */
const SYNC_IGNORE_BELOW = 0.04
/** The maximum change of the follower's playback rate while it gets back in sync. */
const SYNC_MAX_NUDGE = 0.1

const { HAVE_NOTHING, HAVE_FUTURE_DATA } = HTMLMediaElement

/**
 * Keeps two videos in sync. The follower follows the leader, but seeking in the follower also moves
 * the leader. Returns a function that ends the synchronisation.
 */
export function syncVideos(leader: HTMLVideoElement, follower: HTMLVideoElement) {
  /**
   * The time to which this code last moved the follower. A seek to any other time was made by the
   * operator.
   */
  let sent: number | undefined
  /** Whether the follower has to seek again once its current seek is done. */
  let isBehind = false
  /** Whether the leader is waiting for data. */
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
