import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { asksPassword, kindOf, lookUpKind, withKind } from './address-kind.ts'
import { addressKey, isEmail, isName } from './addresses.ts'
import { createEmailCode } from './email-code.ts'
import { failed, noPasswordReason } from './failure-words.ts'
import { stateForMode, isNoAccount, noAccount } from './no-account.ts'
import { NO_ERROR, type SignInState, type SignInStore } from './sign-in-state.ts'
import { signedIn } from './signed-in.ts'
import { stepGuard } from './step-guard.ts'

/** Signing up and logging in with an email address. */
export function createEmailSteps(store: SignInStore) {
  const { getState, setState } = store
  const { send, ...emailCode } = createEmailCode(store)

  async function logIn() {
    const { email, password } = getState()
    const report = (outcome: string, error?: unknown, reason?: string) =>
      track('password_login_submitted', {
        outcome,
        error_code: errorCodeOf(error),
        no_password_reason: reason,
      })
    const { setHere } = stepGuard(store)
    setState({ busy: true, ...NO_ERROR })
    try {
      const input = { email: email.trim(), password }
      const { created } = await getTransport().emailSignIn.login(input)
      report('success')
      await signedIn(created, store)
    } catch (error) {
      const code = errorCodeOf(error)
      if (isNoAccount(code)) {
        setHere(noAccount)
        report('no_account', error)
        return
      }
      const reason = code === 'SIGN_IN_NO_PASSWORD' ? noPasswordReason(error) : undefined
      if (reason === 'company') setState(withKind(email, 'company'))
      setHere((state) => failed(error, state))
      report('failed', error, reason)
    }
  }

  return {
    ...emailCode,
    /** A password typed for the log-in must not become a new account's password unnoticed. */
    switchMode: (mode: SignInState['mode']) => setState({ ...stateForMode(mode), password: '' }),
    lookUpKind: (address: string) => lookUpKind(store, address),

    submitName: () => {
      const { name } = getState()
      const ok = isName(name)
      track('signup_name_submitted', {
        outcome: ok ? 'ok' : 'invalid',
        name_length: name.trim().length,
      })
      setState(ok ? { step: 'email', ...NO_ERROR } : { error: AUTH_COPY.name.error })
    },

    /** Leaving the field during the lookup shows the password field, which most addresses need. */
    leaveEmail: () =>
      setState(({ busy, email }) =>
        !busy && isEmail(email) ? { kindFailedFor: addressKey(email) } : {},
      ),

    async submitEmail() {
      const { busy, email, mode, password } = getState()
      if (busy) return
      const report = (outcome: string, more = {}) =>
        track('email_step_submitted', {
          flow: mode,
          email_kind: kindOf(getState()),
          outcome,
          ...more,
        })
      if (!isEmail(email)) {
        setState({ error: AUTH_COPY.email.error, errorField: 'email' })
        report('invalid', { error_code: 'email_invalid' })
        return
      }
      const { isHere } = stepGuard(store)
      const wasAsked = mode === 'login' || asksPassword(getState())
      // The log-in stays enabled, so that a password typed during the lookup can be sent
      // immediately.
      const passwordIsNext = mode === 'login' && !password
      setState({ busy: !passwordIsNext, noAccountFor: null, ...NO_ERROR })
      const byCode = (await lookUpKind(store, email)) === 'company'
      if (!isHere()) return
      const now = getState()
      if (passwordIsNext && (now.busy || now.email !== email || (now.password && !byCode))) return
      const refusal = byCode ? null : passwordRefusal(getState())
      if (refusal) {
        // No error if the password field has only just appeared.
        setState({ busy: false, ...(wasAsked && { error: refusal.words, errorField: 'password' }) })
        report('invalid', { path: 'password', error_code: refusal.code })
        return
      }
      report('ok', { path: byCode ? 'code' : 'password' })
      await (byCode || mode === 'signup' ? send() : logIn())
    },
  }
}

function passwordRefusal({ mode, password }: SignInState) {
  const { tooShort, empty } = AUTH_COPY.password
  if (mode === 'signup' && password.length < PASSWORD_MIN_LENGTH) {
    return { words: tooShort, code: 'password_too_short' }
  }
  return password ? null : { words: empty, code: 'password_empty' }
}
