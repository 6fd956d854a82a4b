/** Carries news to whoever listens. One listener's failure keeps none of the others from hearing. */
export function createSignal<News = void>() {
  const listeners = new Set<(news: News) => void>()

  const subscribe = (listener: (news: News) => void) => {
    listeners.add(listener)
    return () => {
      listeners.delete(listener)
    }
  }

  const emit = (news: News) => {
    // A copy, since a listener that leaves and comes back would otherwise be told without end.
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
