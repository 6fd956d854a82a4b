import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant, VariantVersion } from '@plivan/contract/records/variant.ts'
import { stepIndex } from '../../../work/runs/steps.ts'
import type { ShownResult } from './version-messages.ts'

/** A result as it was before a newer version replaced it. */
export function versionVariant(variant: Variant, entry: VariantVersion): Variant {
  const place = variant.history.indexOf(entry)
  const { step, version, url, concept, at } = entry
  return {
    ...variant,
    step,
    version,
    url,
    concept,
    status: url ? 'declined' : 'failed',
    history: variant.history.slice(0, place),
    feedback: variant.feedback.filter((round) => isUpTo(round, entry)),
    // Cleared, because these fields describe the current version.
    error: null,
    caption: undefined,
    music: undefined,
    script: null,
    transcript: null,
    keyframeUrl: null,
    keyframes: null,
    cast: null,
    takeCheck: null,
    itemCheck: null,
    choices: null,
    reviewedAt: null,
    reviewedByUserId: null,
    updatedAt: at,
  }
}

interface Versioned {
  step: string
  version: number
}

const isUpTo = (round: Versioned, { step, version }: Versioned) =>
  round.step === step ? round.version <= version : stepIndex(round.step) < stepIndex(step)

/**
 * The ticket with the results of one message only, and the number of the next version for each
 * result that was replaced.
 */
export function versionTicket(ticket: Ticket, shows: readonly ShownResult[]) {
  const superseded = new Map<string, number>()
  const variants = shows.flatMap(({ id, frozen }) => {
    const variant = ticket.variants.find((held) => held.id === id)
    if (!variant || !frozen) return variant ?? []
    superseded.set(id, frozen.version + 1)
    return versionVariant(variant, frozen)
  })
  return { ticket: { ...ticket, variants }, superseded }
}
