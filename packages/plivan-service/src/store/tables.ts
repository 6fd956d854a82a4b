import type { Account, Organization } from '../accounts/account.ts'
import type { AddressProof } from '../accounts/address-proof.ts'
import type { Challenge, LoginCode, MakerToken } from '../accounts/proofs.ts'
import type { BillingAccount } from '../billing/billing-account.ts'
import type { Checkout } from '../billing/checkout.ts'
import type { CreditEntry } from '../billing/credits.ts'
import type { RunningSale } from '../billing/sale.ts'
import type { StoredBrand } from '../brands/brands-module.ts'
import type { ShopConnections } from '../connections/shop-connections.ts'
import type { StorefrontSettings } from '../connections/storefront.ts'
import type { FlowTestSend, Unsubscribe, Signup } from '../flows/flow-people.ts'
import type { FlowRecord } from '../flows/stored-flow.ts'
import type { StoredItem } from '../library/stored-item.ts'
import type { Mail } from '../mail/mail.ts'
import type { AccountChange } from '../meta/account/account-change.ts'
import type { HeldChange, StoredPolicy } from '../meta/approvals/held-change.ts'
import type { MetaLogin } from '../meta/connection/login-attempt.ts'
import type { MetaLink } from '../meta/connection/meta-link.ts'
import type { PasswordReset } from '../pages/password-pages.ts'
import type { StoredMarketplace, StoredProductAd } from '../product-ads/stored-product-ad.ts'
import type { StoredProduct } from '../products/stored-product.ts'
import type { StoredProject } from '../projects/projects-module.ts'
import type { AccountSession } from '../session/account-session.ts'
import type { SpendApproval } from '../settings/spend-approval.ts'
import type { StandingRule } from '../settings/standing-rules.ts'
import type { StateSlot } from '../state/state-slots.ts'
import type { StoredSticker } from '../stickers/stickers-module.ts'
import type { SupportThread } from '../support/support-thread.ts'
import type { TicketFile } from '../tickets/ticket-file.ts'
import type { TicketRead } from '../tickets/unread.ts'
import type { StoredUpload } from '../uploads/stored-upload.ts'
import type { Step } from './steps.ts'

/** All records of the service, by table. A new table needs a line here and one below. */
export interface Records {
  accountChanges: AccountChange
  accounts: Account
  approvalPolicies: StoredPolicy
  billingAccounts: BillingAccount
  brands: StoredBrand
  challenges: Challenge
  checkouts: Checkout
  connections: ShopConnections
  creditEntries: CreditEntry
  flowTests: FlowTestSend
  flows: FlowRecord
  emailChanges: AddressProof
  heldChanges: HeldChange
  leavings: Unsubscribe
  libraryItems: StoredItem
  loginCodes: LoginCode
  mails: Mail
  makerTokens: MakerToken
  marketplaces: StoredMarketplace
  metaLinks: MetaLink
  metaLogins: MetaLogin
  organizations: Organization
  passwordResets: PasswordReset
  productAds: StoredProductAd
  products: StoredProduct
  projects: StoredProject
  sales: RunningSale
  /** The modules whose first records exist, with the edition of those records. */
  seeded: { id: string; edition?: number }
  sessions: AccountSession
  signups: Signup
  spendApprovals: SpendApproval
  standingRules: StandingRule
  stateSlots: StateSlot
  steps: Step
  stickers: StoredSticker
  storefronts: StorefrontSettings
  supportThreads: SupportThread
  ticketReads: TicketRead
  tickets: TicketFile
  uploads: StoredUpload
  workEmailProofs: AddressProof
}

export const emptyTables = (): Tables => ({
  accountChanges: new Map(),
  accounts: new Map(),
  approvalPolicies: new Map(),
  billingAccounts: new Map(),
  brands: new Map(),
  challenges: new Map(),
  checkouts: new Map(),
  connections: new Map(),
  creditEntries: new Map(),
  flowTests: new Map(),
  flows: new Map(),
  emailChanges: new Map(),
  heldChanges: new Map(),
  leavings: new Map(),
  libraryItems: new Map(),
  loginCodes: new Map(),
  mails: new Map(),
  makerTokens: new Map(),
  marketplaces: new Map(),
  metaLinks: new Map(),
  metaLogins: new Map(),
  organizations: new Map(),
  passwordResets: new Map(),
  productAds: new Map(),
  products: new Map(),
  projects: new Map(),
  sales: new Map(),
  seeded: new Map(),
  sessions: new Map(),
  signups: new Map(),
  spendApprovals: new Map(),
  standingRules: new Map(),
  stateSlots: new Map(),
  steps: new Map(),
  stickers: new Map(),
  storefronts: new Map(),
  supportThreads: new Map(),
  ticketReads: new Map(),
  tickets: new Map(),
  uploads: new Map(),
  workEmailProofs: new Map(),
})

/** Fields that the store sets. */
export interface Stamp {
  /** Begins at 1 and rises with every change of the record. */
  revision: number
  createdAt: string
  updatedAt: string
}

export type TableName = keyof Records
export type Stored<Name extends TableName> = Records[Name] & Stamp
type Tables = { [Name in TableName]: Map<string, Stored<Name>> }
