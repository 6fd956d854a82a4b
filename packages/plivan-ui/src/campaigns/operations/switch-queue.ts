import { useEffect, useState } from 'react'
import type { SwitchWish } from './switch-ads.ts'

/** Gathered presses are sent after this long without another one. */
const SWITCH_QUIET_MS = 1200
/** The longest that the first gathered press waits. */
const SWITCH_MAX_MS = 5000

interface GatheredSwitches {
  /** What was pressed last for each ad, until it has happened. */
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
 * Gathers presses of switches, so that quick ones are sent together and no ad is in two requests at
 * once. A switch that is back in its old position sends nothing.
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

  /** Sends pauses at once: an ad spends money until Meta is told, and the window may close first. */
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

  /** `stands` is whether the ad is on now. */
  function set(adId: string, on: boolean, stands: boolean) {
    if (on === (sent.get(adId) ?? stands)) waiting.delete(adId)
    else waiting.set(adId, on)
    goOn()
    tell()
  }

  return {
    set,
    /** Settles when everything that was gathered has been answered. */
    flush,
    /** Replaces `send` for the next changes. */
    sendWith: (next: QueueOptions['send']) => {
      send = next
    },
  }
}

const NOTHING_GATHERED: GatheredSwitches = { wanted: new Map(), sending: new Set() }

/** Keeps a queue while a section is shown. What still waits is sent when the section closes. */
export function useSwitchQueue(send: QueueOptions['send']) {
  const [switches, setSwitches] = useState(NOTHING_GATHERED)
  const [queue] = useState(() => createSwitchQueue({ send, onChange: setSwitches }))
  useEffect(() => queue.sendWith(send))
  useEffect(() => {
    const sendNow = () => void queue.flush()
    // A closing window gives no later chance; its last requests still go out.
    addEventListener('beforeunload', sendNow)
    return () => {
      removeEventListener('beforeunload', sendNow)
      sendNow()
    }
  }, [queue])
  return { ...switches, ...queue }
}
