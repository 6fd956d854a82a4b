const TOAST_HOST = '[data-sonner-toaster]'
const JUST_OPENED = '[role=dialog][data-state=open] > [data-fresh]'

export const isToastEvent = ({ target }: Event) =>
  target instanceof Element && target.closest(TOAST_HOST) !== null

/**
 * Wraps a dialog's handler for presses outside it. Pressing a toast does not close the dialog, nor
 * does the second half of the double click that opened it.
 */
export const keepWindowOpen =
  <E extends Event>(handler?: (event: E) => void) =>
  (event: E) => {
    if (isToastEvent(event) || document.querySelector(JUST_OPENED)) event.preventDefault()
    handler?.(event)
  }
