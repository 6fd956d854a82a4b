/*
 * Shortcuts of a whole view must not take a key from an element that uses it itself, such as a
 * field, a button or a list.
 */

const TEXT_FIELDS = [
  'textarea',
  'input:not([type=checkbox], [type=radio], [type=range], [type=button], [type=file], [type=color])',
  '[contenteditable]:not([contenteditable=false])',
]

const PRESSED_BY_SPACE = [
  'button, select, summary, input:not([type=range])',
  '[role=button], [role=checkbox], [role=switch], [role=radio], [role=tab], [role=option]',
  '[role^=menuitem]',
]

const MOVED_BY_ARROWS = [
  'input, select',
  '[role=slider], [role=separator], [role=radio], [role=tab], [role=option], [role^=menuitem]',
  '[role=toolbar][aria-orientation=vertical] *',
]

const CHOICES = '[role=checkbox], [role=radio], [type=checkbox], [type=radio]'

const within = (selectors: string[]) => {
  const selector = selectors.join()
  return (target: EventTarget | null) =>
    target instanceof Element && target.closest(selector) !== null
}

export const takesText = within(TEXT_FIELDS)
export const takesSpace = within([...TEXT_FIELDS, ...PRESSED_BY_SPACE])
export const takesArrows = within([...TEXT_FIELDS, ...MOVED_BY_ARROWS])

/** Whether the target is a checkbox or a radio button, or the label of one. */
export function takesChoice(target: EventTarget | null) {
  if (!(target instanceof Element)) return false
  const control = target.closest('label')?.control ?? target
  return control.closest(CHOICES) !== null
}
