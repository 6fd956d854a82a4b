import type { z } from 'zod'

interface LenientRead<Value> {
  data: Value
  /** The names of the fields and lists that lost something. */
  lost: string[]
}

/**
 * Reads a record of a server that may be older or newer than this program. A value that cannot be read
 * counts as missing, and missing is the same as null. Where a record cannot be without the value, the
 * record counts as missing, and so on outwards, so that as little as possible is lost.
 *
 * The schema decides what a record needs, and with `default` what stands in for the rest. The answer is
 * null when something is missing that everything needs.
 */
export function readLeniently<Schema extends z.ZodType>(
  schema: Schema,
  value: unknown,
): LenientRead<z.output<Schema>> | null {
  let read = schema.safeParse(value)
  if (read.success) return { data: read.data, lost: [] }

  const root: Holder = { value: structuredClone(value) }
  const remover = createRemover()
  while (!read.success) {
    const places = read.error.issues.map(({ path }) => placeOf(root, path))
    if (!remover.removeAll(places)) return null
    read = schema.safeParse(root.value)
  }
  return { data: read.data, lost: [...remover.lost] }
}

type Holder = Record<PropertyKey, unknown>

interface Place {
  holder: Holder
  key: PropertyKey
  /** Where the holder itself stands; null for the whole value. */
  above: Place | null
}

function placeOf(root: Holder, path: readonly PropertyKey[]) {
  let place: Place = { holder: root, key: 'value', above: null }
  for (const key of path) {
    const holder = place.holder[place.key]
    if (!isHolder(holder)) break
    place = { holder, key, above: place }
  }
  return place
}

const isHolder = (value: unknown): value is Holder => typeof value === 'object' && value !== null

/** Stands for an entry that goes, until its list is done: a shorter list has other indexes. */
const GONE = Symbol('gone')

function createRemover() {
  const lost = new Set<string>()
  /** What a field has held that could not be read, and the round in which it changed. */
  const fields = new Map<Holder, Map<PropertyKey, { held: Set<unknown>; round: number }>>()
  let round = 0

  function fieldOf(holder: Holder, key: PropertyKey) {
    const ofHolder = fields.get(holder) ?? new Map()
    const field = ofHolder.get(key) ?? { held: new Set(), round: 0 }
    fields.set(holder, ofHolder.set(key, field))
    return field
  }

  /** False when nothing would be left. */
  function remove(place: Place | null): boolean {
    if (!place) return false
    const { holder, key, above } = place
    const field = fieldOf(holder, key)
    // Several faults may lie in one value.
    if (field.round === round) return true
    field.round = round

    const value = holder[key]
    field.held.add(value)
    if (Array.isArray(holder)) {
      lost.add(String(above?.key))
      holder[Number(key)] = GONE
      return true
    }
    if (value !== undefined && value !== null) lost.add(String(key))
    if (!field.held.has(undefined)) delete holder[key]
    else if (!field.held.has(null)) holder[key] = null
    else return remove(above)
    return true
  }

  return {
    lost,
    removeAll(places: readonly Place[]) {
      round += 1
      if (!places.every(remove)) return false
      for (const holder of fields.keys()) {
        if (!Array.isArray(holder) || !holder.includes(GONE)) continue
        holder.splice(0, holder.length, ...holder.filter((entry) => entry !== GONE))
      }
      return true
    },
  }
}
