import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { lookUpKind } from './address-kind.ts'
import { addressKey, isEmail } from './addresses.ts'
import { RESEND_COOLDOWN_S } from './email-code.ts'
import { failed } from './failure-words.ts'
import { NO_ERROR, type SignInStore } from './sign-in-state.ts'
import { signedIn } from './signed-in.ts'
import { stepGuard } from './step-guard.ts'

/** Requests a password reset link, and sets the new password. */
export function createPasswordSteps(store: SignInStore) {
  const { getState, setState } = store
  const email = () => getTransport().emailSignIn

  async function askForLink({ again = false } = {}) {
    const report = (outcome: string, error?: unknown) =>
      track('password_reset_link_requested', {
        is_resend: again,
        outcome,
        error_code: errorCodeOf(error),
      })
    const address = addressKey(getState().email)
    const { setHere } = stepGuard(store)
    setState({ busy: true, notice: null, ...NO_ERROR })
    try {
      const answer = await email().forgot({ email: address })
      if (!answer.sent) {
        setHere({ busy: false, notice: { text: AUTH_COPY.forgot.desktop, page: answer.page } })
        report(answer.inBrowser ? 'desktop_opened_browser' : 'failed')
        return
      }
      setHere({
        step: 'forgotSent',
        forgotSentTo: address,
        resendIn: RESEND_COOLDOWN_S,
        busy: false,
      })
      if (again) toast.success(AUTH_COPY.forgot.resent(address))
      report('sent')
    } catch (error) {
      setHere((state) => failed(error, state))
      report('failed', error)
    }
  }

  return {
    goForgot: () => {
      if (getState().busy) return
      void email().cancel()
      setState({
        step: 'forgot',
        mode: 'login',
        notice: null,
        sentTo: null,
        noAccountFor: null,
        ...NO_ERROR,
      })
    },

    async submitForgot() {
      const { busy, email: address } = getState()
      if (busy) return
      const refuse = (error: string, outcome: string) => {
        setState({ busy: false, error, errorField: 'email' })
        track('password_reset_link_requested', { is_resend: false, outcome })
      }
      if (!isEmail(address)) return refuse(AUTH_COPY.email.error, 'invalid_email')
      const { isHere } = stepGuard(store)
      setState({ busy: true, notice: null, ...NO_ERROR })
      const kind = await lookUpKind(store, address)
      if (!isHere()) return
      if (kind === 'company') {
        return refuse(AUTH_COPY.login.noPasswordCompany, 'company_refused')
      }
      await askForLink()
    },

    async resendForgot() {
      const { busy, resendIn } = getState()
      if (!busy && resendIn === 0) await askForLink({ again: true })
    },

    backToLogin: () => {
      if (getState().busy) return
      setState({
        step: 'email',
        mode: 'login',
        password: '',
        notice: null,
        forgotSentTo: null,
        resendIn: 0,
        ...NO_ERROR,
      })
    },

    async submitReset() {
      const { busy, resetToken: token, password } = getState()
      if (busy) return
      const was_signed_in = usePlivan.getState().sessionStatus === 'signed-in'
      const report = (outcome: string, error_code?: string) =>
        track('password_reset_submitted', { outcome, error_code, was_signed_in })
      if (!token) {
        setState({ error: AUTH_COPY.reset.invalid, errorField: null })
        return report('invalid', 'reset_token_missing')
      }
      if (password.length < PASSWORD_MIN_LENGTH) {
        setState({ error: AUTH_COPY.password.tooShort, errorField: 'password' })
        return report('invalid', 'password_too_short')
      }
      setState({ busy: true, ...NO_ERROR })
      try {
        const { created } = await email().reset({ token, password })
        report('success')
        await signedIn(created, store)
        setState({ resetToken: null })
      } catch (error) {
        setState((state) => failed(error, state))
        report('failed', errorCodeOf(error))
      }
    },
  }
}
