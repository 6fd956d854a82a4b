import { useEffect, useRef } from 'react'

/** The longest pause between two letters of a word, in ms. */
const WORD_MS = 1000
/** How long a letter waits for another one before it counts, in ms. */
const LONE_MS = 300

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
      // Pressed alone, the space bar plays the video.
      const isTyping = before.key === ' ' ? before.isInWord : before.key.length === 1
      latest.current = { key, at, isInWord: isOther && isTyping && at - before.at < WORD_MS }
      if (latest.current.isInWord && key.length === 1) clearTimeout(timer.current)
    }
    window.addEventListener('keydown', noteKey, true)
    return () => window.removeEventListener('keydown', noteKey, true)
  }, [])
  return (press: () => void) => {
    if (latest.current.isInWord) return
    clearTimeout(timer.current)
    timer.current = setTimeout(press, LONE_MS)
  }
}
