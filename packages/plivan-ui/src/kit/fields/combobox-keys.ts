import type { ReactNode } from 'react'

export interface ComboboxOption {
  id: string
  /** The main line. Pass an element to highlight search matches. */
  title: ReactNode
  /** The option's name for screen readers and for typeahead. */
  label?: string
  meta?: ReactNode
  tag?: ReactNode
  disabled?: boolean
}

/** Keys pressed within this time of each other are combined into one text. */
export const COMBOBOX_TYPEAHEAD_MS = 500

export interface TypedText {
  text: string
  at: number
}

export const NOTHING_TYPED: TypedText = { text: '', at: 0 }

export function optionText({ label, title }: ComboboxOption) {
  if (label) return label
  return typeof title === 'string' || typeof title === 'number' ? String(title) : ''
}

export const isPrintable = (event: {
  key: string
  ctrlKey: boolean
  metaKey: boolean
  altKey: boolean
}) => event.key.length === 1 && !event.ctrlKey && !event.metaKey && !event.altKey

type Typeahead = { typed: TypedText; activeId: string | undefined }

/** Returns null for a space that does not continue a typed text. */
export function typeahead(
  pickable: readonly ComboboxOption[],
  activeId: string | undefined,
  before: TypedText,
  key: string,
  now: number,
): Typeahead | null {
  const goesOn = before.text !== '' && now - before.at < COMBOBOX_TYPEAHEAD_MS
  if (key === ' ' && !goesOn) return null

  const text = (goesOn ? before.text + key : key).toLowerCase()
  const first = text.charAt(0)
  const oneLetter = text === first.repeat(text.length)
  const wanted = oneLetter ? first : text

  // Pressing the same letter repeatedly cycles through the options that begin with it.
  const active = pickable.findIndex(({ id }) => id === activeId)
  const start = active < 0 ? 0 : active + (oneLetter ? 1 : 0)
  const found = [...pickable.slice(start), ...pickable.slice(0, start)].find((option) =>
    optionText(option).toLowerCase().startsWith(wanted),
  )
  return { typed: { text, at: now }, activeId: found?.id ?? activeId }
}

/** Returns the option that an arrow key moves to, wrapping around at the ends of the list. */
export function neighbour(
  pickable: readonly ComboboxOption[],
  activeId: string | undefined,
  direction: 1 | -1,
) {
  const active = pickable.findIndex(({ id }) => id === activeId)
  if (active < 0) return pickable.at(direction > 0 ? 0 : -1)?.id
  return pickable.at((active + direction) % pickable.length)?.id
}
