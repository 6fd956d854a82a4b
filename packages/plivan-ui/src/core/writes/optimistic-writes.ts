import { createQueue } from './queue.ts'

type Change<Value> = (value: Value) => Value

interface Shown<Value> {
  get: () => Value
  set: (value: Value) => void
}

/**
 * Changes a server value without waiting for the server. Each change shows at once and is sent when
 * the one before it has ended. A refused change disappears again; the changes after it stay.
 */
export function createOptimisticWrites<Value>(shown: Shown<Value>) {
  const queue = createQueue()
  /** The changes that the server has not answered yet. */
  let waiting: readonly { change: Change<Value> }[] = []
  /** The value without those changes. Only up to date while there are some. */
  let confirmed: Value

  const show = () => shown.set(waiting.reduce((value, { change }) => change(value), confirmed))

  /** Applies what the server says. Unanswered changes still show. */
  function confirm(change: Change<Value>) {
    // After a sign-out the value belongs to somebody else.
    if (queue.isStopped()) return
    confirmed = change(waiting.length > 0 ? confirmed : shown.get())
    show()
  }

  /** `send` must pass the server's answer to `confirm`. Fails when `send` does. */
  async function write<Answer>(change: Change<Value>, send: () => Promise<Answer>) {
    if (waiting.length === 0) confirmed = shown.get()
    const own = { change }
    waiting = [...waiting, own]
    show()
    try {
      return await queue.run(send)
    } finally {
      waiting = waiting.filter((other) => other !== own)
      if (!queue.isStopped()) show()
    }
  }

  return { confirm, write, ended: queue.ended, stop: queue.stop }
}
