import type { Message, MessageQuote } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { APPROVED } from '../../../work/constants.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import { foldVariants } from '../../../work/results/fold-variants.ts'
import { stepIndex } from '../../../work/runs/steps.ts'

/**
 * Added to the versions of a round that changed a finished result, so that they continue its
 * numbering. Applies to results of the same `step`.
 */
export interface VersionShift {
  by: number
  step: string
}

/** A round that the operator opened to change a finished result. */
export interface EditRound {
  quote: MessageQuote
  /** The quoted result as it was before the round, if the chat still holds it. */
  quoted: Variant | null
  shift: VersionShift
}

/** Keyed by the number of the round. */
export type EditRounds = ReadonlyMap<number, EditRound>

type Chat = Pick<TicketSnapshot, 'messages' | 'results'> & {
  ticket: Pick<TicketSnapshot['ticket'], 'variants'>
}

export const roundShift = (rounds: EditRounds, revision: number | null) =>
  (revision !== null && rounds.get(revision)?.shift) || null

export const shownVersion = (
  { version, step }: Pick<Variant, 'version' | 'step'>,
  shift: VersionShift | null,
) => (shift?.step === step ? version + shift.by : version)

/** The shift for the versions of a result. Null if its round did not change a finished result. */
export function shiftOf(chat: Chat, { id }: Pick<Variant, 'id'>, others: readonly Variant[] = []) {
  const holds = ({ variants }: { variants: readonly Variant[] }) =>
    variants.some((variant) => variant.id === id)
  const round = holds(chat.ticket)
    ? itemsRound(chat.messages, chat.ticket.variants)
    : (earlierRounds(chat, others).findLast(holds)?.revision ?? null)
  return roundShift(editRounds(chat, others), round)
}

/** The version number of a result that the operator sees. */
export const knownVersion = (chat: Chat, variant: Variant, others: readonly Variant[] = []) =>
  shownVersion(variant, shiftOf(chat, variant, others))

/** The round in which results were made, or null if it cannot be determined. */
export function itemsRound(
  messages: readonly Pick<Message, 'revision' | 'createdAt'>[],
  variants: readonly Pick<Variant, 'createdAt'>[],
) {
  const made = earliest(variants)
  if (made === null) return null
  let round = 0
  for (const [revision, said] of groupBy(messages, (message) => message.revision)) {
    const opened = earliest(said)
    if (opened !== null && opened <= made) round = Math.max(round, revision)
  }
  return round
}

function earliest(entries: readonly { createdAt: string }[]) {
  const times = entries.map(({ createdAt }) => Date.parse(createdAt)).filter(Number.isFinite)
  return times.length > 0 ? Math.min(...times) : null
}

/** The rounds of a chat that changed a finished result. `others` are the results of its jobs. */
export function editRounds(chat: Chat, others: readonly Variant[] = []): EditRounds {
  const rounds = new Map<number, EditRound>()
  const opening = chat.messages
    .filter(({ role, quote }) => role === 'user' && quote?.opensRound)
    .toSorted((a, b) => a.revision - b.revision)
  for (const { revision, quote } of opening) {
    if (!quote || rounds.has(revision)) continue
    const held = heldBefore(chat, quote, revision, others)
    const shift = held
      ? {
          // If the quoted version was itself made in a round that changed a result, the shift of
          // that round is added.
          by: shownVersion(
            { version: quote.version, step: held.variant.step },
            roundShift(rounds, held.round),
          ),
          step: held.variant.step,
        }
      : { by: quote.version, step: lastStep(roundItems(chat, revision)) }
    rounds.set(revision, { quote, quoted: held?.variant ?? null, shift })
  }
  return rounds
}

/** The finished result that a plan changes, with the number of its next version, or null. */
export function changedItem(
  chat: Chat,
  { revision, createdAt, planSteps }: Pick<Plan, 'revision' | 'createdAt' | 'planSteps'>,
  others: readonly Variant[],
) {
  // Plans count their rounds from 1.
  const own = revision - 1
  const round = editRounds(chat, others).get(own)
  const name = (round?.quoted?.name ?? round?.quote.name)?.trim()
  if (round && name) return { name, version: round.shift.by + 1 }
  // A plan that changes a video does not refer to pictures that were made later.
  const isFinished = ({ status, media }: Variant) =>
    APPROVED.includes(status) &&
    planSteps.every(({ args }) => args.media === undefined || args.media === media)
  const present = foldVariants(chat.ticket.variants).filter(
    (variant) => isFinished(variant) && Date.parse(variant.createdAt) < Date.parse(createdAt),
  )
  const before = earlierRounds(chat, others)
    .filter((earlier) => earlier.revision < own)
    .flatMap(({ variants }) => variants.filter(isFinished))
  const finished = [...before, ...present]
  const last = finished.at(-1)
  // "Make the mug brighter" may mean a result of any round.
  return last && finished.every(({ name }) => name === last.name)
    ? { name: last.name, version: knownVersion(chat, last, others) + 1 }
    : null
}

/** The quoted result as it was before a round, together with the round that it belonged to. */
export function heldBefore(
  chat: Chat,
  quote: MessageQuote,
  revision: number,
  others: readonly Variant[],
) {
  const { ticket, messages } = chat
  const live = itemsRound(messages, ticket.variants)
  const pools = [
    ...(live !== null && live < revision ? [{ round: live, variants: ticket.variants }] : []),
    ...earlierRounds(chat, others)
      .filter((earlier) => earlier.revision < revision)
      .toReversed()
      .map((earlier) => ({ round: earlier.revision, variants: earlier.variants })),
    { round: null, variants: others },
  ]
  const found = pools.flatMap(({ round, variants }) =>
    variants.filter(({ id }) => id === quote.variantId).map((variant) => ({ variant, round })),
  )
  const isNamed = ({ variant }: { variant: Variant }) =>
    quote.name === undefined || variant.name === quote.name
  const isQuoted = ({ variant }: { variant: Variant }) => variant.version === quote.version
  return (
    found.find((entry) => isNamed(entry) && isQuoted(entry)) ??
    found.find(isNamed) ??
    found.find(isQuoted) ??
    found[0] ??
    null
  )
}

function roundItems(chat: Chat, revision: number) {
  const earlier = earlierRounds(chat).find((round) => round.revision === revision)
  const isLive = itemsRound(chat.messages, chat.ticket.variants) === revision
  return earlier?.variants ?? (isLive ? chat.ticket.variants : [])
}

const lastStep = (variants: readonly Variant[]) =>
  variants.map(({ step }) => step).toSorted((a, b) => stepIndex(b) - stepIndex(a))[0] ?? ''
