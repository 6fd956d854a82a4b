import type { Variant } from '@plivan/contract/records/variant.ts'
import type { QuickReply } from '../../parts/thread-parts.ts'

interface DeclineReason extends QuickReply {
  /** The request that is sent to the service. */
  sentence: string
  /** Whether the reason only applies to videos. */
  isOfFilm?: true
}

const REASONS: readonly DeclineReason[] = [
  { id: 'idea', label: 'Not the right idea', sentence: 'Make another take with a different idea.' },
  { id: 'product', label: 'Product too small', sentence: 'Show the product closer.' },
  { id: 'dark', label: 'Too dark', sentence: 'Make it brighter.' },
  { id: 'long', label: 'Too long', sentence: 'Make it shorter.', isOfFilm: true },
  { id: 'fast', label: 'Too fast', sentence: 'Make it slower.', isOfFilm: true },
]

/** The usual reasons to send a result back. */
export const declineReasons = ({ media }: Pick<Variant, 'media'>) =>
  REASONS.filter(({ isOfFilm }) => !isOfFilm || media === 'video')

/** Puts the sentence of the picked reason above the typed text. */
export const withReason = (words: string, reason: string | undefined) =>
  [REASONS.find(({ id }) => id === reason)?.sentence, words.trim()].filter(Boolean).join('\n')
