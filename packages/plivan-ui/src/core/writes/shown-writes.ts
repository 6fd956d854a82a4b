import { createLine } from './line.ts'

type Change<Value> = (value: Value) => Value

interface Shown<Value> {
  get: () => Value
  set: (value: Value) => void
}

/**
 * Changes a value of the server without a wait for it. Each change shows at once and is sent when the
 * one before it has ended. What the server refuses no longer shows; the changes after it stay.
 */
export function createShownWrites<Value>(shown: Shown<Value>) {
  const line = createLine()
  /** The changes that the server has not answered yet. */
  let waiting: readonly { change: Change<Value> }[] = []
  /** The value without them. It counts only while there are some. */
  let confirmed: Value

  const show = () => shown.set(waiting.reduce((value, { change }) => change(value), confirmed))

  /** Takes over what the server says. Changes that wait still show. */
  function confirm(change: Change<Value>) {
    // After a sign-out the value belongs to somebody else.
    if (line.isStopped()) return
    confirmed = change(waiting.length > 0 ? confirmed : shown.get())
    show()
  }

  /** `send` hands what the server answers to `confirm`. Fails like `send`. */
  async function write<Answer>(change: Change<Value>, send: () => Promise<Answer>) {
    if (waiting.length === 0) confirmed = shown.get()
    const own = { change }
    waiting = [...waiting, own]
    show()
    try {
      return await line.run(send)
    } finally {
      waiting = waiting.filter((other) => other !== own)
      if (!line.isStopped()) show()
    }
  }

  return { confirm, write, ended: line.ended, stop: line.stop }
}
