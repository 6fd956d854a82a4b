type Field = HTMLInputElement | HTMLTextAreaElement

/** Focuses a field so that typing continues after its text. */
export function focusFieldEnd(field: Field | null | undefined) {
  field?.focus()
  // In a field that has never been focused, the caret is before the text.
  if (field?.selectionEnd === 0) field.setSelectionRange(field.value.length, field.value.length)
}
