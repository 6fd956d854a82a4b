const LAYERS = ['dialog', 'alertdialog', 'menu', 'listbox']
  .map((role) => `[role=${role}][data-state=open]`)
  .join()
/** Inline sheets are part of the page. */
const OVER_PAGE = `:is(${LAYERS}):not([data-placement=inline])`

/** A dialog, a menu or a list is open above the element. */
export const isLayerOver = (element: Element) =>
  [...document.querySelectorAll(LAYERS)].some((layer) => !layer.contains(element))

/**
 * Acts as soon as no dialog, menu or list is open over the page, which may be at once. The returned
 * function calls it off.
 */
export function whenPageIsFree(action: () => void) {
  const isCovered = () => document.querySelector(OVER_PAGE) !== null
  const observer = new MutationObserver(() => {
    if (isCovered()) return
    observer.disconnect()
    action()
  })
  if (isCovered()) observer.observe(document.body, { childList: true, subtree: true })
  else action()
  return () => observer.disconnect()
}
