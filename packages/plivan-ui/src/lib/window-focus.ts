/**
 * Runs an action whenever the window gets the focus again. Each call stands for itself: the browser
 * keeps a listener once however often it is added, and components that share a function would end
 * it for one another.
 */
export function onWindowFocus(action: () => void) {
  const listener = () => action()
  addEventListener('focus', listener)
  return () => removeEventListener('focus', listener)
}
