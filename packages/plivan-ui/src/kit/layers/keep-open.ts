const TOAST_HOST = '[data-sonner-toaster]'

export const isToastEvent = ({ target }: Event) =>
  target instanceof Element && target.closest(TOAST_HOST) !== null

/** Wraps a handler of presses outside a layer, so that using a toast does not close the layer. */
export const keepOpenForToasts =
  <E extends Event>(handler?: (event: E) => void) =>
  (event: E) => {
    if (isToastEvent(event)) event.preventDefault()
    handler?.(event)
  }
