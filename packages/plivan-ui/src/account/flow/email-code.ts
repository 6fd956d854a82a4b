import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { kindOf, withKind } from './address-kind.ts'
import { attemptsLeftOf, failed } from './failure-words.ts'
import { stateForMode, isNoAccount, noAccount } from './no-account.ts'
import { NO_ERROR, type SignInStore } from './sign-in-state.ts'
import { signedIn } from './signed-in.ts'
import { stepGuard } from './step-guard.ts'

export const RESEND_COOLDOWN_S = 30

/** Sends a code by mail, and signs in with the code or with the link in that mail. */
export function createEmailCode(store: SignInStore) {
  const { getState, setState } = store
  const transport = () => getTransport().emailSignIn

  function codeRefused(error: unknown, { setHere }: ReturnType<typeof stepGuard>) {
    const { mode, email } = getState()
    const code = errorCodeOf(error)
    if (mode === 'login' && isNoAccount(code)) {
      setHere(noAccount)
      return 'no_account'
    }
    if (code === 'SIGN_IN_ACCOUNT_EXISTS') {
      setHere({
        ...stateForMode('login'),
        // Cleared, because the typed password was meant for a new account.
        password: '',
        error: AUTH_COPY.login.accountExists,
        errorField: 'email',
      })
      return 'account_exists'
    }
    if (code === 'SIGN_IN_COMPANY_EMAIL') {
      setState(withKind(email, 'company'))
      setHere({ busy: false, error: errorMessage(error), errorField: 'email' })
      return 'company_email'
    }
    setHere((state) => failed(error, state))
    return 'failed'
  }

  async function send({ resend = false } = {}) {
    const { mode, name, email, password } = getState()
    const kind = kindOf(getState())
    const withPassword = mode === 'signup' && kind !== 'company'
    const report = (outcome: string, error?: unknown) =>
      track('email_code_requested', {
        flow: mode,
        email_kind: kind,
        is_resend: resend,
        with_password: withPassword,
        outcome,
        error_code: errorCodeOf(error),
      })
    const here = stepGuard(store)
    setState({ busy: true, ...NO_ERROR })
    try {
      const { email: sentTo } = await transport().start({
        email: email.trim(),
        ...(mode === 'signup' && { name: name.trim() }),
        // A reload loses the password. The main process still has it when a new code is requested.
        ...(withPassword && password && { password }),
      })
      here.setHere(({ codeGeneration }) => ({
        step: 'check',
        sentTo,
        resendIn: RESEND_COOLDOWN_S,
        codeGeneration: codeGeneration + 1,
        busy: false,
      }))
      if (resend) toast.success(AUTH_COPY.check.resent(sentTo))
      report('sent')
    } catch (error) {
      report(codeRefused(error, here), error)
    }
  }

  async function complete(code: string | null) {
    const { busy, mode } = getState()
    if (busy) return
    const report = (outcome: string, more = {}) =>
      track('email_code_submitted', {
        flow: mode,
        method: code === null ? 'link' : 'code',
        outcome,
        ...more,
      })
    const { setHere } = stepGuard(store)
    setState({ busy: true, ...NO_ERROR })
    try {
      const { created } = await transport().complete({ code })
      report('success', { created })
      await signedIn(created, store)
    } catch (error) {
      const error_code = errorCodeOf(error)
      if (isNoAccount(error_code)) {
        void transport().cancel()
        setHere(noAccount)
        report('no_account', { error_code })
      } else {
        setHere((state) => failed(error, state))
        report('failed', { error_code, attempts_left: attemptsLeftOf(error) })
      }
    }
  }

  return {
    send,
    submitCode: complete,
    openedLink: () => complete(null),
    /** Completes the sign-in once the link in the mail has been opened. */
    lookForLink: async () => {
      const answer = await transport()
        .status()
        .catch(() => null)
      if (answer?.linkOpened && getState().step === 'check') await complete(null)
    },
    async resend() {
      const { busy, resendIn } = getState()
      if (!busy && resendIn === 0) await send({ resend: true })
    },
    changeEmail: () => setState({ step: 'email', busy: false, ...NO_ERROR }),
  }
}
