export type SignInMode = 'signup' | 'login'

export type SignInStep =
  // Creating an account or logging in
  | 'name'
  | 'email'
  | 'check'
  | 'forgot'
  | 'forgotSent'
  | 'reset'
  // What the new account is for
  | 'you'
  | 'what'
  | 'link'
  | 'workCode'
  | 'company'
  | 'join'
  | 'companyDone'

export type Who = 'me' | 'company'

const SIGN_UP_ORDER: readonly SignInStep[] = ['name', 'email', 'check']
const START_ORDER: readonly SignInStep[] = ['you', 'what', 'link']
const COMPANY_START_ORDER: readonly SignInStep[] = ['you', 'company']

const COMPANY_STEPS: readonly SignInStep[] = ['workCode', 'company', 'join', 'companyDone']

export const isStartStep = (step: SignInStep) =>
  START_ORDER.includes(step) || COMPANY_STEPS.includes(step)

/** The operator's progress through the steps, counted from 1; null where it is not shown. */
export function stepPosition(step: SignInStep, mode: SignInMode, who: Who | null = null) {
  if (mode === 'login' && step === 'email') return null
  const counted = COMPANY_STEPS.includes(step) ? 'company' : step
  const order = !isStartStep(step)
    ? SIGN_UP_ORDER
    : who === 'company'
      ? COMPANY_START_ORDER
      : START_ORDER
  const place = order.indexOf(counted)
  return place < 0 ? null : { index: place + 1, total: order.length }
}

/** All steps that set up a company count as one. */
export const COMPANY_POSITION = stepPosition('company', 'signup', 'company')
