import { useState } from 'react'

/** The text typed into a field. It is reset when the stored value changes. */
export function useFieldText(stored: string) {
  const [typed, setTyped] = useState({ text: stored, over: stored })
  if (typed.over !== stored) setTyped({ text: stored, over: stored })
  return [typed.text, (text: string) => setTyped({ text, over: stored })] as const
}
