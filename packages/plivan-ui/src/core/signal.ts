/** Creates a signal that notifies every listener, even if one of them throws. */
export function createSignal<News = void>() {
  const listeners = new Set<(news: News) => void>()

  const subscribe = (listener: (news: News) => void) => {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  }

  const emit = (news: News) => {
    // A copy, so that a listener that unsubscribes and subscribes again is called only once.
    for (const listener of new Set(listeners)) {
      try {
        listener(news)
      } catch (error) {
        console.error('[plivan] a listener failed', error)
      }
    }
  }

  return { subscribe, emit }
}
