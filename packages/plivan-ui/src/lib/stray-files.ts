/**
 * Ignores files dropped outside the places that accept them, which would otherwise open in place of
 * the page or in a browser. Those places handle the event first, so an event that arrives here
 * unhandled belongs to none of them.
 */
export function ignoreStrayFiles() {
  const ignore = (event: DragEvent) => {
    if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return
    event.preventDefault()
    event.dataTransfer.dropEffect = 'none'
  }
  addEventListener('dragover', ignore)
  addEventListener('drop', ignore)
}
