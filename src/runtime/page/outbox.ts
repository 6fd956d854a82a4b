/**
 * Passes messages on in order. Those that arrive during a call are passed on together in the next
 * one.
 */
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
      // The receiver is gone, so the messages are dropped.
    } finally {
      busy = false
    }
  }

  return {
    send(message: Message) {
      waiting.push(message)
      if (!busy) delivered = deliver()
    },
    /** Settles when everything that was sent has been delivered. */
    delivered: () => delivered,
  }
}
