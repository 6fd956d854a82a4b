const MAX_BUFFERED = 1000

/** Buffers messages while there is no listener, and passes them to the next one. */
export function createHeldMessages<Message>() {
  const listeners = new Set<(message: Message) => void>()
  let held: Message[] = []

  return {
    receive: (message: Message) => {
      if (listeners.size === 0) held = [...held.slice(1 - MAX_BUFFERED), message]
      // Iterates over a copy, so that listeners added or removed during the loop do not change who
      // gets this message.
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
