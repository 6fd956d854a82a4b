import { useEffect, useRef } from 'react'

/** The longest pause between two letters of a typed word. */
const WORD_MS = 300

/**
 * Guards a shortcut of one letter that decides something: the letter is ignored when it is typed as
 * part of a word.
 */
export function useLoneLetter() {
  const latest = useRef({ key: '', at: -Infinity, isInWord: false })
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => {
    function noteKey({ key }: KeyboardEvent) {
      const before = latest.current
      const at = performance.now()
      // The same letter twice is an impatient press, not a word.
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
