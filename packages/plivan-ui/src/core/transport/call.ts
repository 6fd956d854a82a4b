import { withSignal } from '../errors/abort.ts'
import { onSignOut } from '../sign-out.ts'
import { createSignal } from '../signal.ts'
import { type CallInit, getTransport } from './transport.ts'

const failures = createSignal<unknown>()

/** Hears every failed call, whoever made it. */
export const onApiError = failures.subscribe

let account = new AbortController()

// What the server still answers to one user must not reach the stores of the next.
onSignOut(() => {
  account.abort()
  account = new AbortController()
})

/** Asks the server. When the signed-in user changes meanwhile, the wait ends as an abort. */
export async function call(path: string, init: CallInit = {}) {
  const signal = init.signal ? AbortSignal.any([init.signal, account.signal]) : account.signal
  try {
    return await getTransport().request(path, { ...init, signal })
  } catch (error) {
    failures.emit(error)
    throw error
  }
}

/** Sends a file; a change of the signed-in user ends the wait here too. */
export const upload = (file: File, onProgress?: (percent: number) => void) =>
  withSignal(getTransport().upload(file, onProgress), account.signal)
