const TOAST_HOST = '[data-sonner-toaster]'
const JUST_OPENED = '[role=dialog][data-state=open] > [data-fresh]'

export const isToastEvent = ({ target }: Event) =>
  target instanceof Element && target.closest(TOAST_HOST) !== null

/**
 * Wraps a handler of presses outside a window, which stays open when a toast is used, and when a
 * double click on the button that opens it ends beside it.
 */
export const keepWindowOpen =
  <E extends Event>(handler?: (event: E) => void) =>
  (event: E) => {
    if (isToastEvent(event) || document.querySelector(JUST_OPENED)) event.preventDefault()
    handler?.(event)
  }
