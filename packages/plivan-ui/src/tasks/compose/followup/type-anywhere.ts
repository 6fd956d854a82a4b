import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { useUiStore } from '../../../frame/ui-store.ts'
import { focusFieldEnd } from '../../../kit/fields/focus-field-end.ts'
import { isLayerOver } from '../../../kit/layers/open-layers.ts'
import { takesText } from '../../../kit/watch/key-targets.ts'
import { CHAT, digitIsFree, isForAssistant, NUMBER_PAUSE_MS } from '../../questions/key-rules.ts'

/** Elements that use typed letters themselves, to find an option. */
const SEARCHED = 'select, [role=combobox], [role=listbox], [role^=menu]'

const TYPED = {
  message: /^[\p{L}\p{N}]$/u,
  /** Without digits, which pick the question's options. */
  answer: /^\p{L}$/u,
}

/** Needed to type some signs, such as in "20%" or "20€", so they do not end a number. */
const MODIFIERS = ['Shift', 'Control', 'Alt', 'AltGraph']

export const focusFieldIn = (box: Element) =>
  focusFieldEnd(box.querySelector<HTMLTextAreaElement>('textarea:not([readonly])'))

export function focusComposerOf(id: string) {
  const box = document.querySelector(`[${CHAT}="${CSS.escape(id)}"] [data-slot=followup-composer]`)
  if (box) focusFieldIn(box)
}

/**
 * Moves the focus to the message box when the operator types outside all fields, so that the letter
 * is entered there. `onNumber` receives the number typed just before, as in "20% off" or "3rd",
 * although it has already picked an option.
 */
export function useTypeAnywhere(
  box: RefObject<Element | null>,
  mode: keyof typeof TYPED,
  onNumber: (number: string) => void,
) {
  const number = useRef('')
  const numberAt = useRef(0)
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key, target, altKey, ctrlKey, metaKey, defaultPrevented, timeStamp } = event
    const isSoon = timeStamp - numberAt.current < NUMBER_PAUSE_MS
    // Allows more time for these signs, which may be hard to find on the keyboard.
    const before = isSoon || /^[%\p{Sc}]$/u.test(key) ? number.current : ''
    const isCommand = (altKey || ctrlKey || metaKey) && !event.getModifierState('AltGraph')
    const goesOn = !isCommand && digitIsFree(target) && /^[\d ]$/.test(key)
    if (!MODIFIERS.includes(key)) {
      number.current = goesOn ? before + key : ''
      numberAt.current = timeStamp
    }
    const begins = TYPED[mode].test(key) || (/\d/.test(before) && /^[^\d ]$/u.test(key))
    if (defaultPrevented || isCommand || !begins) return
    if (takesText(target) || (target instanceof Element && target.closest(SEARCHED))) return
    if (!box.current || isLayerOver(box.current)) return
    // The assistant's field has not received the number, so the chat takes it with the rest.
    if (/\d/.test(before)) onNumber(before)
    else if (isForAssistant(target)) return useUiStore.getState().open('assistant')
    focusFieldIn(box.current)
  })
  useEffect(() => {
    const listening = new AbortController()
    const { signal } = listening
    const forget = () => void (number.current = '')
    window.addEventListener('keydown', onKeyDown, { signal })
    // Forgets the number if a field has received it, or if the pointer is used next.
    window.addEventListener('input', forget, { signal })
    window.addEventListener('pointerdown', forget, { signal })
    return () => listening.abort()
  }, [])
}
