import type { ProductChange } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { ReactElement } from 'react'
import type { MessageItem } from '../../model/messages/thread-items.ts'
import type { ChangeSaid } from '../../plan/change-said.ts'
import type { PlanView } from '../../plan/plan-card.tsx'

/** The data of each kind of entry in an open chat. */
interface ThreadEntries {
  /** The request that opened the chat, with its title and files. */
  brief: object
  divider: { revision: number }
  /** A button that the operator pressed. `click` is the service's name for it. */
  press: { click: string; text: string | null }
  productChange: { change: ProductChange; at: string }
  /** `folded` is true if an answers card shows the answer to the message's question. */
  message: { item: MessageItem; folded: boolean }
  answers: { answers: MessageItem[] }
  /** What the plan below it changes about a finished result. */
  changeSaid: { said: ChangeSaid; plan: Plan }
  plan: { plan: Plan; view: PlanView; approved: boolean }
  /** The open question of a job, or else its last answered one. */
  jobQuestion: { snapshot: TicketSnapshot; label: string | null }
  /** An element from another part of the chat, such as its results. */
  piece: { element: ReactElement }
}

export type EntryKind = keyof ThreadEntries

export type EntryOf<Kind extends EntryKind> = ThreadEntries[Kind] & {
  kind: Kind
  /** Unique in the chat. */
  key: string
}

export type ThreadEntry = { [Kind in EntryKind]: EntryOf<Kind> }[EntryKind]

/** An entry with its time, in epoch milliseconds. */
export interface Placed {
  at: number
  entry: ThreadEntry
}

/** The order of entries with the same time. */
const RANK: Record<EntryKind, number> = {
  brief: 0,
  changeSaid: 1,
  plan: 2,
  divider: 3,
  press: 3,
  productChange: 3,
  message: 3,
  answers: 3,
  jobQuestion: 4,
  piece: 5,
}

export const inOrder = (placed: readonly Placed[]) =>
  placed
    .toSorted((a, b) => a.at - b.at || RANK[a.entry.kind] - RANK[b.entry.kind])
    .map(({ entry }) => entry)
