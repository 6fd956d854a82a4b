import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type {
  Platform,
  Session,
  SessionUser,
  Subscription,
} from '@plivan/contract/records/session.ts'
import { hashPassword, passwordFits } from '../store/secrets.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { addressKey, addressKind } from './address.ts'

export interface Account extends SessionUser {
  passwordHash: string | null
  /**
   * The email address that the password was hashed with, if the account has changed its address
   * since.
   */
  passwordSalt?: string
  passwordSetAt?: string
  /** Whether the account can sign in with Google. */
  google: boolean
  suspended: boolean
  organizationId: string
  ownsOrganization: boolean
  /** Managers may approve the same changes as admins. */
  role?: 'admin' | 'manager'
  /** The person's job in the organisation, such as "Photos". */
  title?: string
  /** A company email address that the account has verified. */
  workEmail: string | null
  earlierEmails?: string[]
  industry: string | null
}

export interface Organization {
  id: string
  name: string
  /** People with an email address at this domain may join. */
  domain: string | null
  platform: Platform | null
  plan: string | null
  subscription: Subscription | null
  /** The maximum number of members, or null for no limit. */
  seats: number | null
  /** The email addresses of all removed members. They can rejoin only if they are added again. */
  removed?: string[]
  productAds: boolean
  /** Whether changes at Meta are only simulated. */
  metaDryRun: boolean
  brand: BrandProfile
  /** Settings for the sender of the organisation's messages. Missing settings have defaults. */
  sender?: Partial<Pick<Session, 'sendMode' | 'sendReadiness' | 'senderUrl'>>
}

export const findAccount = (store: Store, email: string) =>
  store.all('accounts').find((account) => account.email === addressKey(email))

export const membersOf = (store: Store, organizationId: string) =>
  store.all('accounts').filter((account) => account.organizationId === organizationId)

export const organizationAt = (store: Store, domain: string) =>
  store.all('organizations').find((organization) => organization.domain === domain)

/** All email addresses that identify the person, even under a new account. */
export const addressesOf = ({ email, workEmail, earlierEmails = [] }: Account) =>
  [email, workEmail, ...earlierEmails].filter((address) => address !== null)

export const userOf = ({ id, email, name, avatar }: Stored<'accounts'>): SessionUser => ({
  id,
  email,
  name,
  avatar,
})

/** Returns the role that applies when this account approves something. */
export function approvesAs({ ownsOrganization, role }: Pick<Account, 'ownsOrganization' | 'role'>) {
  if (ownsOrganization) return 'owner'
  return role ? 'admin' : 'member'
}

const saltOf = ({ email, passwordSalt }: Account) => passwordSalt ?? email

export const hasThisPassword = (account: Account, password: string) =>
  account.passwordHash !== null && passwordFits(password, saltOf(account), account.passwordHash)

export const withPassword = (account: Account, password: string, at: string): Account => ({
  ...account,
  passwordHash: hashPassword(password, saltOf(account)),
  passwordSetAt: at,
})

/** Changes the account's email address. Accounts with a company address have no password. */
export function withAddress(account: Account, email: string): Account {
  const earlierEmails = [...(account.earlierEmails ?? []), account.email]
  const moved = { ...account, email, earlierEmails }
  return addressKind(email) === 'company'
    ? { ...moved, passwordHash: null }
    : { ...moved, passwordSalt: saltOf(account) }
}

type Member = Pick<Account, 'id' | 'email' | 'name' | 'organizationId'>

/** Creates a member of an organisation who signs in with a mailed code. */
export const blankMember = (member: Member): Account => ({
  avatar: null,
  passwordHash: null,
  google: false,
  suspended: false,
  ownsOrganization: false,
  workEmail: null,
  industry: null,
  ...member,
})

interface NewAccount {
  email: string
  name: string
  passwordHash: string | null
}

/** Creates an account with its own organisation. The platform is chosen during onboarding. */
export function openAccount(change: Change, { email, name, passwordHash }: NewAccount) {
  const organization = change.put('organizations', blankOrganization(change.newId('organization')))
  return change.put('accounts', {
    ...blankMember({
      id: change.newId('account'),
      email: addressKey(email),
      name,
      organizationId: organization.id,
    }),
    passwordHash,
    ...(passwordHash && { passwordSetAt: change.at }),
    ownsOrganization: true,
  })
}

export const blankOrganization = (id: string): Organization => ({
  id,
  name: '',
  domain: null,
  platform: null,
  plan: 'free',
  subscription: null,
  seats: null,
  productAds: false,
  metaDryRun: false,
  brand: {},
})
