import type { Variant } from '@plivan/contract/records/variant.ts'

/** The operator's note that led to this version of a result. If `known` is given, returns that. */
export function noteBehind(
  { feedback }: Pick<Variant, 'feedback'>,
  step: string,
  version: number,
  known?: string | null,
) {
  if (known !== undefined) return known
  const notes = feedback
    .filter((round) => round.step === step && round.version === version - 1)
    .map(({ message }) => message.trim())
  return joinLines(notes)
}

/** Separates the parts of a concept that share a line. */
const CONCEPT_PART_SEPARATOR = ' · '
const FOLLOW_CHANGE_PART = /^changed?:\s*(.+)$/i
const ATTENTION_PART = /^attention:\s*(.+)$/i

/** What a video changes compared with the ad that it follows. */
export const followChangeNote = (concept: string | null) => partsOf(concept, FOLLOW_CHANGE_PART)

/** What the service asks the operator to check. */
export const attentionNote = (concept: string | null) => partsOf(concept, ATTENTION_PART)

function partsOf(concept: string | null, pattern: RegExp) {
  const parts = (concept ?? '').split('\n').flatMap((line) => line.split(CONCEPT_PART_SEPARATOR))
  return joinLines([...new Set(parts.map((part) => pattern.exec(part.trim())?.[1]?.trim() ?? ''))])
}

const joinLines = (lines: readonly string[]) => lines.filter(Boolean).join('\n') || null
