import type { LibraryTextCaptions } from '@plivan/contract/records/library-text.ts'
import { showsAt } from './document/bars.ts'

/** Marks the fields that hold the words of what is selected. */
export const WORDS = 'data-words'

/**
 * Leads from a text to the first field of its words. Whoever presses a text twice is about to type,
 * and the letters would else be shortcuts.
 */
export function editWords() {
  const field = document.querySelector<HTMLInputElement>(`[${WORDS}] input, input[${WORDS}]`)
  field?.focus()
  field?.select()
}

/** Captions may take as many rows. */
const ROWS = 3

/** The caption line that shows at a height of the canvas. */
export const lineAt = (caps: LibraryTextCaptions | null, y: number, seconds: number) =>
  caps && y >= caps.y && y <= caps.y + caps.fs * ROWS
    ? caps.lines.find((line) => showsAt(line, seconds))
    : undefined
