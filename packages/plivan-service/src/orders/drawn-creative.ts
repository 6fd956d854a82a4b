import { rewriteMoney, sumsIn } from '@plivan/contract/money.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { type FilmWords, MannerSchema } from '../films/film-job.ts'
import { type DrawnFile, type OrderedShape, OrderedShapeSchema } from '../media/made/made-files.ts'
import { asOneText, sentencesOf, withEnd } from '../reading/sentences.ts'
import type { Creative, Shop } from '../tickets/shop.ts'
import type { Work } from '../tickets/work.ts'
import { hasNonLatinLetters } from './limits.ts'
import { moodNamed, MOODS } from './moods.ts'
import { hasPrice, withNewPrice, withoutStruck } from './offer.ts'
import { type Order, type OrderedTake, type Shown, USUAL_CALL, type Wishes } from './order.ts'

/** Width and height. */
const SHAPES = {
  '9:16': [9, 16],
  '4:5': [4, 5],
  '1:1': [1, 1],
  '16:9': [16, 9],
} as const

/** The standard shape closest to a picture of this size. */
export function nearestShape(width: number, height: number): OrderedShape | undefined {
  const offBy = ([across, down]: readonly [number, number]) =>
    Math.abs(Math.log((width * down) / (height * across)))
  return OrderedShapeSchema.options.toSorted((a, b) => offBy(SHAPES[a]) - offBy(SHAPES[b]))[0]
}

/** The shorter side of a picture, in pixels. */
const PICTURE_SIDE = 1080

/** The size of a drawn film or picture, in pixels. */
export function drawnSize({ shape, side }: Pick<Order, 'shape' | 'side'>) {
  const [across, down] = SHAPES[shape]
  const shorter = Math.min(across, down)
  return { width: (across * side) / shorter, height: (down * side) / shorter }
}

interface Asked {
  work: Pick<Work, 'media' | 'seconds' | 'product'>
  take: OrderedTake
  order: Order
  /** Its position among all ads of the same product, so that no two look alike. */
  look: number
}

/** A film or picture that is drawn from the product's photo and the words of its script. */
export function drawnCreative(shown: Shown, asked: Asked, shop: Shop) {
  const { work, take, order, look } = asked
  const { wishes = {} } = take
  // Always in the same sequence, because the file's address contains it.
  const manner = MannerSchema.parse(wishes)
  const isVideo = work.media === 'video'
  const shape = wishes.shape ?? order.shape
  const seconds = wishes.seconds ?? work.seconds
  const side = isVideo ? order.side : PICTURE_SIDE
  const house = shop.houseOf(work.product)
  const words = {
    ...(isVideo ? filmWords(take, shown, wishes) : pictureWords(order, shown, wishes)),
    ...(wishes.place && { place: wishes.place }),
    shop: isVideo ? (wishes.shop ?? house.name) : '',
  }
  const music = isVideo ? musicOf(wishes, order, look) : null
  const { photo, logo = house.logo } = shown
  const file = {
    photo,
    music,
    logo: isVideo ? logo : null,
    seconds,
    shape,
    side,
    look,
    scene: take.scene ?? 'studio',
    manner,
    words,
  } satisfies Omit<DrawnFile, 'part'>
  const still = shop.orderedAddress({ part: isVideo ? 'poster' : 'picture', ...file })
  return {
    url: isVideo ? shop.orderedAddress({ part: 'film', ...file }) : still,
    poster: still,
    frames: isVideo ? [{ index: 1, role: 'hook', url: still }] : [],
    seconds: isVideo ? seconds : null,
    hasMusic: music !== null,
    ratio: shape,
    ...drawnSize({ shape, side }),
  } satisfies Partial<Creative>
}

/** The music that was asked for, or one that differs from the other films'. Null for no music. */
function musicOf({ music: wished }: Wishes, { music: ordered }: Order, look: number) {
  const named = wished === undefined ? ordered : wished
  if (named === null) return null
  return (named && moodNamed(named)) ?? MOODS[(look + 1) % MOODS.length] ?? 'warm'
}

/** The sentences of a script without those of its opening line. */
function sentencesAfter(line: string, script: string, name: string) {
  const opening = sentencesOf(line, name)
  return sentencesOf(script, name).filter((sentence) => !opening.includes(sentence))
}

const SHORT = 36

/** Replaces the old price with the new one wherever a film names it. */
export function repriced(take: OrderedTake, before: string, price = before): OrderedTake {
  if (!before || price === before) return take
  const told = (text: string) => withNewPrice(text, before, price)
  const { lines, ending } = take.wishes ?? {}
  return {
    ...take,
    script: told(take.script),
    hook: told(take.hook ?? take.line),
    ...(take.wishes && {
      wishes: {
        ...take.wishes,
        ...(lines && { lines: lines.map(told) }),
        ...(ending && { ending: told(ending) }),
      },
    }),
  }
}

/**
 * Replaces the old name of the product in a film. `line` is unchanged, because it identifies the
 * take.
 */
export function renamed(take: OrderedTake, before: string, name: string): OrderedTake {
  if (name === before) return take
  const told = (text: string) => withNewName(text, before, name)
  return { ...take, hook: told(take.hook ?? take.line), script: told(take.script) }
}

const withNewName = (text: string, before: string, name: string) =>
  text.replace(new RegExp(String.raw`${escaped(before)}(?!\p{L})`, 'gu'), () => name)

type Named = Pick<Shown, 'name' | 'price'>

/** The words with the present name and price of their product. */
export const wordsNow = (words: string, before: Named, now: Named) =>
  withNewPrice(withNewName(words, before.name, now.name), before.price, now.price)

/** The take with the present name and price of its product. */
export const asShownNow = (take: OrderedTake, before: Named, now: Named) =>
  repriced(renamed(take, before.name, now.name), before.price, now.price)

type Words = Omit<FilmWords, 'shop' | 'place'>

/** Splits a script into a film's lines and its ending: name, price and call to action. */
export function wordsOf(
  { line, script }: Pick<OrderedTake, 'line' | 'script'>,
  { name, price }: Pick<Shown, 'name' | 'price'>,
): Words {
  const sentences = sentencesAfter(line, script, name)
  /**
   * The price in a sentence that is only "name" or "name, price". Undefined for other sentences.
   */
  function priceIn(sentence = '') {
    const words = sentence.replace(/\.$/, '')
    const prices = [price, sumsIn(words).at(-1)?.written]
    return words === name ? price : prices.find((each) => words === `${name}, ${each}`)
  }
  const offer = sentences.findLastIndex((sentence) => priceIn(sentence) !== undefined)
  const told = sentences.slice(0, offer < 0 ? undefined : offer)
  const last =
    offer < 0 ? (told.length > 1 ? (told.at(-1) ?? '') : '') : sentences.slice(offer + 1).join(' ')
  const isCall = last !== '' && last.length <= SHORT
  const rest = offer < 0 && isCall ? told.slice(0, -1) : told
  const lines = [line, ...rest, ...(offer >= 0 && last && !isCall ? [last] : [])].filter(Boolean)
  // Words in another alphabet get no English call to action.
  const usualCall = hasNonLatinLetters(lines.join(' ')) ? '' : USUAL_CALL
  return {
    lines,
    name,
    // If the script already names a price, no second one is added.
    price: [...lines, last].some(hasPrice) ? '' : (priceIn(sentences[offer]) ?? price),
    call: isCall ? last.replace(/\.$/, '') : usualCall,
  }
}

/** The words on a film, except the shop's name. */
export function filmWords(
  take: Pick<OrderedTake, 'line' | 'hook' | 'script'>,
  shown: Pick<Shown, 'name' | 'price'>,
  { lines, ending, name = shown.name, price }: Wishes = {},
): Words {
  const said = lines
    ? {
        ...wordsOf({ line: '', script: '' }, shown),
        lines,
        // A film without words has no call to action, and words in another alphabet get no English
        // one.
        ...((lines.length === 0 || hasNonLatinLetters(lines.join(' '))) && { call: '' }),
      }
    : wordsOf({ line: take.hook ?? take.line, script: take.script }, shown)
  const words = { ...said, name, ...(price === '' && { price }) }
  if (ending === undefined) return words
  return ending.length <= SHORT
    ? { ...words, call: ending }
    : { ...words, lines: [...words.lines, ending], call: '' }
}

/** All words of a film, as one text. The operator's own words replace the script. */
export function scriptOf(
  { line, hook = line, script, wishes: { lines, ending } = {} }: OrderedTake,
  shown: Pick<Shown, 'name' | 'price'>,
) {
  if (lines) return asOneText([...lines, ending ?? ''])
  if (!script || ending === undefined) return script
  const last = script.lastIndexOf(wordsOf({ line: hook, script }, shown).call)
  return asOneText([last < 0 ? script : script.slice(0, last).trimEnd(), ending && withEnd(ending)])
}

/**
 * A picture shows only the words that were ordered. If there is no photo and the words are at most
 * a price, the product's name comes first.
 */
export function pictureWords(
  { words }: Pick<Order, 'words'>,
  { name, photo }: Pick<Shown, 'name' | 'photo'>,
  { lines, ending }: Wishes,
): Words {
  const said = [...(lines ?? [words]), ending ?? ''].filter(Boolean)
  const hasWords = said.some((line) => /\p{L}/u.test(rewriteMoney(withoutStruck(line), () => '')))
  return { lines: hasWords || photo ? said : [name, ...said], name, price: '', call: '' }
}
