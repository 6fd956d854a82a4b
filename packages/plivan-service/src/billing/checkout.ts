import type { Organization } from '../accounts/account.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change, Store } from '../store/store.ts'
import {
  beginPeriod,
  type BillingAccount,
  billingOf,
  ownerOf,
  type PlanChoice,
  restOfPlan,
} from './billing-account.ts'
import { enterCredits } from './credits.ts'

/** A purchase with its own payment page. */
export interface Checkout {
  /** Part of the page's address, so it must be impossible to guess. */
  id: string
  organizationId: string
  /** The account that pays. Only the owner's card is saved. */
  payerId: string
  /** Requests with the same key return the same purchase. */
  key: string
  buys: ({ kind: 'plan' } & PlanChoice) | { kind: 'credits'; credits: number }
  cents: number
  state: 'open' | 'cancelled' | 'paid'
}

type Wish = Pick<Checkout, 'organizationId' | 'payerId' | 'key' | 'buys' | 'cents'>

/** Returns the address of the payment page. */
export function openCheckout({ store, secrets, url }: Service, wish: Wish) {
  const { organizationId, key } = wish
  const held = store
    .all('checkouts')
    .find((checkout) => checkout.organizationId === organizationId && checkout.key === key)
  if (held?.state === 'paid') return `${url()}/pay/${held.id}`
  const checkout = store.commit((change) => {
    const id = held?.id ?? secrets.token(change.newId('checkout'))
    return change.put('checkouts', { ...wish, id, state: 'open' })
  })
  return `${url()}/pay/${checkout.id}`
}

export function payCheckout(
  { store }: Service,
  change: Change,
  checkout: Checkout,
  card: BillingAccount['card'],
) {
  const { organizationId, buys, cents } = checkout
  const organization = store.get('organizations', organizationId)
  if (!organization) return refuse('NOT_FOUND', 'This account is gone.')
  const held = billingOf(store, organizationId)
  const isOwners = card?.holderId === ownerOf(store, organizationId)?.id
  const billing = isOwners ? { ...held, card } : held
  if (buys.kind === 'plan') {
    keepRest(store, change, organization)
    beginPeriod(store, change, { organization, billing }, buys)
  } else {
    const title = `${buys.credits.toLocaleString('en-US')} credits`
    const invoices = [{ title, cents, at: change.at }, ...billing.invoices]
    change.put('billingAccounts', { ...billing, invoices })
    const entry = { kind: 'bought', title: 'Credits you bought', amount: buys.credits } as const
    enterCredits(change, { organizationId, ...entry })
  }
  // Written last, because starting a plan cancels all open payment pages for plans, including this
  // one.
  change.put('checkouts', { ...checkout, state: 'paid' })
}

/** Keeps the remaining paid credits of a plan that is replaced before its period ends. */
function keepRest(store: Store, change: Change, organization: Organization) {
  const rest = restOfPlan(store, organization)
  if (!rest) return
  const title = `${rest.name}, credits of the months to come`
  enterCredits(change, {
    organizationId: organization.id,
    kind: 'kept',
    title,
    amount: rest.toCome,
  })
}
