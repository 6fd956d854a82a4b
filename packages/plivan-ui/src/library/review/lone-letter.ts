import { useEffect, useRef } from 'react'

/** The longest pause between two letters of a word, in ms. */
const WORD_MS = 300

/**
 * Guards a single-letter shortcut that makes a decision: the letter is ignored if it is typed as
 * part of a word.
 */
export function useLoneLetter() {
  const latest = useRef({ key: '', at: -Infinity, isInWord: false })
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => {
    function noteKey({ key }: KeyboardEvent) {
      const before = latest.current
      const at = performance.now()
      // Pressing the same letter twice is impatience, not typing.
      const isOther = key !== before.key
      latest.current = { key, at, isInWord: isOther && at - before.at < WORD_MS }
      if (isOther && key.length === 1) clearTimeout(timer.current)
    }
    window.addEventListener('keydown', noteKey, true)
    return () => window.removeEventListener('keydown', noteKey, true)
  }, [])
  return (press: () => void) => {
    if (latest.current.isInWord) return
    clearTimeout(timer.current)
    timer.current = setTimeout(press, WORD_MS)
  }
}
