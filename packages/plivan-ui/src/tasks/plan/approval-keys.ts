import { type RefObject, useEffect, useEffectEvent } from 'react'
import { isLayerOver } from '../../kit/layers/open-layers.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { READING_MS } from '../model/constants.ts'
import { chatAt, isComposing, isControl } from '../questions/key-rules.ts'

/** Whether a key is meant for the chat, and not for what has the focus. */
function isFree(event: KeyboardEvent, bar: Element) {
  const { target, altKey, metaKey, ctrlKey, defaultPrevented } = event
  if (altKey || metaKey || ctrlKey || defaultPrevented || isComposing(event)) return false
  const isOnChat = !(target instanceof Element) || chatAt(target)?.contains(bar)
  return isOnChat === true && !isControl(target) && !isLayerOver(bar)
}

const focusMessageBox = (bar: Element) =>
  bar.closest('[data-slot=followup-composer]')?.querySelector('textarea')?.focus()

/**
 * Enter presses the bar's button from anywhere in the chat. `offer` names what a press would set
 * going; no Enter counts before it can have been read. Spread the result on the bar.
 */
export function useApprovalKeys(
  bar: RefObject<HTMLElement | null>,
  offer: string,
  onApprove: () => void,
) {
  const { region } = usePressGuard(offer)
  const { takesPress } = usePressGuard(offer, READING_MS)
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key, shiftKey, repeat } = event
    if (!bar.current || !isFree(event, bar.current)) return
    // Whoever types has something to say. The letter goes to the field that has the focus now.
    if (/^\p{L}$/u.test(key)) focusMessageBox(bar.current)
    if (key !== 'Enter' || shiftKey || repeat) return
    event.preventDefault()
    if (takesPress()) onApprove()
  })
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
  return region
}
