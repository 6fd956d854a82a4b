import { withSignal } from './errors/abort.ts'
import { onSignOut } from './sign-out.ts'

let life = new AbortController()
onSignOut(() => {
  life.abort()
  life = new AbortController()
})

/**
 * For a chain of requests: rejects with an abort error after a sign-out, so that no code after the
 * `await` touches the data of the next account.
 */
export const untilSignOut = <Value>(work: Promise<Value>) => withSignal(work, life.signal)
