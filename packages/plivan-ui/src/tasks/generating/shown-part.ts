/** Marks a part of the list that the panel can show on its own. */
export const partMark = (part: string) => ({ 'data-part': part })

/** Makes the list as high as one of its parts and scrolls to that part. Null shows the whole list. */
export function showPart(list: HTMLElement, part: string | null) {
  if (part === null) {
    list.style.height = ''
    return
  }
  const parts = [...list.querySelectorAll<HTMLElement>('[data-part]')]
  const shown = parts.find(({ dataset }) => dataset.part === part) ?? parts[0]
  if (!shown) return
  // The panel opens at that height directly, without shrinking from the height of the whole list.
  const isOpening = list.style.height === ''
  if (isOpening) list.style.transition = 'none'
  list.style.height = `${shown.offsetHeight}px`
  list.scrollTop = shown.offsetTop
  if (isOpening) list.style.transition = ''
}
