import type { Message, MessageQuote } from '@plivan/contract/records/message.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { earlierVersion, type Variant, variantKeyframes } from '@plivan/contract/records/variant.ts'
import { VIDEO_LAST_GATE } from '../../../work/constants.ts'
import { isQuoteNote } from '../../../work/questions/pending-question.ts'
import { earlierRounds } from '../../../work/results/earlier-rounds.ts'
import type { Quoted } from '../../compose/attachments/quoted-variant.tsx'
import { type EditRound, editRounds, itemsRound, roundShift, shownVersion } from './edit-rounds.ts'

/** The result that a message of the operator asks to change, as it was at that time, or null. */
export function noteQuote(
  snapshot: TicketSnapshot,
  message: Message,
  jobItems: readonly Variant[] = [],
): Quoted | null {
  const { quote, revision, createdAt } = message
  if (!quote) return null
  const rounds = editRounds(snapshot, jobItems)
  const round = quote.opensRound ? rounds.get(revision) : undefined
  if (round) return editRoundQuote(round, createdAt)
  const { ticket, messages } = snapshot
  const earlier = earlierRounds(snapshot, jobItems)
  const pools = [
    ...earlier.filter((held) => held.revision === revision),
    { revision: itemsRound(messages, ticket.variants), variants: ticket.variants },
    ...earlier,
    { revision: null, variants: jobItems },
  ]
  for (const pool of pools) {
    const variant = pool.variants.find(({ id }) => id === quote.variantId)
    if (!variant) continue
    const quoted = { version: quote.version, step: variant.step }
    const shown = shownVersion(quoted, roundShift(rounds, pool.revision))
    return withQuotedPicture(quotedResult(variant, quote.version, createdAt, shown), variant, quote)
  }
  return quoteAlone(quote)
}

const editRoundQuote = ({ quoted, quote, shift }: EditRound, at: string) =>
  quoted
    ? withQuotedPicture(quotedResult(quoted, quote.version, at, shift.by), quoted, quote)
    : quoteAlone(quote)

/**
 * A video only has its current still. For an older version, the still that was saved with the
 * message is used.
 */
const withQuotedPicture = (
  quoted: Quoted,
  { media, version }: Variant,
  quote: MessageQuote,
): Quoted =>
  media === 'video' && version !== quote.version && quote.pictureUrl
    ? { ...quoted, picture: quote.pictureUrl }
    : quoted

const quoteAlone = ({ variantId, name, version, pictureUrl }: MessageQuote): Quoted => ({
  variantId,
  name: name?.trim() || null,
  version,
  picture: pictureUrl ?? null,
  portrait: true,
})

/** A result at one of its versions. `shown` is the version number that the operator sees. */
export const quotedResult = (
  variant: Variant,
  version = variant.version,
  at: string | null = null,
  shown = version,
): Quoted => ({
  variantId: variant.id,
  name: variant.name.trim() || null,
  version: shown,
  picture: quotePicture(variant, version, at),
  portrait: variant.media === 'video',
})

/** The picture of a version. For a video, this is its first key frame. */
function quotePicture(variant: Variant, version: number, at: string | null) {
  const { media, step, url, keyframeUrl } = variant
  const stood = at === null ? null : renderAt(variant, Date.parse(at))
  if (stood?.version === version) {
    const isClip = media === 'video' && stood.step === VIDEO_LAST_GATE
    if (!isClip) return stood.url
    if (step !== stood.step) return null
  }
  const frame = keyframeUrl || (variantKeyframes(variant)[0]?.url ?? null)
  if (media === 'video' && step === VIDEO_LAST_GATE) return frame
  const before = earlierVersion(variant, version)
  return (version === variant.version ? null : before?.url) || url || frame
}

/**
 * The version that was current at a given time. The history dates each version by when it was
 * replaced.
 */
const renderAt = (variant: Variant, time: number) =>
  variant.history.find(({ at }) => Date.parse(at) > time) ?? variant

/** The versions that the operator's messages ask to change. */
export const quoteMarks = (messages: readonly Message[]) =>
  messages.filter(isQuoteNote).flatMap(({ quote }) => quote ?? [])
