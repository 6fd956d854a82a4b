import { createQueue } from './queue.ts'

type Change<Value> = (value: Value) => Value

interface Shown<Value> {
  get: () => Value
  set: (value: Value) => void
}

/**
 * Changes a server value optimistically. Each change shows immediately and is sent after the
 * previous one has ended. A refused change is undone; later changes stay.
 */
export function createOptimisticWrites<Value>(shown: Shown<Value>) {
  const queue = createQueue()
  /** The changes that the server has not answered yet. */
  let waiting: readonly { change: Change<Value> }[] = []
  /** The value without those changes. Only valid while `waiting` is not empty. */
  let confirmed: Value

  const show = () => shown.set(waiting.reduce((value, { change }) => change(value), confirmed))

  /** Applies a change that the server has confirmed. Unanswered changes stay visible. */
  function confirm(change: Change<Value>) {
    // After a sign-out, the value may belong to another user.
    if (queue.isStopped()) return
    confirmed = change(waiting.length > 0 ? confirmed : shown.get())
    show()
  }

  /** `send` must pass the server's answer to `confirm`. Throws if `send` does. */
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
