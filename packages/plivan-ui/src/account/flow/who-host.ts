import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import type { StoreApi } from 'zustand'
import type { SignInStep, Who } from '../sign-in/steps.ts'
import type { SignInState } from './sign-in-state.ts'
import { stepOfCompany, type WhoState } from './who-state.ts'

export type WhoStore = Pick<StoreApi<WhoState>, 'getState' | 'setState'>

/** The steps around the company branch, as they are at the moment of asking. */
export interface WhoHost {
  getState: () => Pick<SignInState, 'step' | 'who'>
  setWho: (who: Who) => void
  goToStep: (step: SignInStep) => void
  saveAnswers: (
    answers: Partial<Pick<SignInState, 'who' | 'joined' | 'brand' | 'brandId'>>,
  ) => Promise<void>
}

/** Leads to the step that fits how the company stands, and answers which. */
export function goOnWith({ company }: SignUpRouting, { goToStep, saveAnswers }: WhoHost) {
  const step = stepOfCompany(company)
  goToStep(step)
  if (step !== 'you') void saveAnswers({ who: 'company' })
  return step
}

/** Before every call. */
export const BUSY = { busy: true, error: null, errorField: null } satisfies Partial<WhoState>
