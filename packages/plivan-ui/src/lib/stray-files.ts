/**
 * A file that is dropped beside the places that take one would open in place of the page or in a
 * browser. Those places speak up first, so whatever arrives here unclaimed is nobody's.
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
