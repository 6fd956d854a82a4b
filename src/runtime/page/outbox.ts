/** Passes messages on in order. All that come while a call is under way travel in the next one. */
export function createOutbox<Message>(pass: (messages: Message[]) => Promise<unknown>) {
  let waiting: Message[] = []
  let busy = false
  let delivered = Promise.resolve()

  async function deliver() {
    busy = true
    try {
      while (waiting.length > 0) {
        const messages = waiting
        waiting = []
        await pass(messages)
      }
    } catch {
      // Whoever left meanwhile need not be told.
    } finally {
      busy = false
    }
  }

  return {
    send(message: Message) {
      waiting.push(message)
      if (!busy) delivered = deliver()
    },
    /** Settles when all that was sent has been taken. */
    delivered: () => delivered,
  }
}
