import type { SyntheticEvent } from 'react'

const stop = (event: SyntheticEvent) => event.stopPropagation()

function refuseFile(event: SyntheticEvent) {
  // By default the window opens a dropped file in place of the page.
  event.preventDefault()
  event.stopPropagation()
}

/**
 * Events in a dialog also reach the React components around it, such as a message box, which would
 * take a dropped photo as well.
 */
export const eventBarrier = {
  onDragOver: refuseFile,
  onDrop: refuseFile,
  onPaste: stop,
  onSubmit: stop,
}
