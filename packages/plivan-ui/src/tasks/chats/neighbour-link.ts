/**
 * Finds the link to focus when a row disappears: that of the next row, or of the previous one if
 * the row was the last.
 */
export function neighbourLink(element: Element) {
  const list = element.closest('[data-rows]')
  const links = [...(list?.querySelectorAll<HTMLElement>('[data-row-link]') ?? [])]
  const place = links.findIndex((link) => link.parentElement?.contains(element))
  return links[place + 1] ?? links[place - 1] ?? null
}
