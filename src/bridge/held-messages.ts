const MAX_BUFFERED = 1000

/** Holds messages while nobody listens, and hands them to the first listener. */
export function createHeldMessages<Message>() {
  const listeners = new Set<(message: Message) => void>()
  let held: Message[] = []

  return {
    receive: (message: Message) => {
      if (listeners.size === 0) held = [...held.slice(1 - MAX_BUFFERED), message]
      // A copy, so that listeners that are added or removed meanwhile do not change who gets this
      // message.
      for (const listener of Array.from(listeners)) listener(message)
    },
    listen: (listener: (message: Message) => void) => {
      listeners.add(listener)
      const early = held
      held = []
      for (const message of early) listener(message)
      return () => void listeners.delete(listener)
    },
  }
}
