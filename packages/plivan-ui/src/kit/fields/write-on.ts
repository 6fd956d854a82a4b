type Field = HTMLInputElement | HTMLTextAreaElement

/** Gives a field the focus, for whoever goes on with what is written there. */
export function writeOn(field: Field | null | undefined) {
  field?.focus()
  // In a field that nobody has used yet the caret stands before its words.
  if (field?.selectionEnd === 0) field.setSelectionRange(field.value.length, field.value.length)
}
