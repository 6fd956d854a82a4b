import type { Variant } from '@plivan/contract/records/variant.ts'
import { scriptMatch } from '../../model/results/script-match.ts'
import { attentionNote } from '../../model/results/variant-notes.ts'
import { REVIEW_COPY } from '../review-copy.ts'

const COPY = REVIEW_COPY.check

type TakeCheck = Variant['takeCheck']

export type TakeCheckView =
  | { state: 'differences'; heading: string; items: string[] }
  | { state: 'none'; line: string }

/**
 * The outcome of comparing a take with the ad or video that it follows, or null if there is nothing
 * to report.
 */
export function takeCheckView(check: TakeCheck, followsAd: boolean): TakeCheckView | null {
  if (!check) return null
  const items = check.differences.map((text) => text.trim()).filter(Boolean)
  const hasCompared = check.reference && check.checked.some((kind) => kind !== 'words')
  if (items.length > 0) {
    const from = followsAd ? COPY.fromAd : COPY.fromVideo
    return { state: 'differences', heading: hasCompared ? from : COPY.alone, items }
  }
  if (!hasCompared) return null
  const kinds = check.checked.map((kind) => COPY.kinds[kind]).join(', ')
  const same = followsAd ? COPY.sameAsAd : COPY.sameAsVideo
  return { state: 'none', line: `${same} ${COPY.lookedAt(kinds)}` }
}

type Spoken = Pick<Variant, 'script' | 'transcript' | 'concept'>

/**
 * The script of a take, the words heard in it and what the operator should check. Null if nothing
 * is known.
 */
export function takeOf({ script, transcript = null, concept }: Spoken) {
  const says = script?.trim() ? script : null
  const heard = says || transcript?.trim() ? transcript : null
  const attention = attentionNote(concept)
  if (!says && heard === null && !attention) return null
  return { says, heard, match: scriptMatch(script, transcript), attention }
}
