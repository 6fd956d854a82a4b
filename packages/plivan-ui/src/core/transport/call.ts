import { withSignal } from '../errors/abort.ts'
import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'
import { type CallInit, getTransport } from './transport.ts'

const { emit: notifyApiError, subscribe } = createSignal<unknown>()

/** Subscribes to the failures of all calls. */
export const onApiError = subscribe

let account = new AbortController()

// Late answers for one user must not reach the stores of the next.
onSignOut(() => {
  account.abort()
  account = new AbortController()
})

/** Sends a request to the server. Rejects with an abort error when the signed-in user changes. */
export const call = (path: string, init: CallInit = {}) =>
  callPastSignOut(path, {
    ...init,
    signal: init.signal ? AbortSignal.any([init.signal, account.signal]) : account.signal,
  })

/** Like `call`, but not aborted when the user changes. For requests that end the session. */
export async function callPastSignOut(path: string, init: CallInit) {
  try {
    return await getTransport().request(path, init)
  } catch (error) {
    notifyApiError(error)
    throw error
  }
}

/** Rejects other pending work with an abort error when the signed-in user changes. */
export const untilUserChanges = <Value>(work: Promise<Value>) => withSignal(work, account.signal)

export const upload = (file: File, onProgress?: (percent: number) => void) =>
  untilUserChanges(getTransport().upload(file, onProgress))
