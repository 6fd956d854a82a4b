/** Marks the text field of a question card. */
export const ANSWER_FIELD = 'data-answer-field'

const fieldIn = (card: Element) => card.querySelector<HTMLInputElement>(`[${ANSWER_FIELD}]`)

/** Focuses the element that the operator will most likely use first. */
export function focusStep(card: HTMLElement) {
  const field = fieldIn(card)
  const row = card.querySelector<HTMLElement>('[data-option][tabindex="0"]')
  const zone = card.querySelector<HTMLElement>('[data-slot=upload-zone]')
  const entry = (field?.value ? field : null) ?? row ?? field ?? zone ?? card
  entry.focus({ preventScroll: true })
}

/** Returns the option with this number, or the text field for the number after the last option. */
export function optionOrField(card: Element, number: number) {
  const rows = card.querySelectorAll<HTMLElement>('[data-option]')
  return rows[number - 1] ?? (rows.length > 0 && number === rows.length + 1 ? fieldIn(card) : null)
}
