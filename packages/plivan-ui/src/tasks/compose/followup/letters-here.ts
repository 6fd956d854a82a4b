import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { writeOn } from '../../../kit/fields/write-on.ts'
import { isLayerOver } from '../../../kit/layers/open-layers.ts'
import { takesText } from '../../../kit/watch/key-targets.ts'
import { digitIsFree } from '../../questions/key-rules.ts'

/** These look themselves for what is typed. */
const SEARCHED = 'select, [role=combobox], [role=listbox], [role^=menu]'

const TYPED = {
  message: /^[\p{L}\p{N}]$/u,
  /** Digits pick the question's options. */
  answer: /^\p{L}$/u,
}

export const writeIn = (box: Element) =>
  writeOn(box.querySelector<HTMLTextAreaElement>('textarea:not([readonly])'))

/**
 * Whoever types beside all fields has something to say. A letter goes to what has the focus then.
 * `onNumber` gets the number before it, which has picked an option although it began the words.
 */
export function useLettersHere(
  box: RefObject<Element | null>,
  mode: keyof typeof TYPED,
  onNumber: (number: string) => void,
) {
  const number = useRef('')
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key, target, altKey, ctrlKey, metaKey, defaultPrevented } = event
    const before = number.current
    const goesOn = digitIsFree(target) && /^[\d ]$/.test(key)
    if (key !== 'Shift') number.current = goesOn ? before + key : ''
    const isCommand = (altKey || ctrlKey || metaKey) && !event.getModifierState('AltGraph')
    if (defaultPrevented || isCommand || !TYPED[mode].test(key)) return
    if (takesText(target) || (target instanceof Element && target.closest(SEARCHED))) return
    if (!box.current || isLayerOver(box.current)) return
    if (/^\d+ $/.test(before)) onNumber(before)
    writeIn(box.current)
  })
  useEffect(() => {
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [])
}
