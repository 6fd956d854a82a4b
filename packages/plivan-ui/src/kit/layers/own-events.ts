import type { SyntheticEvent } from 'react'

const stop = (event: SyntheticEvent) => event.stopPropagation()

function refuseFile(event: SyntheticEvent) {
  // Left alone, the window opens a dropped file in place of the page.
  event.preventDefault()
  event.stopPropagation()
}

/**
 * What happens in a dialog also reaches the components around it, such as a message box, which would
 * take the dropped photo as well.
 */
export const ownEvents = {
  onDragOver: refuseFile,
  onDrop: refuseFile,
  onPaste: stop,
  onSubmit: stop,
}
