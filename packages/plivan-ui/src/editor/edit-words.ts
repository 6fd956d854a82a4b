import { CANVAS } from '../overlays/entry/crop.ts'
import { showsAt } from './document/bars.ts'
import type { EditorDocument } from './document/editor-document.ts'

export const STAGE_ID = 'text-editor-stage'

/** Moves the focus to the stage, so that keyboard shortcuts act on the video again. */
export const focusStage = () => document.getElementById(STAGE_ID)?.focus({ preventScroll: true })

/** Removes the focus from a text field, which then applies its text. */
export function leaveField() {
  const { activeElement } = document
  if (activeElement?.matches('input, textarea') && activeElement instanceof HTMLElement) {
    activeElement.blur()
  }
}

/** Marks the text fields of the selection. */
export const WORDS_ATTRIBUTE = 'data-words'

/**
 * Moves the focus to the first text field of the selection, because letters would otherwise be
 * shortcuts. Returns false if there is none, for example because a narrow window hides it.
 */
export function focusWordsField() {
  const field = document.querySelector<HTMLInputElement>(
    `[${WORDS_ATTRIBUTE}] input, input[${WORDS_ATTRIBUTE}]`,
  )
  field?.focus()
  field?.select()
  return field !== null
}

/** Whether a click selected something on the video or in its timeline. */
export const choosesPart = (target: EventTarget) =>
  target instanceof Element && target.closest(`#${STAGE_ID}, [data-bar], [data-part]`) !== null

/** Marks the buttons that add text to the video. */
export const ADDS_WORDS = 'data-adds-words'

/** Whether a click there adds a text or chooses one on the video, whose words may be typed next. */
export const leadsToWords = (target: EventTarget) =>
  target instanceof Element && target.closest(`[${ADDS_WORDS}], #${STAGE_ID}`) !== null

/** The maximum number of caption rows. */
const ROWS = 3

/** Returns the caption line at a height on the canvas. Captions move up near the film's lower edge. */
export function lineAt({ caps, crop }: EditorDocument, y: number, seconds: number) {
  if (!caps) return undefined
  const { y: start, h } = crop ?? CANVAS
  const height = caps.fs * ROWS
  const top = Math.min(caps.y, start + h - height)
  const isThere = y >= top && y <= top + height
  return isThere ? caps.lines.find((line) => showsAt(line, seconds)) : undefined
}
