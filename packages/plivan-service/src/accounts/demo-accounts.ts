import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type { Service } from '../module.ts'
import { slotId } from '../state/state-slots.ts'
import { hashPassword } from '../store/secrets.ts'
import type { Change } from '../store/store.ts'
import { type Account, blankMember, blankOrganization, type Organization } from './account.ts'

/** The password of the demo accounts. */
export const DEMO_PASSWORD = 'fern-and-ember'

interface DemoAccount {
  email: string
  name: string
  /** The description after the name in the list of accounts. */
  about: string
  account?: Partial<Account>
  /** Null for an account that has not finished onboarding. */
  organization: Partial<Organization> | null
  /** Whether the shop is new and has no products yet. */
  begins?: true
}

/** The accounts that the sign-in page offers. */
export const DEMO_ACCOUNTS: DemoAccount[] = [
  {
    email: 'paying@mail.example',
    name: 'Mara Lind',
    about: 'pays for a plan',
    organization: {
      platform: 'ads',
      plan: 'plivan',
      subscription: { status: 'active', graceUntil: null },
      productAds: true,
    },
  },
  {
    email: 'looking@mail.example',
    name: 'Theo Brandt',
    about: 'looks around first',
    organization: { platform: 'ads' },
  },
  {
    email: 'company@fernandember.example',
    name: 'Ines Okafor',
    about: 'works for a company',
    account: { passwordHash: null, title: 'Founder' },
    organization: {
      platform: 'enterprise',
      plan: 'enterprise',
      domain: 'fernandember.example',
      seats: 10,
      productAds: true,
    },
  },
  {
    email: 'lena@pineandsalt.example',
    name: 'Lena Fischer',
    about: 'has just begun with a company',
    organization: {
      name: 'Pine & Salt',
      platform: 'enterprise',
      plan: 'enterprise',
      domain: 'pineandsalt.example',
      brand: {},
    },
    begins: true,
  },
  {
    email: 'new@mail.example',
    name: 'Sam Ortiz',
    about: 'is new here',
    organization: null,
  },
]

/** Other members of the demo shops. They sign in with a mailed code. */
const COLLEAGUES: { email: string; name: string; shop: string; account?: Partial<Account> }[] = [
  {
    email: 'jonas@fernandember.example',
    name: 'Jonas Weber',
    shop: 'company',
    account: { title: 'Photos' },
  },
  {
    email: 'priya@fernandember.example',
    name: 'Priya Nair',
    shop: 'company',
    account: { role: 'manager', title: 'Marketing' },
  },
  {
    email: 'emil@fernandember.example',
    name: 'Emil Sand',
    shop: 'company',
    account: { role: 'admin' },
  },
  {
    email: 'rosa@fernandember.example',
    name: 'Rosa Lund',
    shop: 'company',
    account: { suspended: true },
  },
  { email: 'nils@mail.example', name: 'Nils Berg', shop: 'paying' },
]

/** Accounts and companies whose sign-ins or sign-ups are refused, to demonstrate these errors. */
const REFUSED: DemoAccount[] = [
  {
    email: 'suspended@mail.example',
    name: 'Una Keller',
    about: '',
    account: { suspended: true },
    organization: { platform: 'ads' },
  },
  {
    email: 'google@mail.example',
    name: 'Gil Moreau',
    about: '',
    account: { google: true, passwordHash: null },
    organization: { platform: 'ads' },
  },
  {
    email: 'codeonly@mail.example',
    name: 'Cleo Varga',
    about: '',
    account: { passwordHash: null },
    organization: { platform: 'ads' },
  },
  {
    email: 'owner@full.example',
    name: 'Fay Holm',
    about: '',
    account: { passwordHash: null },
    organization: { name: 'Full House', domain: 'full.example', platform: 'enterprise', seats: 1 },
  },
  {
    email: 'owner@gone.example',
    name: 'Noor Haas',
    about: '',
    account: { passwordHash: null },
    organization: { name: 'Gone', domain: 'gone.example', platform: 'enterprise' },
  },
]

/**
 * Returns the id of an account or its organisation, such as "organization-paying" for
 * "paying@mail.example".
 */
export const demoId = (kind: 'account' | 'organization', email: string) =>
  `${kind}-${email.replace('owner@', '').replace(/[@.].*/, '')}`

const MONTHS_AGO = 90 * 24 * 60 * 60_000

export function seedAccounts({ now }: Service, change: Change) {
  const from = new Date(now() - MONTHS_AGO).toISOString()
  const brand: BrandProfile = {
    tagline: 'Small things for slow evenings',
    category: 'Home and living',
    about: 'Candles, ceramics and soap from a workshop by the harbour, made in small batches.',
    timeZone: 'Europe/Copenhagen',
    website: 'https://fernandember.example',
    address: '12 Harbour Row',
    markets: ['US', 'GB', 'DE', 'DK'],
  }

  for (const { email, name, account, organization } of [...DEMO_ACCOUNTS, ...REFUSED]) {
    const id = demoId('account', email)
    const organizationId = demoId('organization', email)
    const shop = organization && { name: 'Fern & Ember', brand, ...organization }
    change.put('organizations', { ...blankOrganization(organizationId), ...shop }, from)
    const person: Account = {
      ...blankMember({ id, email, name, organizationId }),
      industry: 'home',
      passwordHash: hashPassword(DEMO_PASSWORD, email),
      passwordSetAt: from,
      ownsOrganization: true,
      ...account,
    }
    change.put('accounts', person, from)
    if (organization) {
      const who = organization.domain ? 'company' : 'me'
      const value = { who, finishedAt: from, lookAround: true }
      change.put('stateSlots', { id: slotId(id, 'onboarding'), value }, from)
    }
  }
  for (const { email, name, shop, account } of COLLEAGUES) {
    const organizationId = `organization-${shop}`
    const person = blankMember({ id: demoId('account', email), email, name, organizationId })
    change.put('accounts', { ...person, industry: 'home', ...account }, from)
  }
}
