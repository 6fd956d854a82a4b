import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import type { Session } from '@plivan/contract/records/session.ts'
import { resetBrands } from '../../brands/entry/brands-store.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorDetails, errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { adoptAnswer } from './adopt-answer.ts'
import { BUSY, goToCompanyStep, type WhoHost, type WhoStore } from './who-host.ts'
import { isCompanyChange, refusalMessage, routingAfter, sessionEnded } from './who-refusals.ts'
import { prefill } from './who-state.ts'

/** Sets up a new company or joins an existing one. */
export function createCompanySteps({ getState, setState }: WhoStore, host: WhoHost) {
  /** Stores that the account belongs to a company now, and shows the last step. */
  async function settle(answer: Session | null | undefined, joined: boolean, typedName?: string) {
    await adoptAnswer(answer)
    resetBrands()
    await host.saveAnswers({ who: 'company', joined, brand: null, brandId: null })
    const [, fresh] = await Promise.all([
      usePlivan.getState().refreshSession(),
      api.signUpRouting().catch(() => null),
    ])
    const { routing: held } = getState()
    setState({ routing: fresh?.company ? fresh : memberOf(held, typedName), busy: false })
    host.goToStep('companyDone')
  }

  /** Goes to another step if the company's state has changed. Returns false if it has not. */
  async function goElsewhere(error: unknown, joined: boolean) {
    if (sessionEnded(error)) {
      setState({ busy: false })
      return true
    }
    const { routing: held } = getState()
    if (!held || !isCompanyChange(error)) return false
    const routing = await api.signUpRouting().catch(() => routingAfter(error, held))
    const { company } = routing
    if (company?.member) {
      // An earlier press succeeded, but its answer was lost.
      await settle(null, joined)
      return true
    }
    setState({ routing, busy: false, ...prefill(company) })
    if (error.code === 'WORK_EMAIL_PROOF_REQUIRED') {
      setState({ error: errorMessage(error) })
      host.goToStep('you')
      return true
    }
    if (error.code === 'NO_COMPANY_FOR_DOMAIN' && company && !company.existing) {
      setState({ error: refusalMessage(error) })
    }
    goToCompanyStep(routing, host)
    return true
  }

  return {
    async submitCompany() {
      const { busy, companyName, website: typed } = getState()
      if (busy) return
      const name = companyName.trim()
      const website = typed.trim() || null
      const report = (outcome: string, more = {}) =>
        track('company_setup_submitted', { outcome, website_provided: website !== null, ...more })
      setState(BUSY)
      try {
        await settle(await api.setUpCompany({ name, website }), false, name)
        report('success')
      } catch (error) {
        const error_code = errorCodeOf(error)
        if (await goElsewhere(error, false)) return report('redirected', { error_code })
        const { field } = errorDetails(error)
        const errorField = field === 'name' || field === 'website' ? field : null
        report('failed', { error_code, error_field: errorField })
        setState({ busy: false, error: refusalMessage(error), errorField })
      }
    },

    async submitJoin() {
      if (getState().busy) return
      setState(BUSY)
      try {
        await settle(await api.joinCompany(), true)
        track('company_join_submitted', { outcome: 'success' })
      } catch (error) {
        const error_code = errorCodeOf(error)
        const moved = await goElsewhere(error, true)
        track('company_join_submitted', { outcome: moved ? 'redirected' : 'failed', error_code })
        if (!moved) setState({ busy: false, error: refusalMessage(error) })
      }
    },
  }
}

/** Derives the routing after a success, in case the server cannot be asked again. */
function memberOf(held: SignUpRouting | null, typedName?: string): SignUpRouting | null {
  if (!held?.company) return held
  const name = typedName || held.company.name
  return { ...held, company: { ...held.company, name, existing: true, member: true } }
}
