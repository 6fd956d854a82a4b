import { type RefObject, useEffect, useEffectEvent } from 'react'
import { isLayerOver } from '../../kit/layers/open-layers.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { READING_MS } from '../model/constants.ts'
import { chatAt, isComposing, isControl, QUESTION_CARD } from '../questions/key-rules.ts'

/** Whether Enter approves. If not, the focused element handles it. */
function enterApproves(event: KeyboardEvent, bar: Element) {
  const { key, target, repeat, defaultPrevented } = event
  const isBare = !event.shiftKey && !event.altKey && !event.metaKey && !event.ctrlKey
  if (key !== 'Enter' || !isBare || repeat || defaultPrevented || isComposing(event)) return false
  const isOnChat = !(target instanceof Element) || chatAt(target)?.contains(bar)
  const isOnQuestion = target instanceof Element && target.closest(`[${QUESTION_CARD}]`) !== null
  return isOnChat === true && !isOnQuestion && !isControl(target) && !isLayerOver(bar)
}

/**
 * Lets Enter press the bar's button from anywhere in the chat. `offer` identifies what a press
 * would start: when it changes, Enter is ignored until the operator has had time to read the new
 * offer. Spread the result on the bar.
 */
export function useApprovalKeys(
  bar: RefObject<HTMLElement | null>,
  offer: string,
  onApprove: () => void,
) {
  const { region } = usePressGuard(offer)
  const { takesPress } = usePressGuard(offer, READING_MS)
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (!bar.current || !enterApproves(event, bar.current)) return
    event.preventDefault()
    if (takesPress()) onApprove()
  })
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
  return region
}
