import type { FlowSend } from '@plivan/contract/records/flow.ts'
import type { Service } from '../module.ts'
import type { Change, Store } from '../store/store.ts'
import type { Person } from './crowd.ts'

/** A person who signed up on the shop's page. */
export interface Signup extends Pick<Person, 'id' | 'email' | 'phone'> {
  organizationId: string
}

/** An unsubscribed address. Unsubscribing an email address also stops the person's texts. */
export interface Unsubscribe {
  id: string
  organizationId: string
  address: string
  /** When the person subscribed again. */
  endedAt: string | null
}

/** A test message that an operator sent. */
export interface FlowTestSend extends Pick<
  FlowSend,
  'id' | 'flowId' | 'flowName' | 'stepIndex' | 'channel' | 'toAddress' | 'status'
> {
  organizationId: string
}

/**
 * Returns a function that checks whether an address was unsubscribed from the organisation's
 * messages at a given time.
 */
export function readUnsubscribes(store: Store, organizationId: string) {
  const all = store.all('leavings').filter((leaving) => leaving.organizationId === organizationId)
  return (wanted: string, at: number) =>
    all.some(
      ({ address, createdAt, endedAt }) =>
        address === wanted &&
        Date.parse(createdAt) <= at &&
        (endedAt === null || at < Date.parse(endedAt)),
    )
}

export function leave(change: Change, organizationId: string, address: string) {
  change.put('leavings', { id: change.newId('leaving'), organizationId, address, endedAt: null })
}

export function resubscribe(store: Store, change: Change, organizationId: string, address: string) {
  for (const leaving of store.all('leavings')) {
    const isTheirs = leaving.organizationId === organizationId && leaving.address === address
    if (isTheirs && !leaving.endedAt) change.put('leavings', { ...leaving, endedAt: change.at })
  }
}

/** Counts the addresses from the sign-up page that the shop may still write to. */
export function subscribersOf({ store, now }: Service, organizationId: string) {
  const hasLeft = readUnsubscribes(store, organizationId)
  const own = store.all('signups').filter((signup) => signup.organizationId === organizationId)
  const staying = own.filter(({ email }) => !hasLeft(email, now()))
  const phones = staying.flatMap(({ phone }) => (phone && !hasLeft(phone, now()) ? phone : []))
  return { emails: new Set(staying.map(({ email }) => email)).size, phones: new Set(phones).size }
}
