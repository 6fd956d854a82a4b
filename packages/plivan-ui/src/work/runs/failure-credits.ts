import { FAILURE_COPY } from './failure-copy.ts'
import { type Failure, failureKind, failureReason, isOurs, shortfall } from './failure-text.ts'

/** What happened to the credits of failed work. */
type Credits = { fate: 'back' | 'held'; credits: number } | { fate: 'none' } | null

/** Null if unknown. */
function creditsOf(failure: Failure): Credits {
  const back = failureCredits(failure)
  const held = failureCreditsHeld(failure)
  if (back) return { fate: 'back', credits: back }
  if (held !== null) return { fate: 'held', credits: held }
  return back === 0 ? { fate: 'none' } : null
}

/** The number of refunded credits, or null if unknown. */
function failureCredits(failure: Failure) {
  const { failureCode, creditsReturned } = failure
  if (failureCode === 'could_not_start' || failureCode === 'not_enough_credits') return 0
  // While credits are held, a refund of 0 does not mean that the run cost nothing.
  if (failureCreditsHeld(failure) !== null) return creditsReturned || null
  return creditsReturned ?? null
}

const failureCreditsHeld = ({ creditsHeld }: Failure) => creditsHeld || null

export function failureCreditsLine(failure: Failure) {
  const credits = creditsOf(failure)
  switch (credits?.fate) {
    case 'back':
      return FAILURE_COPY.creditsBack(credits.credits)
    case 'held':
      return isOurs(failure)
        ? FAILURE_COPY.creditsKept(credits.credits)
        : FAILURE_COPY.creditsHeld(credits.credits)
    case 'none':
      return FAILURE_COPY.noCredits
    case undefined:
      return isOurs(failure) ? FAILURE_COPY.oursCredits : null
  }
}

function failureCreditsShort(failure: Failure) {
  const credits = creditsOf(failure)
  switch (credits?.fate) {
    case 'back':
      return FAILURE_COPY.short.creditsBack(credits.credits)
    case 'held':
      return FAILURE_COPY.short.creditsHeld(credits.credits)
    case 'none':
      return FAILURE_COPY.short.noCredits
    case undefined:
      return null
  }
}

/** The short reason and what happened to the credits: "Took too long · 80 credits back". */
export function failureLine(failure: Failure) {
  const short = shortfall(failure)
  const reason = short
    ? FAILURE_COPY.short.notEnoughCreditsOf(short.needed, short.left)
    : failureReason(failure)
  return [reason, failureCreditsShort(failure)].filter(Boolean).join(' · ')
}

/** What the operator can do about the failure. Null when only more credits help. */
export function failureNext(failure: Failure) {
  const { next } = FAILURE_COPY
  switch (failureKind(failure)) {
    case 'credits':
      return null
    case 'not_allowed':
      return next.change
    case 'page':
      return next.addPhotos
    case 'ours':
      return isOurs(failure) ? next.makeAgainLater : next.makeAgain
    case 'too_long':
    case 'could_not_start':
    case 'not_finished':
      return next.makeAgain
  }
}
