import type { EmailKind } from '@plivan/contract/records/account.ts'
import type { Brand } from '@plivan/contract/records/brand.ts'
import type { Upload } from '@plivan/contract/records/upload.ts'
import type { StoreApi } from 'zustand'
import { usePlivan } from '../../core/store/plivan-store.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { type OnboardingRecord, pendingOnboarding } from '../gate/onboarding-record.ts'
import { hasSignedInHere } from '../gate/signed-in-here.ts'
import type { AdSubject } from '../start/ad-subjects.ts'
import { codeOnItsWay } from './code-on-its-way.ts'
import { photosOfRecord } from './start-photos.ts'
import { isStartStep, type SignInMode, type SignInStep, type Who } from './steps.ts'

/** The state that all steps of one sign-in window share. */
export interface SignInState {
  mode: SignInMode
  step: SignInStep
  busy: boolean
  error: string | null
  errorField: 'email' | 'password' | 'website' | null

  name: string
  email: string
  password: string
  /** The kinds of the addresses typed so far, by `addressKey`. */
  kinds: Readonly<Record<string, EmailKind>>
  /** The address whose kind lookup failed or took too long. */
  kindFailedFor: string | null
  /** The address that the code was sent to. */
  sentTo: string | null
  noAccountFor: string | null
  forgotSentTo: string | null
  /** What the operator has to do on a page in the browser. */
  notice: { text: string; page: string } | null
  resetToken: string | null
  resetEmail: string | null
  /** Seconds until a new code or link can be requested. */
  resendIn: number
  /** Incremented to clear the code boxes. */
  codeGeneration: number

  who: Who | null
  joined: boolean
  what: AdSubject | null
  thing: string
  website: string
  brandName: string
  /** The brand that the server makes from the website. */
  brand: Brand | null
  reading: boolean
  read: boolean
  readFailed: boolean
  photos: readonly Upload[]
  uploading: boolean
  /** The id of the brand in a stored record, until that brand has been loaded. */
  brandId: string | null
}

export type SignInStore = Pick<StoreApi<SignInState>, 'getState' | 'setState'>

export function initialState({ windowKey, step, resetToken, resetEmail }: GateWindow): SignInState {
  const mode = windowKey === 'log-in' || (!step && hasSignedInHere()) ? 'login' : 'signup'
  const resumed = step && isStartStep(step) ? pendingOnboarding() : null
  return {
    ...EMPTY,
    mode,
    step: step ?? (mode === 'login' ? 'email' : 'name'),
    name: usePlivan.getState().session?.user.name ?? '',
    email: resetEmail ?? '',
    resetToken: resetToken ?? null,
    resetEmail: resetEmail ?? null,
    ...(resumed && resumedState(resumed)),
    ...(!step && codeOnItsWay()),
  }
}

const resumedState = (record: OnboardingRecord): Partial<SignInState> => ({
  who: record.who,
  joined: record.joined,
  what: record.what,
  thing: record.thing ?? '',
  website: record.link ?? '',
  photos: photosOfRecord(record),
  brandId: record.brandId,
})

const EMPTY: SignInState = {
  mode: 'signup',
  step: 'name',
  busy: false,
  error: null,
  errorField: null,
  name: '',
  email: '',
  password: '',
  kinds: {},
  kindFailedFor: null,
  sentTo: null,
  noAccountFor: null,
  forgotSentTo: null,
  notice: null,
  resetToken: null,
  resetEmail: null,
  resendIn: 0,
  codeGeneration: 0,
  who: null,
  joined: false,
  what: null,
  thing: '',
  website: '',
  brandName: '',
  brand: null,
  reading: false,
  read: false,
  readFailed: false,
  photos: [],
  uploading: false,
  brandId: null,
}

/** Clears the error line before a new attempt. */
export const NO_ERROR = { error: null, errorField: null } satisfies Partial<SignInState>
