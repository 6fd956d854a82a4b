import type { SignUpRouting } from '@plivan/contract/records/account.ts'
import { nameOfDomain } from './addresses.ts'
import type { Who } from './steps.ts'

export type Company = NonNullable<SignUpRouting['company']>

/** The company branch of the start steps. */
export interface WhoState {
  /** The server's latest routing for the account. */
  routing: SignUpRouting | null
  /** Why the last read failed. Only the operator can retry it. */
  readFailed: string | null
  workEmail: string
  companyName: string
  website: string
  busy: boolean
  error: string | null
  errorField: 'name' | 'website' | null
  /** True if the organisation cannot be set to "just me". */
  locked: boolean
  sentTo: string | null
  /** The id of the current verification of a work address. */
  challenge: string | null
  resendIn: number
  codeGeneration: number
  /** True if the server does not accept the account's own address as a work address. */
  ownAddressRefused: boolean
  /** Incremented to focus the work address field. */
  workEmailFocus: number
}

export const NO_ANSWERS: WhoState = {
  routing: null,
  readFailed: null,
  workEmail: '',
  companyName: '',
  website: '',
  busy: false,
  error: null,
  errorField: null,
  locked: false,
  sentTo: null,
  challenge: null,
  resendIn: 0,
  codeGeneration: 0,
  ownAddressRefused: false,
  workEmailFocus: 0,
}

export const asksWorkEmail = (
  who: Who | null,
  { routing, ownAddressRefused }: Pick<WhoState, 'routing' | 'ownAddressRefused'>,
) =>
  who === 'company' &&
  routing !== null &&
  !routing.company?.member &&
  (routing.kind === 'personal' || ownAddressRefused)

/** The step that fits the company's state. */
export function stepOfCompany(company: Company | null) {
  if (!company) return 'you'
  if (company.member) return 'companyDone'
  return company.existing ? 'join' : 'company'
}

/** The initial values of the company fields. */
export const prefill = (company: Company | null) => ({
  companyName: company ? (company.name ?? nameOfDomain(company.domain)) : '',
  website: company?.domain ?? '',
})
