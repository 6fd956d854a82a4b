import { type RefObject, useEffect, useEffectEvent } from 'react'
import { isLayerOver } from '../../kit/layers/open-layers.ts'
import {
  type CardKeys,
  chatAt,
  digitIsFree,
  isComposing,
  isControl,
  QUESTION_CARD,
} from './key-rules.ts'

interface CardKeysOptions {
  keys: CardKeys
  locked: boolean
  onContinue: () => void
  /** Returns whether the card handled the digit. */
  onDigit: (digit: number) => boolean
}

/** Handles the keys of a question card that none of its controls handles. */
export function useCardKeys(
  card: RefObject<HTMLElement | null>,
  { keys, locked, onContinue, onDigit }: CardKeysOptions,
) {
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    const { key } = event
    const target = event.target instanceof Element ? event.target : document.body
    if (event.defaultPrevented || event.metaKey || event.ctrlKey || event.altKey) return
    if (isComposing(event) || event.repeat || !card.current || isLayerOver(card.current)) return
    const around = target.closest(`[${QUESTION_CARD}]`)
    if (around !== card.current && (around || keys === 'focus')) return
    if (key === 'Enter' && !event.shiftKey) {
      const isOnChat = chatAt(target)?.contains(card.current)
      if (!isOnChat || isControl(target)) return
      event.preventDefault()
      onContinue()
    } else if (/^[1-9]$/.test(key) && digitIsFree(target) && onDigit(Number(key))) {
      event.preventDefault()
    }
  })
  useEffect(() => {
    if (locked) return undefined
    window.addEventListener('keydown', onKeyDown)
    return () => window.removeEventListener('keydown', onKeyDown)
  }, [locked])
}
