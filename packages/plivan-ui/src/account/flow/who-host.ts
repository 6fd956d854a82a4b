import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import type { StoreApi } from 'zustand'
import type { SignInState } from './sign-in-state.ts'
import type { SignInStep, Who } from './steps.ts'
import { stepOfCompany, type WhoState } from './who-state.ts'

export type WhoStore = Pick<StoreApi<WhoState>, 'getState' | 'setState'>

/** The parts of the sign-in flow that the company steps use. */
export interface WhoHost {
  getState: () => Pick<SignInState, 'step' | 'who'>
  setWho: (who: Who) => void
  goToStep: (step: SignInStep) => void
  saveAnswers: (
    answers: Partial<Pick<SignInState, 'who' | 'joined' | 'brand' | 'brandId'>>,
  ) => Promise<void>
}

/** Goes to the step that fits the company's state, and returns that step. */
export function goToCompanyStep({ company }: SignUpRouting, { goToStep, saveAnswers }: WhoHost) {
  const step = stepOfCompany(company)
  goToStep(step)
  if (step !== 'you') void saveAnswers({ who: 'company' })
  return step
}

/** The state that every call begins with. */
export const BUSY = { busy: true, error: null, errorField: null } satisfies Partial<WhoState>
