import type { Variant } from '@plivan/contract/records/variant.ts'
import { useStore } from 'zustand'
import { createStore, type StoreApi } from 'zustand/vanilla'
import { onSignOut } from '../../../core/sign-out.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import type { Quoted } from '../../compose/attachments/quoted-variant.tsx'
import { handBack } from '../../compose/followup/followup-words.ts'
import type { ThreadWords } from '../../parts/thread-parts.ts'

/** Identifies a result in any ticket of a chat. */
export type ResultRef = Pick<Variant, 'id' | 'ticketId'>

/** A message about the round's results that is being sent. */
export interface RoundAsk {
  text: string
  /** The result that the operator chose to change, or null if the message quotes none. */
  quoted: Quoted | null
}

/** The offer to change the finished video of a chat. */
export interface DeliveredAsk {
  variantId: string
  /** The version that the change makes. */
  version: number
  text: string
  credits: number
  /** Whether the price has changed since the first offer. */
  moved: boolean
  changing: boolean
  /** Sends the text as a plain message, if the video can no longer be changed. */
  sendMessage: ThreadWords['sendMessage']
}

/** The state of the review in one chat, such as verdicts that the server has not accepted yet. */
export interface ReviewState {
  /** The ids of the results whose verdict is being sent. */
  judging: readonly string[]
  /** The ids of those results that are being approved. */
  approving: readonly string[]
  /** Approvals that can still be undone, in the order in which they were given. */
  held: readonly ResultRef[]
  /** When the held approvals are sent, in epoch milliseconds. */
  sendsAt: number
  /** The categories that were picked for new products, by the id of the sample. */
  categories: Readonly<Record<string, string>>
  /** The versions that were put in use instead of the newest one, keyed by `newestOf`. */
  versions: Readonly<Record<string, number>>
  /** The video whose music is being switched. */
  switching: string | null
  roundAsk: RoundAsk | null
  deliveredAsk: DeliveredAsk | null
  /** Why the last press did nothing. */
  failure: string | null
}

const IDLE: ReviewState = {
  judging: [],
  approving: [],
  held: [],
  sendsAt: 0,
  categories: {},
  versions: {},
  switching: null,
  roundAsk: null,
  deliveredAsk: null,
  failure: null,
}

/** Handles the verdicts on the results of one chat and its jobs. */
export interface ReviewDesk {
  readonly chatId: string
  readonly state: StoreApi<ReviewState>
  /** Whether the chat is on screen and can show errors. */
  isOpen: boolean
  /** The timer that sends the held approvals. */
  timer: ReturnType<typeof setTimeout> | undefined
}

const desks = new Map<string, ReviewDesk>()

/**
 * Withdraws all open offers, which only this window knows of, and returns their text to the message
 * box.
 */
function withdrawOffers() {
  for (const { chatId, state } of desks.values()) {
    const { deliveredAsk } = state.getState()
    if (!deliveredAsk || deliveredAsk.changing) continue
    state.setState({ deliveredAsk: null })
    handBack(chatId, deliveredAsk.text)
  }
}
globalThis.window?.addEventListener('beforeunload', withdrawOffers)

onSignOut(() => {
  withdrawOffers()
  for (const desk of desks.values()) clearTimeout(desk.timer)
  desks.clear()
})

/** All messages of a chat share one desk, so that approvals in several of them go out together. */
export function reviewDesk(chatId: string) {
  const desk = desks.get(chatId) ?? {
    chatId,
    state: createStore(() => IDLE),
    isOpen: false,
    timer: undefined,
  }
  desks.set(chatId, desk)
  return desk
}

/**
 * The key includes the newest version, so that a chosen version is forgotten when a newer one is
 * made.
 */
const newestOf = ({ id, version }: Pick<Variant, 'id' | 'version'>) => `${id} ${version}`

/**
 * The version that was put in use. If the server names none, it is the one that was chosen in this
 * window.
 */
export const chosenVersion = ({ versions }: Pick<ReviewState, 'versions'>, variant: Variant) =>
  variant.inUse ?? versions[newestOf(variant)]

/** Records that this version was put in use, so that an approval of the result keeps it. */
export function keepVersion({ state }: ReviewDesk, variant: Variant, inUse: number) {
  state.setState(({ versions }) => ({ versions: { ...versions, [newestOf(variant)]: inUse } }))
  // Updates the chat immediately, because the server still returns the old version for a moment.
  usePlivan.getState().updateSnapshot(variant.ticketId, (chat) => {
    const variants = chat.ticket.variants.map((held) =>
      held.id === variant.id ? { ...held, inUse } : held,
    )
    return { ...chat, ticket: { ...chat.ticket, variants } }
  })
}

export const useReview = <Value>(chatId: string, select: (state: ReviewState) => Value) =>
  useStore(reviewDesk(chatId).state, select)

/** The result and its ticket as they are currently loaded, or null if either is gone. */
export function resultNow({ id, ticketId }: ResultRef) {
  const ticket = usePlivan.getState().snapshots[ticketId]?.ticket
  const variant = ticket && foldVariants(ticket.variants).find((held) => held.id === id)
  return variant ? { ticket, variant } : null
}
