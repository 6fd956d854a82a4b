import type { z } from 'zod'

interface LenientRead<Value> {
  data: Value
  /** The names of the fields and lists that lost something. */
  lost: string[]
}

/**
 * Reads a record from a server that may be older or newer than this program. A value that does not
 * fit the schema counts as missing, and missing is the same as null. If its record requires the
 * value, the whole record counts as missing, and so on outwards, so that as little as possible is
 * lost.
 *
 * The schema decides which values a record requires and, with `default`, what replaces the others.
 * Returns null when the outermost record itself cannot be read.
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
  /** Where the holder itself is stored; null at the root. */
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

/**
 * Marks a removed entry at first, because deleting it immediately would shift the indexes of its
 * list.
 */
const GONE = Symbol('gone')

function createRemover() {
  const lost = new Set<string>()
  /** For each field, the unreadable values that it has held and the round of its last change. */
  const fields = new Map<Holder, Map<PropertyKey, { held: Set<unknown>; round: number }>>()
  let round = 0

  function fieldOf(holder: Holder, key: PropertyKey) {
    const ofHolder = fields.get(holder) ?? new Map()
    const field = ofHolder.get(key) ?? { held: new Set(), round: 0 }
    fields.set(holder, ofHolder.set(key, field))
    return field
  }

  /** Returns false when nothing would be left. */
  function remove(place: Place | null): boolean {
    if (!place) return false
    const { holder, key, above } = place
    const field = fieldOf(holder, key)
    // A value with several issues is changed only once per round.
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
