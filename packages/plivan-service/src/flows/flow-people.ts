import type { FlowSend } from '@plivan/contract/records/flow.ts'
import type { Service } from '../module.ts'
import type { Change, Store } from '../store/store.ts'
import type { Person } from './crowd.ts'

/** Somebody who signed up on the shop's page. */
export interface Signup extends Pick<Person, 'id' | 'email' | 'phone'> {
  organizationId: string
}

/** An address to which somebody wants no more messages. An email's ends the texts too. */
export interface Leaving {
  id: string
  organizationId: string
  address: string
  /** When they came back. */
  endedAt: string | null
}

/** A message that an operator sent to themself. */
export interface FlowTestSend extends Pick<
  FlowSend,
  'id' | 'flowId' | 'flowName' | 'stepIndex' | 'channel' | 'toAddress' | 'status'
> {
  organizationId: string
}

/** Tells of an organisation who wanted no more messages, and when. */
export function readLeavings(store: Store, organizationId: string) {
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

export function comeBack(store: Store, change: Change, organizationId: string, address: string) {
  for (const leaving of store.all('leavings')) {
    const isTheirs = leaving.organizationId === organizationId && leaving.address === address
    if (isTheirs && !leaving.endedAt) change.put('leavings', { ...leaving, endedAt: change.at })
  }
}

/** Whom the shop may write to of those who signed up on its page. */
export function subscribersOf({ store, now }: Service, organizationId: string) {
  const hasLeft = readLeavings(store, organizationId)
  const own = store.all('signups').filter((signup) => signup.organizationId === organizationId)
  const staying = own.filter(({ email }) => !hasLeft(email, now()))
  const phones = staying.flatMap(({ phone }) => (phone && !hasLeft(phone, now()) ? phone : []))
  return { emails: new Set(staying.map(({ email }) => email)).size, phones: new Set(phones).size }
}
