import { useEffect, useEffectEvent, useState } from 'react'

/**
 * Handles Escape before the surrounding layer does, for something smaller such as a drag or a note,
 * until the returned function is called. Layers listen on the document, so this listens on the
 * window, which receives the key first.
 */
export function takeEscape(onEscape: () => void) {
  const onKeyDown = (event: KeyboardEvent) => {
    // Escape also dismisses the suggestions of an input method.
    if (event.key !== 'Escape' || event.isComposing) return
    event.preventDefault()
    event.stopPropagation()
    onEscape()
  }
  window.addEventListener('keydown', onKeyDown, true)
  return () => window.removeEventListener('keydown', onKeyDown, true)
}

/**
 * While the field is focused and `wanted` is true, Escape runs `action` instead of closing the
 * layer around the field.
 */
export function useOwnEscape(wanted: boolean, action: () => void) {
  const [focused, setFocused] = useState(false)
  const onEscape = useEffectEvent(action)
  const own = focused && wanted
  useEffect(() => (own ? takeEscape(() => onEscape()) : undefined), [own])
  return { onFocus: () => setFocused(true), onBlur: () => setFocused(false) }
}
