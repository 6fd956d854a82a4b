import type { PossibleProduct } from './things-in.ts'
import { isArticle, isMark, isInGroup, type Written } from './written.ts'

/** The name of a thing, and the part of the text that gives it */
export interface NameTold {
  name: string
  words: string
  /** The kind of thing, if the text gives it next to the name: "vase" in "my new vase, Moss" */
  thing?: string
}

/** A text with all the things that it may be about */
export interface TextWithThings {
  text: string
  words: readonly Written[]
  things: readonly PossibleProduct[]
}

/** "My teapot Moss" */
const NAME_INSIDE = /^(\p{Ll}.*?) (\p{Lu}\p{Ll}+(?: \p{Lu}\p{Ll}+)*)$/u

/**
 * Returns what a text calls a thing: its own name if the text gives one, or else the word for it.
 */
export function nameOf(thing: PossibleProduct, { text, words, things }: TextWithThings): NameTold {
  const { name } = thing
  const [, kind, inside] = NAME_INSIDE.exec(name) ?? []
  if (kind && inside) return { name: inside, words: name, thing: kind }
  const own = ownNameOf(thing, things, words)
  if (!own) return { name, words: name }
  const from = words[Math.min(own.from, thing.from)]?.from
  const to = words[Math.max(own.to, thing.to) - 1]?.to
  return { name: own.name, words: text.slice(from, to), thing: name }
}

/** "Pale ale, Driftwood", "“The Captain”, our rum cake", "wooden ducks. Waddle the Duck is $35" */
export const ownNameOf = (
  thing: PossibleProduct,
  things: readonly PossibleProduct[],
  words: readonly Written[],
) =>
  things.find(
    (other) =>
      other !== thing &&
      other.isTitle &&
      (isBeside(thing, other, words) || isBeside(other, thing, words) || isPriced(other, words)),
  )

function isBeside(one: PossibleProduct, other: PossibleProduct, words: readonly Written[]) {
  const between = words.slice(one.to, other.from)
  const isApart =
    between.length === 0 || between.some((word) => isMark(word) || isInGroup(word, 'is'))
  return one.to <= other.from && isApart && between.every(isBetween)
}

const isPriced = ({ from, to }: PossibleProduct, words: readonly Written[]) =>
  to - from > 1 && words.slice(to).find((word) => !isBetween(word))?.is === 'money'

const isBetween = (word: Written) =>
  word.is === 'mark' ||
  isArticle(word) ||
  isInGroup(word, 'is', 'itIs', 'fresh', 'shop') ||
  word.plain === 'in'
