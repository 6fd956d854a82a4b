import {
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type SyntheticEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { takesChoice, takesText } from '../watch/key-targets.ts'
import './press-guard.css'

/** Nobody sees, understands and presses something new in less time. */
const MOMENT_MS = 400
/** Presses that are nearer to each other are meant for the same thing. */
const SAME_PLACE_PX = 24

/** The latest press, and when the quick series of presses at that place or of that key began. */
const latest = { x: 0, y: 0, key: '', at: -Infinity, since: -Infinity }

function notePress({ x = 0, y = 0, key = '' }) {
  const at = performance.now()
  const isSame = key === latest.key && Math.hypot(x - latest.x, y - latest.y) < SAME_PLACE_PX
  const since = isSame && at - latest.at < MOMENT_MS ? latest.since : at
  Object.assign(latest, { x, y, key, at, since })
}
globalThis.window?.addEventListener('mousedown', ({ x, y }) => notePress({ x, y }), true)
globalThis.window?.addEventListener('keydown', ({ key }) => notePress({ key }), true)

/**
 * Keeps presses away from what has just appeared: they were meant for what stood there before. A choice
 * counts at once, since another press takes it back, unless it is the second half of a double click.
 * `meaning` names what a press does and, in a list, its place; each change begins the moment anew.
 * Put `region` on the element around the buttons. A key that works without the focus asks
 * `takesPress` first.
 */
export function usePressGuard(meaning = '', momentMs = MOMENT_MS) {
  const [known, setKnown] = useState<string | null>(null)
  const opensAt = useRef(0)
  const appearedAt = useRef(0)
  const isFresh = known !== meaning

  useLayoutEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    function wait() {
      const left = opensAt.current - performance.now()
      if (left > 0) timer = setTimeout(wait, left)
      else setKnown(meaning)
    }
    appearedAt.current = performance.now()
    opensAt.current = appearedAt.current + momentMs
    wait()
    return () => {
      clearTimeout(timer)
      setKnown(null)
    }
  }, [meaning, momentMs])

  /** Whether the latest press goes on with what was pressed here before. */
  const isMeantForBefore = () => isFresh && latest.since <= appearedAt.current

  function takesPress() {
    // Whoever presses impatiently goes on for a while.
    if (isMeantForBefore()) {
      opensAt.current = Math.max(opensAt.current, performance.now() + MOMENT_MS)
    }
    return !isFresh
  }

  const region = {
    'data-fresh': isFresh || undefined,
    onMouseDownCapture(event: SyntheticEvent) {
      // The focus stays where it is.
      if (isFresh && !takesText(event.target)) event.preventDefault()
    },
    onClickCapture(event: MouseEvent) {
      if (isLeaving(event)) return drop(event)
      if (takesText(event.target)) return
      const isTaken = takesChoice(event.target)
        ? event.detail !== 2 || !isMeantForBefore()
        : takesPress()
      if (!isTaken) drop(event)
    },
    onKeyDownCapture(event: KeyboardEvent) {
      const isInText = takesText(event.target)
      const isPress =
        event.key === ' ' ? !isInText && !takesChoice(event.target) : event.key === 'Enter'
      if (!isPress) return
      if (isLeaving(event) || (event.repeat && !isInText) || !takesPress()) drop(event)
    },
    /**
     * Whoever types or chooses has seen it. Not as it goes down to the field: drawing anew then, before
     * the field has told what was typed, would take the letter back.
     */
    onInput: () => setKnown(meaning),
    onClick(event: SyntheticEvent) {
      if (takesChoice(event.target)) setKnown(meaning)
    },
  }
  return { takesPress, region }
}

/**
 * A window stays in sight for a moment after it has closed. Whoever presses its button once more then
 * would order the same again.
 */
const isLeaving = ({ currentTarget }: SyntheticEvent) =>
  currentTarget.parentElement?.matches(':is([role=dialog], [role=alertdialog])[data-state=closed]')

/**
 * For a key press that leads the focus to another control, which neither the rest of that press nor
 * an impatient second one may press. Ends with the first other key, and with words that come
 * without one. After a click, an Enter is no second press.
 */
export function guardKeys(momentMs = latest.key ? MOMENT_MS : 0) {
  const watching = new AbortController()
  let opensAt = performance.now() + momentMs
  function onKeyDown(event: globalThis.KeyboardEvent) {
    const now = performance.now()
    const isPress = event.key === 'Enter' || (event.key === ' ' && !takesText(event.target))
    if (!isPress || (now >= opensAt && !event.repeat)) {
      watching.abort()
      return
    }
    opensAt = Math.max(opensAt, now + MOMENT_MS)
    drop(event)
  }
  const { signal } = watching
  window.addEventListener('keydown', onKeyDown, { capture: true, signal })
  window.addEventListener('input', () => watching.abort(), { signal })
}

function drop(event: Pick<Event, 'preventDefault' | 'stopPropagation'>) {
  event.preventDefault()
  event.stopPropagation()
}

interface PressGuardProps {
  meaning?: string
  children: ReactNode
}

/** The same for content without an element of its own. */
export const PressGuard = ({ meaning, children }: PressGuardProps) => (
  <div role="presentation" className="contents" {...usePressGuard(meaning).region}>
    {children}
  </div>
)
