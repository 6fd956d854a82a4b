import type { Variant } from '@plivan/contract/records/variant.ts'
import { groupBy } from '../../lib/group-by.ts'

/**
 * Creates one card for each result. If a result was made again, the server may keep several
 * variants of it, each counting its versions from 1. The newest variant becomes the card and the
 * others its history.
 */
export function foldVariants(variants: readonly Variant[]): Variant[] {
  const results = groupBy(variants, ({ step, name }) => JSON.stringify([step, name]))
  const cards = new Map<Variant, Variant>()
  for (const members of results.values()) {
    const earlier = members.toSorted(byCreation)
    const newest = earlier.pop()
    if (newest) cards.set(newest, earlier.length > 0 ? cardOf(newest, earlier) : newest)
  }
  return variants.flatMap((variant) => cards.get(variant) ?? [])
}

/** Oldest first. */
const byCreation = (a: Variant, b: Variant) =>
  compareText(a.createdAt, b.createdAt) ||
  compareText(a.updatedAt, b.updatedAt) ||
  a.version - b.version

const compareText = (a: string, b: string) => (a === b ? 0 : a < b ? -1 : 1)

function cardOf(newest: Variant, earlier: readonly Variant[]): Variant {
  const history: Variant['history'] = []
  const feedback: Variant['feedback'] = []
  let offset = 0
  /** Versions of other steps are counted separately. */
  const shifted = <Entry extends { step: string; version: number }>(entry: Entry) =>
    entry.step === newest.step ? { ...entry, version: entry.version + offset } : entry

  for (const variant of earlier) {
    const { step, version, concept, url, updatedAt: at } = variant
    history.push(...variant.history.map(shifted), shifted({ step, version, concept, url, at }))
    feedback.push(...variant.feedback.map(shifted))
    offset += versionsAtStep(variant)
  }
  return {
    ...newest,
    version: newest.version + offset,
    history: [...history, ...newest.history.map(shifted)],
    feedback: [...feedback, ...newest.feedback.map(shifted)],
  }
}

/** The highest version that the variant reached at its own step. */
const versionsAtStep = ({ step, version, history }: Variant) =>
  Math.max(version, ...history.filter((entry) => entry.step === step).map((entry) => entry.version))
