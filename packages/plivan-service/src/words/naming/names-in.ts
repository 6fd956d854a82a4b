import { type Lead, partStart } from './lead-before.ts'
import { type NameTold, nameOf, ownNameOf } from './own-name.ts'
import { type PossibleProduct, thingsIn } from './things-in.ts'
import { isArticle, isInGroup, type Written, writtenIn } from './written.ts'

/** The names that a text gives to its subject, by the way it mentions them */
export interface NamesIn {
  /** The last name that is given explicitly: "It's called Luna" */
  called: NameTold | undefined
  /** The subject of an ordered video or picture: "a video of my lamp" */
  ordered: NameTold | undefined
  /** The same, but only with "my" or "our". "A picture of the handle" names no product. */
  ours: NameTold | undefined
  /** The subject of a statement: "This is our lamp" */
  told: NameTold | undefined
  /** The first thing that the text mentions, used if the text answers a question */
  first: NameTold | undefined
  /** The subject of a photo that was sent with the text: "Oak stool, 40 euros" */
  shown: NameTold | undefined
}

export function namesIn(text: string): NamesIn {
  const words = writtenIn(text)
  const all = thingsIn(text, words)
  const things = all.filter(({ lead }) => lead && !GIVING.includes(lead))
  const isPriced = words.some(({ is }) => is === 'money')
  const named = (thing?: PossibleProduct) => thing && nameOf(thing, { text, words, things: all })
  // "It's a steal" names no product.
  const told = things.find(
    ({ lead, name, isKnown, isTitle }) =>
      lead === 'told' && (isPriced || isKnown || isTitle || name.includes(' ')),
  )
  const ordered = things.filter(({ lead }) => lead === 'ordered')
  return {
    called: nameGiven(text, words, all),
    ordered: named(ordered[0]),
    ours: named(
      ordered.find(({ from }) =>
        words.slice(from - 2, from).some((word) => isInGroup(word, 'own', 'it')),
      ),
    ),
    told: named(
      told ?? (isPriced ? things.find(({ isKnown, isTitle }) => isKnown || isTitle) : undefined),
    ),
    first: named(things[0]),
    shown: named(
      told ??
        things.find(({ lead }) => lead === 'sold' || lead === 'ordered') ??
        things.find((thing) => ownNameOf(thing, all, words)) ??
        (isForAll(words) ? undefined : things.find(({ isKnown }) => isPriced || isKnown)),
    ),
  }
}

const GIVING: readonly Lead[] = ['called', 'named']

/** "Soap, candle and bath salts, $40 for all three" does not say what each of them costs. */
const isForAll = (words: readonly Written[]) =>
  words.some(({ is }, at) => is === 'money' && /^(?:all|both)$/.test(words[at + 2]?.plain ?? ''))

/** "It's called Luna" and "the scarf is called Luna", but not "the name is hard to read" */
function nameGiven(text: string, words: readonly Written[], things: readonly PossibleProduct[]) {
  const given = things.findLast(
    ({ lead, name, isKnown }) =>
      lead === 'called' || (lead === 'named' && (isKnown || /^\p{Lu}/u.test(name))),
  )
  if (!given) return undefined
  const { name, from, to } = given
  const isGiving = (at: number) =>
    isArticle(words[at]) ||
    isInGroup(words[at], 'called', 'calls', 'name', 'wrong', 'it', 'itIs', 'is', 'light') ||
    isInGroup(words[at - 1], 'name', 'wrong')
  let first = from
  while (first > 0 && isGiving(first - 1)) first -= 1
  if (isInGroup(words[first], 'is')) first = partStart(words, first)
  // "Fig & cedar is the name"
  const last = isArticle(words[to + 1]) && isInGroup(words[to + 2], 'name') ? to + 2 : to - 1
  return { name, words: text.slice(words[first]?.from, words[last]?.to) }
}
