import { useEffect, useEffectEvent } from 'react'
import { letterOf } from '../../lib/shortcuts.ts'
import { useWindowOpen } from '../layers/window-open.tsx'
import { takesArrows, takesSpace, takesText } from './key-targets.ts'

/** Steps through a list of which one item is shown. */
export interface ViewWalk {
  /** Counts from 1. */
  index: number
  /** Null while the number is unknown. */
  total: number | null
  onPrev?: () => void
  onNext?: () => void
}

export interface ViewKeys {
  walk?: ViewWalk
  /** True while something is running that moving to another item would interrupt. */
  held?: boolean
  /** Keyed by lower-case letter. */
  shortcuts?: Record<string, () => void>
  onPlay?: () => void
  onSound?: () => void
}

/** Handles the keys of a dialog that shows a video or a picture. Call it inside the dialog. */
export function useViewKeys({ walk, held = false, shortcuts = {}, onPlay, onSound }: ViewKeys) {
  const covered = useWindowOpen()

  const actionOf = (event: KeyboardEvent) => {
    const { target, key, code, repeat, shiftKey } = event
    if (key === ' ' || code === 'Space') return takesSpace(target) ? undefined : onPlay
    if (key === 'ArrowLeft' || key === 'ArrowRight') {
      if (held || takesArrows(target)) return
      return key === 'ArrowLeft' ? walk?.onPrev : walk?.onNext
    }
    if (repeat || shiftKey) return
    const letter = letterOf(event)
    return letter === 'm' && onSound ? onSound : shortcuts[letter]
  }

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { target, defaultPrevented, metaKey, ctrlKey, altKey } = event
    if (defaultPrevented || metaKey || ctrlKey || altKey) return
    if (covered || !inDialog(target) || takesText(target)) return
    const action = actionOf(event)
    if (!action) return
    event.preventDefault()
    // Holding the space bar would start and stop the video repeatedly.
    if (event.repeat && action === onPlay) return
    action()
  })

  useEffect(() => {
    document.addEventListener('keydown', onKeyDown)
    return () => document.removeEventListener('keydown', onKeyDown)
  }, [])
}

/**
 * Menus and hints opened from the dialog are outside it and keep their keys. Keys pressed while the
 * dialog closes are meant for the page behind it.
 */
const OPEN_DIALOG = '[data-slot=dialog-content][data-state=open]'
const inDialog = (target: EventTarget | null) =>
  target === document.body || (target instanceof Element && target.closest(OPEN_DIALOG) !== null)
