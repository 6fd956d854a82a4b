import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { sameAddress } from './addresses.ts'
import { RESEND_COOLDOWN_S } from './email-code.ts'
import { attemptsLeftOf } from './failure-words.ts'
import { BUSY, goToCompanyStep, type WhoHost, type WhoStore } from './who-host.ts'
import { refusalMessage, refusesAddress, sessionEnded } from './who-refusals.ts'
import { prefill, type WhoState } from './who-state.ts'

/** Verifies with a mailed code that a work address belongs to the operator. */
export function createWorkEmailSteps({ getState, setState }: WhoStore, host: WhoHost) {
  /** Returns the refusal's error code, or null when the mail was sent. */
  async function sendCode(email: string, resend = false) {
    const ownAddress = sameAddress(email, getState().routing?.email)
    const report = (outcome: string, error_code?: string) =>
      track('work_email_code_requested', {
        target: ownAddress ? 'account_address' : 'typed_work_email',
        is_resend: resend,
        outcome,
        error_code,
      })
    setState(BUSY)
    try {
      const { email: sentTo, challenge } = await api.startWorkEmail({ email })
      report('sent')
      setState(({ codeGeneration }) => ({
        busy: false,
        sentTo,
        challenge,
        resendIn: RESEND_COOLDOWN_S,
        codeGeneration: codeGeneration + 1,
      }))
      host.goToStep('workCode')
      void host.saveAnswers({ who: 'company' })
      if (resend) toast.success(AUTH_COPY.check.resent(sentTo))
      return null
    } catch (error) {
      const code = errorCodeOf(error)
      report('failed', code)
      setState((state) => ({
        busy: false,
        ...(!sessionEnded(error) && addressRefused(error, state)),
      }))
      return code ?? 'unknown'
    }
  }

  return {
    sendCode,

    async submitCode(code: string) {
      const { challenge, busy } = getState()
      if (!challenge || busy) return
      setState(BUSY)
      try {
        const routing = await api.completeWorkEmail({ challenge, code })
        setState(({ workEmail }) => ({
          routing,
          busy: false,
          workEmail: routing.workEmail ?? workEmail,
          ...prefill(routing.company),
        }))
        const next_step = goToCompanyStep(routing, host)
        track('work_email_code_submitted', { outcome: 'success', next_step })
      } catch (error) {
        const error_code = errorCodeOf(error)
        const attempts_left = attemptsLeftOf(error)
        track('work_email_code_submitted', { outcome: 'failed', error_code, attempts_left })
        setState((state) => ({
          busy: false,
          ...(!sessionEnded(error) && codeRefused(error, state)),
        }))
      }
    },

    async resend() {
      const { sentTo, resendIn, busy } = getState()
      if (sentTo && resendIn === 0 && !busy) await sendCode(sentTo, true)
    },
  }
}

function addressRefused(error: unknown, { workEmailFocus }: WhoState): Partial<WhoState> {
  const code = errorCodeOf(error)
  const notOfWork = code === 'PERSONAL_EMAIL' || code === 'ROLE_MAILBOX'
  return {
    error: code === 'PERSONAL_EMAIL' ? AUTH_COPY.who.workEmailError : refusalMessage(error),
    ...(notOfWork && { ownAddressRefused: true }),
    ...(refusesAddress(error) && { workEmailFocus: workEmailFocus + 1 }),
  }
}

function codeRefused(error: unknown, { codeGeneration }: WhoState): Partial<WhoState> {
  const code = errorCodeOf(error)
  // Lets the operator request a new code immediately.
  if (code === 'WORK_EMAIL_EXPIRED') return { error: AUTH_COPY.workCode.expired, resendIn: 0 }
  if (code !== 'WORK_EMAIL_CODE_INVALID') return { error: refusalMessage(error) }
  return {
    error: AUTH_COPY.check.codeWrong(attemptsLeftOf(error)),
    codeGeneration: codeGeneration + 1,
  }
}
