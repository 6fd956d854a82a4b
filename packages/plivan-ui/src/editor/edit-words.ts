import { CANVAS } from '../overlays/entry/crop.ts'
import { showsAt } from './document/bars.ts'
import type { EditorDocument } from './document/editor-document.ts'

export const STAGE_ID = 'text-editor-stage'

/** Moves the focus to the stage, so that the keys act on the video again. */
export const focusStage = () => document.getElementById(STAGE_ID)?.focus({ preventScroll: true })

/** Takes the focus from a text field, which then applies what was typed. */
export function leaveField() {
  const { activeElement } = document
  if (activeElement?.matches('input, textarea') && activeElement instanceof HTMLElement) {
    activeElement.blur()
  }
}

/** Marks the fields that hold the words of what is selected. */
export const WORDS = 'data-words'

/**
 * Moves the focus to the first field with the words of the selection, because letters would
 * otherwise be shortcuts. Returns false without such a field, which a narrow window may hide.
 */
export function focusWordsField() {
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

/** The most rows that captions take. */
const ROWS = 3

/** The caption line at a height of the canvas. Near the film's lower edge captions move up. */
export function lineAt({ caps, crop }: EditorDocument, y: number, seconds: number) {
  if (!caps) return undefined
  const { y: start, h } = crop ?? CANVAS
  const height = caps.fs * ROWS
  const top = Math.min(caps.y, start + h - height)
  const isThere = y >= top && y <= top + height
  return isThere ? caps.lines.find((line) => showsAt(line, seconds)) : undefined
}
