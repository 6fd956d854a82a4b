import {
  type Account,
  addressesOf,
  blankOrganization,
  membersOf,
  type Organization,
  organizationAt,
} from '../accounts/account.ts'
import { addressKind, domainOf, isSharedMailbox } from '../accounts/address.ts'
import { beginCompanyMonth } from '../billing/billing-account.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Store } from '../store/store.ts'

/** Company names that are always refused, so that the refusals can be seen. */
const TAKEN = 'taken'
const GONE = 'gone'

/** The account's address at a company, which lets it set the company up or join it. */
export const companyAddress = ({ email, workEmail }: Account) =>
  workEmail ?? (addressKind(email) === 'company' && !isSharedMailbox(email) ? email : null)

interface Company {
  name: string
  website: string | null
}

export function setUpCompany({ store }: Service, account: Account, { name, website }: Company) {
  const domain = provenDomain(account)
  if (!name.trim()) refuse('VALIDATION', 'Your company needs a name.', { field: 'name' })
  if (website && !URL.canParse(withScheme(website))) {
    refuse('VALIDATION', 'This is not a website.', { field: 'website' })
  }
  if (name.trim().toLowerCase() === TAKEN && !organizationAt(store, domain)) {
    // Simulates a colleague who has just set the company up.
    store.commit((change) => {
      const id = change.newId('organization')
      change.put('organizations', {
        ...blankOrganization(id),
        name,
        domain,
        platform: 'enterprise',
      })
      beginCompanyMonth(change, id, change.at)
    })
  }
  const existing = organizationAt(store, domain)
  if (existing) {
    refuse('COMPANY_EXISTS', `${existing.name} is here already. Join it.`, {
      companyName: existing.name,
    })
  }
  const own = store.get('organizations', account.organizationId)
  // A company may have added this person while they filled in the form.
  if (own?.platform === 'enterprise') refuse('FORBIDDEN', `You belong to ${own.name} now.`)
  store.commit((change) => {
    change.put('organizations', {
      ...(own ?? blankOrganization(account.organizationId)),
      name: name.trim(),
      domain,
      platform: 'enterprise',
      plan: 'small',
      brand: { website: website && withScheme(website) },
    })
    beginCompanyMonth(change, account.organizationId, change.at)
  })
}

export function joinCompany({ store }: Service, account: Account) {
  const company = organizationAt(store, provenDomain(account))
  if (!company || company.name.toLowerCase() === GONE) {
    if (company) store.commit((change) => change.remove('organizations', company.id))
    return refuse('NO_COMPANY_FOR_DOMAIN', 'Nobody has set your company up yet.')
  }
  // The founder pressed the button again because the first answer was lost, and must stay the
  // owner.
  if (company.id === account.organizationId) return
  if (isShutOut(store, company, account)) {
    refuse('FORBIDDEN', `Ask whoever manages ${company.name} to let you in.`)
  }
  if (company.seats !== null && membersOf(store, company.id).length >= company.seats) {
    refuse('SEAT_LIMIT_REACHED', `${company.name} has no seat left. Ask whoever manages it.`)
  }
  store.commit((change) =>
    change.put('accounts', {
      ...account,
      organizationId: company.id,
      ownsOrganization: false,
    }),
  )
}

/** Whether the company has removed or suspended this person, even under another account. */
function isShutOut(store: Store, { id, removed = [] }: Organization, account: Account) {
  const suspended = membersOf(store, id).filter((member) => member.suspended)
  const shutOut = new Set([...removed, ...suspended.flatMap(addressesOf)])
  return addressesOf(account).some((address) => shutOut.has(address))
}

function provenDomain(account: Account) {
  const address = companyAddress(account)
  if (!address) return refuse('WORK_EMAIL_PROOF_REQUIRED', 'Confirm your work address first.')
  return domainOf(address)
}

const withScheme = (website: string) =>
  /^https?:\/\//i.test(website) ? website : `https://${website}`
