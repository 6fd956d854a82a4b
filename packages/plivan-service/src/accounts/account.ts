import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type { Platform, SessionUser, Subscription } from '@plivan/contract/records/session.ts'
import type { Change, Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { addressKey } from './address.ts'

export interface Account extends SessionUser {
  passwordHash: string | null
  /** Whether the account can sign in with Google. */
  google: boolean
  suspended: boolean
  organizationId: string
  ownsOrganization: boolean
  /** An address at a company that was proven to belong to this account. */
  workEmail: string | null
  industry: string | null
}

export interface Organization {
  id: string
  name: string
  /** People with an address at this domain may join. */
  domain: string | null
  platform: Platform | null
  plan: string | null
  subscription: Subscription | null
  /** The highest number of members, or null for any number. */
  seats: number | null
  productAds: boolean
  /** Changes at Meta are only rehearsed. */
  metaDryRun: boolean
  brand: BrandProfile
}

export const findAccount = (store: Store, email: string) =>
  store.all('accounts').find((account) => account.email === addressKey(email))

export const membersOf = (store: Store, organizationId: string) =>
  store.all('accounts').filter((account) => account.organizationId === organizationId)

export const organizationAt = (store: Store, domain: string) =>
  store.all('organizations').find((organization) => organization.domain === domain)

export const userOf = ({ id, email, name, avatar }: Stored<'accounts'>): SessionUser => ({
  id,
  email,
  name,
  avatar,
})

interface NewAccount {
  email: string
  name: string
  passwordHash: string | null
}

/** Makes an account with an organisation of its own. The first steps settle the platform. */
export function openAccount(change: Change, { email, name, passwordHash }: NewAccount) {
  const organization = change.put('organizations', blankOrganization(change.newId('organization')))
  return change.put('accounts', {
    id: change.newId('account'),
    email: addressKey(email),
    name,
    avatar: null,
    passwordHash,
    google: false,
    suspended: false,
    organizationId: organization.id,
    ownsOrganization: true,
    workEmail: null,
    industry: null,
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
