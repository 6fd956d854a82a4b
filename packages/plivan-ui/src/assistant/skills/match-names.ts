import { NAMES_MAX } from '../assistant-constants.ts'
import { holds, inOrder, normalised, ownWords, singular, without } from './words.ts'

export interface Named {
  name: string
}

export type MatchResult<Entry> =
  | { kind: 'none' }
  /** `whole` is true if the message contains the entry's full name. */
  | { kind: 'one'; entry: Entry; whole: boolean }
  /** The message names several entries, or only part of a name. */
  | { kind: 'unsure'; why: 'tie' | 'partial'; candidates: readonly Entry[] }

interface Read<Entry> {
  entry: Entry
  name: string
  own: readonly string[]
}

/** Finds the entry that a message names: by its full name, or else by its distinctive words. */
export function matchIn<Entry extends Named>(
  entries: readonly Entry[],
  message: string,
): MatchResult<Entry> {
  const text = normalised(message)
  const said = text.split(' ').map(singular)
  const read = entries
    .map((entry) => ({ entry, name: normalised(entry.name), own: ownWords(entry.name) }))
    .filter(({ name }) => name !== '')

  const whole = most(
    read.filter(({ name }) => holds(text, name)),
    ({ name }) => name.length,
  )
  const best =
    whole.length > 0
      ? whole
      : most(
          read.filter(({ own }) => own.length > 0 && inOrder(own, said)),
          ({ own }) => own.length,
        )
  const [one] = best
  if (!one) {
    const near = read.filter(({ own }) => own.some((word) => said.includes(word)))
    return near.length > 0 ? unsure('partial', near) : { kind: 'none' }
  }
  if (best.length > 1) return unsure('tie', best)
  const rest = without(message, one.entry.name)
  const beside = read.filter((other) => other !== one && isNamedIn(rest, other))
  return beside.length > 0
    ? unsure('tie', [one, ...beside])
    : { kind: 'one', entry: one.entry, whole: whole.length > 0 }
}

const unsure = <Entry>(why: 'tie' | 'partial', found: readonly Read<Entry>[]) =>
  ({ kind: 'unsure', why, candidates: [...new Set(found.map(({ entry }) => entry))] }) as const

function most<Item>(items: readonly Item[], sizeOf: (item: Item) => number) {
  const size = Math.max(...items.map(sizeOf))
  return items.filter((item) => sizeOf(item) === size)
}

/** Whether the rest of a message names this entry too. */
function isNamedIn(rest: string, { own }: Pick<Read<unknown>, 'own'>) {
  const said = normalised(rest).split(' ').map(singular)
  if (own.length === 0) return false
  return inOrder(own, said) || own.filter((word) => said.includes(word)).length >= 2
}

/** Candidates for a question: "“Mugs”, “Bowls” or “Vases”". */
export function namesOf(entries: readonly Named[]) {
  const names = [...new Set(entries.map(({ name }) => name.trim()).filter(Boolean))].map(
    (name) => `“${name}”`,
  )
  const shown = names.slice(0, NAMES_MAX)
  const left = names.length - shown.length
  if (left > 0) return `${shown.join(', ')} and ${left} more`
  const last = shown.pop() ?? ''
  return shown.length > 0 ? `${shown.join(', ')} or ${last}` : last
}
