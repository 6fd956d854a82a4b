import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { pendingOnboarding } from '../gate/onboarding-record.ts'
import { sameAddress } from './addresses.ts'
import { adoptAnswer } from './adopt-answer.ts'
import { createCompanySteps } from './company-steps.ts'
import type { Who } from './steps.ts'
import { BUSY, goToCompanyStep, type WhoHost, type WhoStore } from './who-host.ts'
import { refusalMessage, sessionEnded } from './who-refusals.ts'
import { asksWorkEmail, prefill } from './who-state.ts'
import { createWorkEmailSteps } from './work-email-steps.ts'

/** Asks who the account is for, and connects a business account to its company. */
export function createWhoSteps(store: WhoStore, host: WhoHost) {
  const { getState, setState } = store
  const { sendCode, ...workEmailSteps } = createWorkEmailSteps(store, host)

  function land(routing: SignUpRouting) {
    const { company } = routing
    if (company?.member) host.setWho('company')
    else if (!host.getState().who) host.setWho(routing.suggested)
    setState(({ workEmail }) => ({
      routing,
      readFailed: null,
      workEmail: workEmail || (routing.workEmail ?? ''),
      ...prefill(company),
    }))
    if (!company?.member) return
    void host.saveAnswers({ who: 'company', joined: pendingOnboarding()?.joined ?? false })
    host.goToStep('companyDone')
  }

  async function submitJustMe(suggested: Who) {
    const report = (outcome: string, more = {}) =>
      track('who_submitted', { who: 'me', suggested, outcome, ...more })
    setState({ ...BUSY, locked: false })
    try {
      await adoptAnswer(await api.justMe())
      report('ok', { next_step: 'what' })
      setState({ busy: false })
      host.goToStep('what')
      void host.saveAnswers({ who: 'me' })
    } catch (error) {
      const error_code = errorCodeOf(error)
      const locked = error_code === 'PLATFORM_LOCKED'
      report(locked ? 'locked' : 'failed', { error_code })
      const shown = sessionEnded(error) ? {} : { error: refusalMessage(error), locked }
      setState({ busy: false, ...shown })
    }
  }

  async function submitCompanyChoice(routing: SignUpRouting) {
    const { company, suggested } = routing
    const report = (outcome: string, more = {}) =>
      track('who_submitted', { who: 'company', suggested, outcome, ...more })
    const asked = asksWorkEmail('company', getState())
    const workEmail = getState().workEmail.trim()
    if (asked && !workEmail) {
      report('needs_work_email')
      setState(({ workEmailFocus }) => ({
        error: AUTH_COPY.who.workEmailError,
        workEmailFocus: workEmailFocus + 1,
      }))
      return
    }
    if (company && (!asked || sameAddress(workEmail, routing.workEmail))) {
      report('ok', { next_step: goToCompanyStep(routing, host) })
      return
    }
    const error_code = await sendCode(asked ? workEmail : routing.email)
    if (error_code) report('failed', { error_code })
    else report('ok', { next_step: 'workCode' })
  }

  return {
    ...workEmailSteps,
    ...createCompanySteps(store, host),

    readRouting: async () => {
      if (getState().routing || getState().readFailed) return
      try {
        const routing = await api.signUpRouting()
        if (host.getState().step === 'you') land(routing)
      } catch (error) {
        if (!sessionEnded(error)) setState({ readFailed: refusalMessage(error) })
      }
    },
    readAgain: () => setState({ readFailed: null }),

    async submitWho() {
      const { routing, busy } = getState()
      if (!routing || busy) return
      if (host.getState().who === 'company') await submitCompanyChoice(routing)
      else await submitJustMe(routing.suggested)
    },
    toWho: () => {
      if (getState().busy) return
      setState({ error: null, errorField: null })
      host.goToStep('you')
    },

    chooseWho(who: Who) {
      host.setWho(who)
      setState({ error: null, locked: false })
    },
    setWorkEmail: (workEmail: string) => setState({ workEmail, error: null }),
    setCompanyName: (companyName: string) =>
      setState({ companyName, error: null, errorField: null }),
    setWebsite: (website: string) => setState({ website, error: null, errorField: null }),
  }
}
