import { useEffect, useState } from 'react'
import type { SwitchWish } from './switch-ads.ts'

/** Collected clicks are sent after this long without another click. */
const SWITCH_QUIET_MS = 1200
/** The longest that the first collected click waits. */
const SWITCH_MAX_MS = 5000

interface GatheredSwitches {
  /** The last position chosen for each ad, until Meta has applied it. */
  wanted: ReadonlyMap<string, boolean>
  /** The ads that are being switched at Meta. */
  sending: ReadonlySet<string>
}

interface QueueOptions {
  send: (wishes: readonly SwitchWish[]) => Promise<unknown>
  onChange: (switches: GatheredSwitches) => void
  quietMs?: number
  maxMs?: number
}

/**
 * Collects clicks on switches, so that quick ones are sent together and no ad is in two requests at
 * the same time. A switch that is back in its old position sends nothing.
 */
export function createSwitchQueue({
  onChange,
  quietMs = SWITCH_QUIET_MS,
  maxMs = SWITCH_MAX_MS,
  ...options
}: QueueOptions) {
  let { send } = options
  const waiting = new Map<string, boolean>()
  const sent = new Map<string, boolean>()
  let firstAt: number | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  const tell = () =>
    onChange({ wanted: new Map([...sent, ...waiting]), sending: new Set(sent.keys()) })

  function arm() {
    clearTimeout(timer)
    if (waiting.size === 0) {
      firstAt = undefined
      return
    }
    firstAt ??= Date.now()
    const left = Math.max(firstAt + maxMs - Date.now(), 0)
    timer = setTimeout(() => void flush(), Math.min(quietMs, left))
  }

  async function flush() {
    clearTimeout(timer)
    await sendThose(() => true)
  }

  /**
   * Sends pauses immediately: an ad keeps spending money until Meta has paused it, and the window
   * may close first.
   */
  function goOn() {
    void sendThose(({ on }) => !on)
    arm()
  }

  async function sendThose(isMeant: (wish: SwitchWish) => boolean) {
    const wishes = [...waiting]
      .map(([adId, on]) => ({ adId, on }))
      .filter((wish) => !sent.has(wish.adId) && isMeant(wish))
    if (wishes.length === 0) return
    for (const { adId, on } of wishes) {
      waiting.delete(adId)
      sent.set(adId, on)
    }
    if (waiting.size === 0) firstAt = undefined
    tell()
    // `send` reports failures to the operator itself.
    await send(wishes).catch(() => {})
    for (const { adId } of wishes) sent.delete(adId)
    tell()
    goOn()
  }

  /** `stands` is true if the ad is currently on. */
  function set(adId: string, on: boolean, stands: boolean) {
    if (on === (sent.get(adId) ?? stands)) waiting.delete(adId)
    else waiting.set(adId, on)
    goOn()
    tell()
  }

  return {
    set,
    /** Sends the collected changes immediately. Resolves when they have been answered. */
    flush,
    /** Replaces `send` for later requests. */
    sendWith: (next: QueueOptions['send']) => {
      send = next
    },
  }
}

const NOTHING_GATHERED: GatheredSwitches = { wanted: new Map(), sending: new Set() }

/** Keeps a queue while a section is mounted. Waiting changes are sent when it unmounts. */
export function useSwitchQueue(send: QueueOptions['send']) {
  const [switches, setSwitches] = useState(NOTHING_GATHERED)
  const [queue] = useState(() => createSwitchQueue({ send, onChange: setSwitches }))
  useEffect(() => queue.sendWith(send))
  useEffect(() => {
    const sendNow = () => void queue.flush()
    // Requests that start while the window closes are still sent.
    addEventListener('beforeunload', sendNow)
    return () => {
      removeEventListener('beforeunload', sendNow)
      sendNow()
    }
  }, [queue])
  return { ...switches, ...queue }
}
