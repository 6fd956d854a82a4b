import { type RefObject, useLayoutEffect, useState } from 'react'
import { watchSizes } from './sizes.ts'

const LETTERS_A_LINE = 80

/**
 * Estimates from the length of a text whether it needs clamping, for a block that has not been laid
 * out.
 */
export function needsClamp(text: string, lines: number) {
  const drawn = text
    .split('\n')
    .reduce((sum, line) => sum + Math.max(Math.ceil(line.length / LETTERS_A_LINE), 1), 0)
  return drawn > lines
}

/** For a block that shows only its first lines until it is expanded. */
export function useClamp(block: RefObject<HTMLElement | null>, text: string, lines: number) {
  const [expanded, setExpanded] = useState(false)
  const [overflows, setOverflows] = useState(() => needsClamp(text, lines))

  useLayoutEffect(() => {
    const element = block.current
    // An expanded block hides nothing, but its button must remain.
    if (!element || expanded) return
    const measure = () => {
      const { scrollHeight, clientHeight } = element
      const laidOut = scrollHeight > 0 && clientHeight > 0
      setOverflows(laidOut ? scrollHeight > clientHeight + 1 : needsClamp(text, lines))
    }
    measure()
    return watchSizes([element], measure)
  }, [block, text, lines, expanded])

  return {
    expanded,
    overflows,
    toggle: () => setExpanded(!expanded),
    expand: () => setExpanded(true),
  }
}
