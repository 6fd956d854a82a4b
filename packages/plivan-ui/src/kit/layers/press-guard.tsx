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

/** Too short for the operator to notice something new and press it deliberately. */
const MOMENT_MS = 400
/** Presses closer together than this count as presses in the same place. */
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
 * Ignores presses on content that has just appeared, since they were meant for the content before
 * it. Checkboxes and radio buttons react immediately, since another press undoes the change, but
 * ignore the second half of a double click. `meaning` names what a press does and, in a list, its
 * place; each change restarts the guard. Put `region` on the element around the buttons. A shortcut
 * that works without the focus must check `takesPress` first.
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

  /** Whether the latest press belongs to a series that began before this content appeared. */
  const isMeantForBefore = () => isFresh && latest.since <= appearedAt.current

  function takesPress() {
    // Impatient presses often continue, so each one extends the guard.
    if (isMeantForBefore()) {
      opensAt.current = Math.max(opensAt.current, performance.now() + MOMENT_MS)
    }
    return !isFresh
  }

  const region = {
    'data-fresh': isFresh || undefined,
    onMouseDownCapture(event: SyntheticEvent) {
      // Keeps the focus where it is.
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
     * Typing or choosing shows that the new content has been seen. Not handled in the capture
     * phase: a render before the field has reported its new value would remove the typed letter.
     */
    onInput: () => setKnown(meaning),
    onClick(event: SyntheticEvent) {
      if (takesChoice(event.target)) setKnown(meaning)
    },
  }
  return { takesPress, region }
}

/**
 * A closing window stays visible for a moment. Pressing its button again in that time would repeat
 * the action.
 */
const isLeaving = ({ currentTarget }: SyntheticEvent) =>
  currentTarget.parentElement?.matches(':is([role=dialog], [role=alertdialog])[data-state=closed]')

/**
 * For when the focus has moved to another control, or the focused button is enabled again. Keeps
 * key repeats and an impatient second press from activating it. The guard ends with the first other
 * key, or with input that involves no key. After a click, Enter works immediately.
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

/** Applies `usePressGuard` to content that has no element of its own. */
export const PressGuard = ({ meaning, children }: PressGuardProps) => (
  <div role="presentation" className="contents" {...usePressGuard(meaning).region}>
    {children}
  </div>
)
