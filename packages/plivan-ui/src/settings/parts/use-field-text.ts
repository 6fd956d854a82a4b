import { useState } from 'react'

/** What is typed into a field. It follows the stored value when that changes. */
export function useFieldText(stored: string) {
  const [typed, setTyped] = useState({ text: stored, over: stored })
  if (typed.over !== stored) setTyped({ text: stored, over: stored })
  return [typed.text, (text: string) => setTyped({ text, over: stored })] as const
}
