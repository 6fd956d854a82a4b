import { CANVAS } from '../overlays/entry/crop.ts'
import { showsAt } from './document/bars.ts'
import type { EditorDocument } from './document/editor-document.ts'

export const STAGE_ID = 'text-editor-stage'

/** The stage takes the focus that something gives up, so that the keys act on the video again. */
export const focusStage = () => document.getElementById(STAGE_ID)?.focus({ preventScroll: true })

/** A field takes what was typed when the focus leaves it. */
export function leaveField() {
  const { activeElement } = document
  if (activeElement?.matches('input, textarea') && activeElement instanceof HTMLElement) {
    activeElement.blur()
  }
}

/** Marks the fields that hold the words of what is selected. */
export const WORDS = 'data-words'

/**
 * Leads from a text to the first field of its words. Whoever presses a text twice is about to type,
 * and the letters would else be shortcuts. Tells whether there is such a field, which a narrow window
 * may hide.
 */
export function editWords() {
  const field = document.querySelector<HTMLInputElement>(`[${WORDS}] input, input[${WORDS}]`)
  field?.focus()
  field?.select()
  return field !== null
}

/** Whether a press chose something on the video or in its timeline. */
export const choosesPart = (target: EventTarget) =>
  target instanceof Element && target.closest(`#${STAGE_ID}, [data-bar], [data-part]`) !== null

/** Marks the buttons that put words on the video. */
export const ADDS_WORDS = 'data-adds-words'

export const addsWords = (target: EventTarget) =>
  target instanceof Element && target.closest(`[${ADDS_WORDS}]`) !== null

/** Captions may take as many rows. */
const ROWS = 3

/** The caption line that shows at a height of the canvas. At the end of the film it stands higher. */
export function lineAt({ caps, crop }: EditorDocument, y: number, seconds: number) {
  if (!caps) return undefined
  const { y: start, h } = crop ?? CANVAS
  const height = caps.fs * ROWS
  const top = Math.min(caps.y, start + h - height)
  const isThere = y >= top && y <= top + height
  return isThere ? caps.lines.find((line) => showsAt(line, seconds)) : undefined
}
