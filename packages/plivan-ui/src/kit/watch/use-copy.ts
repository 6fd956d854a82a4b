import { useEffect, useRef, useState } from 'react'
import { copyText } from '../../lib/copy-text.ts'

/** How long a button shows that the text was copied. */
const COPIED_RESET_MS = 2000

/** Copies text to the clipboard. `copied` is true for a moment afterwards. */
export function useCopy() {
  const [copied, setCopied] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  /** Returns false if the text could not be copied. */
  async function copy(text: string) {
    const worked = await copyText(text)
    if (worked) {
      setCopied(true)
      clearTimeout(timer.current)
      timer.current = setTimeout(() => setCopied(false), COPIED_RESET_MS)
    }
    return worked
  }

  return { copied, copy }
}
