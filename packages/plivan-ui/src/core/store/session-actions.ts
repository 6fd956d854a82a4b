import { startTimer } from '../analytics/timer.ts'
import { errorCodeOf, track } from '../analytics/track.ts'
import { api } from '../api/api.ts'
import { errorMessage, isPlivanApiError } from '../errors/api-error.ts'
import { createSharedRead } from '../reads/shared-read.ts'
import { forgetUnsent } from '../sign-out.ts'
import { forgetUsersExcept } from '../storage/user-keys.ts'
import { getTransport } from '../transport/transport.ts'
import { accountCreated } from './account-created.ts'
import type { PlivanData, PlivanStore, SessionActions } from './plivan-state.ts'

export function createSessionActions({ getState, setState }: PlivanStore): SessionActions {
  /**
   * Incremented by every sign-in and sign-out, so that late answers to earlier requests are
   * ignored.
   */
  let step = 0
  let firstBoot = true
  const refresh = createSharedRead(async () => {
    const during = step
    const session = await api.session().catch(() => null)
    if (session && during === step) setState({ session })
  })

  return {
    async boot() {
      const own = ++step
      const report = firstBoot ? track : () => {}
      const elapsed = startTimer()
      firstBoot = false
      setState({ sessionStatus: 'booting', sessionError: null })
      try {
        const session = await api.session()
        if (own !== step) return
        setState({ session, sessionStatus: 'signed-in' })
        report('session_boot_completed', { result: 'signed_in', duration_ms: elapsed() })
      } catch (error) {
        if (own !== step) return
        const failure = failedBoot(error)
        setState({ session: null, ...failure })
        report('session_boot_completed', {
          result: failure.sessionStatus === 'error' ? 'error' : 'signed_out',
          error_code: errorCodeOf(error),
          duration_ms: elapsed(),
        })
      }
    },

    async refreshSession() {
      if (getState().sessionStatus === 'signed-in') await refresh.askAfterwards()
    },

    async signIn() {
      const own = ++step
      setState({
        sessionStatus: 'signing-in',
        sessionError: null,
        signInPage: null,
        sessionEnded: false,
      })
      try {
        const { created } = await getTransport().signIn((signInPage) => {
          if (own === step) setState({ signInPage })
        })
        if (own !== step) return
        if (created) accountCreated()
        await getState().boot()
      } catch (error) {
        if (own !== step) return
        setState({
          sessionStatus: 'signed-out',
          sessionError: errorMessage(error, 'Sign-in failed'),
        })
      }
    },

    async cancelSignIn() {
      if (getState().sessionStatus === 'signing-in') {
        step += 1
        setState({ sessionStatus: 'signed-out', sessionError: null })
      }
      // The page has stopped waiting, so a failure does not matter.
      await getTransport()
        .cancelSignIn()
        .catch(() => {})
    },

    async signOut() {
      track('signed_out')
      // Sends delayed work now, such as an approval, just as closing the window does.
      globalThis.window?.dispatchEvent(new Event('beforeunload'))
      step += 1
      // The page signs out first. Otherwise the closed stream would look like an expired session.
      setState({ ...SIGNED_OUT, sessionEnded: false })
      // Only on a sign-out: after an expired session, the user gets unsent text back.
      forgetUnsent()
      forgetUsersExcept(undefined)
      await getTransport()
        .signOut()
        .catch((error: unknown) => console.warn('[plivan] the sign-out failed', error))
    },

    endSession(cause) {
      if (getState().sessionStatus === 'signed-in') track('session_ended', { cause })
      step += 1
      setState({ ...SIGNED_OUT, sessionEnded: true })
    },

    clearSessionEnded() {
      if (getState().sessionEnded) setState({ sessionEnded: false })
    },
  }
}

const SIGNED_OUT = {
  session: null,
  sessionStatus: 'signed-out',
  sessionError: null,
} satisfies Partial<PlivanData>

function failedBoot(error: unknown): Pick<PlivanData, 'sessionStatus' | 'sessionError'> {
  const status = isPlivanApiError(error) ? error.status : 0
  if (status === 401) return { sessionStatus: 'signed-out', sessionError: null }
  const reason = errorMessage(error)
  if (status === 403) return { sessionStatus: 'signed-out', sessionError: reason }
  return { sessionStatus: 'error', sessionError: `Could not reach the server: ${reason}` }
}
