import type { Account, Organization } from '../accounts/account.ts'
import type { Challenge, LoginCode, MakerToken } from '../accounts/proofs.ts'
import type { BillingAccount } from '../billing/billing-account.ts'
import type { Checkout } from '../billing/checkout.ts'
import type { CreditEntry } from '../billing/credits.ts'
import type { RunningSale } from '../billing/sale.ts'
import type { StoredBrand } from '../brands/brands-module.ts'
import type { ShopConnections } from '../connections/shop-connections.ts'
import type { Mail } from '../mail/mail.ts'
import type { PasswordReset } from '../pages/password-pages.ts'
import type { AccountSession } from '../session/account-session.ts'
import type { WorkEmailProof } from '../sign-up/work-email.ts'
import type { StateSlot } from '../state/state-slots.ts'
import type { TicketFile } from '../tickets/ticket-file.ts'
import type { TicketRead } from '../tickets/unread.ts'
import type { StoredUpload } from '../uploads/uploads.ts'
import type { Step } from './steps.ts'

/** All that the service remembers, by table. A new table needs a line here and one below. */
export interface Records {
  accounts: Account
  billingAccounts: BillingAccount
  brands: StoredBrand
  challenges: Challenge
  checkouts: Checkout
  connections: ShopConnections
  creditEntries: CreditEntry
  loginCodes: LoginCode
  mails: Mail
  makerTokens: MakerToken
  organizations: Organization
  passwordResets: PasswordReset
  sales: RunningSale
  /** Modules whose first records were made. */
  seeded: { id: string }
  sessions: AccountSession
  stateSlots: StateSlot
  steps: Step
  ticketReads: TicketRead
  tickets: TicketFile
  uploads: StoredUpload
  workEmailProofs: WorkEmailProof
}

export const emptyTables = (): Tables => ({
  accounts: new Map(),
  billingAccounts: new Map(),
  brands: new Map(),
  challenges: new Map(),
  checkouts: new Map(),
  connections: new Map(),
  creditEntries: new Map(),
  loginCodes: new Map(),
  mails: new Map(),
  makerTokens: new Map(),
  organizations: new Map(),
  passwordResets: new Map(),
  sales: new Map(),
  seeded: new Map(),
  sessions: new Map(),
  stateSlots: new Map(),
  steps: new Map(),
  ticketReads: new Map(),
  tickets: new Map(),
  uploads: new Map(),
  workEmailProofs: new Map(),
})

/** Kept by the store: whoever puts a record leaves these out. */
export interface Stamp {
  /** Rises with every change of the record, from 1. */
  revision: number
  createdAt: string
  updatedAt: string
}

export type TableName = keyof Records
export type Stored<Name extends TableName> = Records[Name] & Stamp
export type Tables = { [Name in TableName]: Map<string, Stored<Name>> }
