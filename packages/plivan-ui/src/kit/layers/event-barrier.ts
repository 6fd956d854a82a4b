import type { SyntheticEvent } from 'react'

const stop = (event: SyntheticEvent) => event.stopPropagation()

function refuseFile(event: SyntheticEvent) {
  // By default the window opens a dropped file in place of the page.
  event.preventDefault()
  event.stopPropagation()
}

/**
 * React events bubble from a dialog to the components that render it, such as a message box, which
 * would also take a dropped photo.
 */
export const eventBarrier = {
  onDragOver: refuseFile,
  onDrop: refuseFile,
  onPaste: stop,
  onSubmit: stop,
}
