import type { Variant, VariantVersion } from '@plivan/contract/records/variant.ts'
import { MINUTE } from '../../../lib/times.ts'

/** Versions that start within this time of the first one share a message. */
const LANDING_WINDOW_MS = 2 * MINUTE

/** How a message shows one of its results. */
export interface ShownResult {
  id: string
  /**
   * The version that the message still shows although a newer one was made, or null for the current
   * version.
   */
  frozen: VariantVersion | null
  /** The version that followed the frozen one, and the index of its message. */
  below: { version: number; message: number } | null
}

/** The results that got a new version at about the same time. */
interface VersionRound {
  step: string
  at: number
  ids: Set<string>
}

interface VersionBump {
  id: string
  step: string
  at: number
}

/**
 * Divides results among messages. The first message holds their first versions, and each later one
 * the versions that were made together.
 */
export function versionMessages(variants: readonly Variant[]) {
  const rounds = roundsOf(variants)
  const shows: ShownResult[][] = [[], ...rounds.map(() => [])]
  for (const variant of variants) {
    const { id } = variant
    const replaced = replacedVersions(variant)
    const places = [0, ...rounds.flatMap(({ ids }, place) => (ids.has(id) ? place + 1 : []))]
    for (const [nth, place] of places.entries()) {
      const frozen = replaced[nth] ?? null
      const next = places[nth + 1]
      const below =
        frozen && next !== undefined ? { version: frozen.version + 1, message: next } : null
      shows[place]?.push({ id, frozen, below })
    }
  }
  return { rounds, shows }
}

/** The versions that were replaced by a newer one of the same step. */
function replacedVersions(variant: Variant): VariantVersion[] {
  const states = [...variant.history, variant]
  return variant.history.filter((entry, place) => {
    const next = states[place + 1]
    return next?.step === entry.step && next.version > entry.version
  })
}

function roundsOf(variants: readonly Variant[]) {
  const rounds: VersionRound[] = []
  for (const { id, step, at } of variants.flatMap(bumpsOf).sort((a, b) => a.at - b.at)) {
    const last = rounds.at(-1)
    const joins =
      last?.step === step && at - last.at <= LANDING_WINDOW_MS && !last.ids.has(id) ? last : null
    if (joins) joins.ids.add(id)
    else rounds.push({ step, at, ids: new Set([id]) })
  }
  return rounds
}

/** Keeps the versions of a result in order, even if their dates are wrong. */
function bumpsOf(variant: Variant): VersionBump[] {
  let latest = 0
  return replacedVersions(variant).map(({ step, at }) => {
    latest = Math.max(latest, Date.parse(at) || 0)
    return { id: variant.id, step, at: latest }
  })
}
