import type {
  Script,
  ScriptInput,
  ScriptsRequestSchema,
} from '@plivan/contract/records/creative.ts'
import type { z } from 'zod'
import { NOBODY_FILMED } from '../orders/nobody-filmed.ts'
import { advertises } from '../orders/offer.ts'
import { kindOfLines, type ProductKind } from '../products/product-kind.ts'
import { countWords } from '../reading/sentences.ts'
import {
  ASIDES,
  fits,
  MORE_SILENT,
  MORE_SPOKEN,
  SILENT_TAKES,
  SPOKEN_TAKES,
  type Take,
} from './takes.ts'
import { themeWords } from './themes.ts'

/** The facts about a product that a script can mention. */
export interface ProductDescription {
  name: string
  /** The sentences of its description. */
  facts: string[]
  /** Such as "$28", or empty. */
  price: string
  kind: ProductKind
}

type Asked = z.output<typeof ScriptsRequestSchema>

const USUAL_FORMATS = ['gift_reaction', 'macro', 'in_use']
const USUAL_SECONDS = 15
/** At the pace of a calm voice. */
const WORDS_PER_SECOND = 2.3
/** Lines on the picture are read more slowly than they could be spoken. */
const SILENT_SHARE = 0.55
/** A shorter video only leaves time to read two lines. */
const SHORT_SECONDS = 10
/** A video gets one aside per this many seconds. More would be chatter. */
const SECONDS_PER_ASIDE = 15
/** Video types without a speaker that would show a person's hands. */
const HANDS_ONLY = ['touch', 'pov']
/** How many takes a rewritten script moves ahead. The takes in between belong to other videos. */
const NEXT_TAKE = 4

/** How many results begin with this opening. Changed and repeated ones have more text after it. */
export const timesMade = (opening: string, made: readonly string[]) =>
  made.filter((each) => each.startsWith(opening)).length

/**
 * Writes a script for each video. No two scripts have the same opening or share an aside, and
 * openings that were `made` before are used last.
 */
export function writeScripts(
  asked: Asked,
  product: ProductDescription,
  made: readonly string[] = [],
): Script[] {
  const { formats, count, previous, sounds = [] } = asked
  const wanted = formats.length > 0 ? formats : USUAL_FORMATS
  const scripts: Script[] = []
  for (let at = 0; at < count; at += 1) {
    const format = wanted[at % wanted.length] ?? 'other'
    const talks = sounds[at % wanted.length] !== 'none'
    const isSilent = !talks || format in SILENT_TAKES
    const others = [...previous.slice(at, at + 1), ...scripts]
    const before = previous[at]
    // A rewritten script uses the next take, whatever was made before.
    const place = { format, isSilent, at, before, others, made: before ? [] : made }
    const script = writeScript(place, asked, product)
    scripts.push(
      talks || HANDS_ONLY.includes(format) ? { ...script, instead: NOBODY_FILMED } : script,
    )
  }
  return scripts
}

interface Place {
  format: string
  isSilent: boolean
  /** The script's index in the answer. */
  at: number
  /** The script to replace, or undefined for a new one. */
  before: ScriptInput | undefined
  /** The scripts that this one must differ from. */
  others: readonly ScriptInput[]
  /** The openings of the product's earlier videos. */
  made: readonly string[]
}

type Words = ReturnType<typeof wordsFor>

function writeScript(place: Place, asked: Asked, product: ProductDescription): Script {
  const { format, isSilent, at } = place
  const { theme, orderBy, seconds = USUAL_SECONDS } = asked
  const words = wordsFor(product)
  const { angle, hook, body } = chooseTake(place, asked, words, kindOfLines(product))
  const themed = theme ? themeWords(theme) : undefined
  const deadline = themed?.deadline ?? (orderBy && `Order by ${orderBy}.`)
  const callToAction = lastLine(product, { isSilent, deadline, at })
  const themeLine = isSilent ? themed?.silent : themed?.lines[at % themed.lines.length]
  const isNamed = theme !== undefined && hook.includes(theme)
  const season = themeLine && !isNamed ? [words(themeLine)] : []
  // Without a voice, only the season's line names the day. A short film has no time for more.
  const silent = season.length > 0 && seconds < SHORT_SECONDS ? season : [body, ...season]
  const more = [
    ...(isSilent ? [] : season),
    ...factsFor(place, product),
    ...asidesFor(place, words).slice(0, Math.floor(seconds / SECONDS_PER_ASIDE)),
  ]
  const room = Math.floor(seconds * WORDS_PER_SECOND * (isSilent ? SILENT_SHARE : 1))
  return {
    format,
    angle,
    hook,
    body: filledUp(
      (isSilent ? silent : [body]).join(' '),
      more,
      room - countWords(`${hook} ${callToAction}`),
    ),
    callToAction,
  }
}

/** Neighbouring scripts begin with different facts, so that they do not sound alike. */
function factsFor({ isSilent, at }: Place, { facts, name }: ProductDescription) {
  const told = [...facts.slice(at % 2), ...facts.slice(0, at % 2)]
  if (!isSilent) return told
  // "A blue bowl." would only repeat the name.
  const isName = (fact: string) =>
    fact.replace(/^An? |\.$/g, '').toLowerCase() === name.toLowerCase()
  return told.flatMap(readableFacts).filter((fact) => !isName(fact))
}

/** What a picture may say of a fact. If the whole sentence does not fit, its beginning may. */
export function readableFacts(whole: string) {
  const fact = shortened(whole, AND)
  return [fact, shortened(fact, AND_IT), whatItIs(fact)]
}

/**
 * The asides that no other script uses. A rewritten script starts from the end of the list, because
 * the others use the first ones.
 */
function asidesFor({ isSilent, before, others }: Place, words: Words) {
  if (isSilent) return []
  return (before ? ASIDES.toReversed() : ASIDES)
    .map(words)
    .filter((aside) => !others.some(({ body }) => body.includes(aside)))
}

/** The type that the operator described. */
const OWN_FORMAT = 'other'

function ideaTakes(angle: string): Take[] {
  const idea = `${angle.charAt(0).toUpperCase()}${angle.slice(1).replace(/[.!?]+$/, '')}.`
  return [
    { angle, hook: idea, body: 'That was not in the plan. Look what happens next.' },
    { angle, hook: 'We only wanted to film the table.', body: `${idea} So we kept filming.` },
    { angle, hook: 'Watch the background.', body: `Wait for it. ${idea}` },
  ]
}

/** Types in which a person can talk about the season. */
const FREE_FORMATS = ['gift_reaction', 'hold_talk', 'first_look']

function takesFor({ format, isSilent }: Place, { theme, ownTypes }: Asked): Take[] {
  if (isSilent) return [...(SILENT_TAKES[format] ?? []), ...MORE_SILENT]
  const idea = format === OWN_FORMAT && ownTypes.find(({ id }) => id === format)?.description
  if (idea) return [...ideaTakes(idea), ...(SPOKEN_TAKES[format] ?? []), ...MORE_SPOKEN]
  const own = SPOKEN_TAKES[format] ?? SPOKEN_TAKES.other ?? []
  const themed = theme && FREE_FORMATS.includes(format) ? themeWords(theme).takes : []
  return [...themed, ...own, ...MORE_SPOKEN]
}

function chooseTake(place: Place, asked: Asked, words: Words, kind: ProductKind) {
  const { before, others, made } = place
  const fitting = takesFor(place, asked).filter((take) => fits(take, kind))
  const takes = fitting.map(({ angle, hook, body }) => ({
    angle,
    hook: words(hook),
    body: words(body),
  }))
  const shown = takes.findIndex(({ hook }) => hook === before?.hook)
  const from = before ? (shown + NEXT_TAKE) % takes.length : 0
  // The operator's own idea keeps its place, however often it was made.
  const times = ({ angle, hook }: Take) =>
    asked.ownTypes.some(({ description }) => description === angle) ? 0 : timesMade(hook, made)
  const inOrder = [...takes.slice(from), ...takes.slice(0, from)].toSorted(
    (a, b) => times(a) - times(b),
  )
  const chosen =
    inOrder.find(({ hook }) => !others.some((other) => other.hook === hook)) ?? inOrder[0]
  if (!chosen) throw new Error(`There is no opening for ${place.format}`)
  return chosen
}

/** Adds sentences while there is time to speak them. */
function filledUp(body: string, more: string[], room: number) {
  const sentences = [body]
  for (const sentence of more) {
    if (sentences.some((each) => each.startsWith(sentence.slice(0, -1)))) continue
    if (countWords([...sentences, sentence].join(' ')) <= room) sentences.push(sentence)
  }
  return sentences.join(' ')
}

function lastLine(
  { name, price }: ProductDescription,
  { isSilent, deadline, at }: { isSilent: boolean; deadline: string | undefined; at: number },
) {
  const named = price ? `${name}, ${price}.` : `${name}.`
  if (deadline) return `${named} ${deadline}`
  const ends = ['Now in the shop.', 'Find it in the shop.', 'Made with care.']
  return isSilent ? named : `${named} ${ends[at % ends.length]}`
}

/** Inserts the product into a line, in the singular or plural. */
function wordsFor({ name }: ProductDescription) {
  // "Canvas", "iris" and "glass" are singular although they end in "s".
  const isMany = /[^aisu]s$/i.test(name)
  const told: Record<string, string> = isMany
    ? { It: 'They', it: 'they', them: 'them', is: 'are', this: 'these', This: 'These' }
    : { It: 'It', it: 'it', them: 'it', is: 'is', this: 'this', This: 'This' }
  return (text: string) =>
    text.replace(/\{(\w+)\}/g, (_, word: string) => (word === 'name' ? name : (told[word] ?? word)))
}

/** A text that ends with one of these words is not a complete sentence: "A candle made." */
const GOES_ON = String.raw`\b(?:\w+[^\We]ed|made|safe|suitable|ideal|perfect|ready|and|or|that(?: .*)?|(?:is|are|comes?)(?: \w+)?)\b`
/** An "and" that does not close a list such as "With oats, honey, and almonds." */
const AND = '(?<!,[^,]*), and'
/** An "and" that begins another clause: "With oats, honey, and almonds, and it smells good." */
const AND_IT = ', and(?= (?:it|they) )'
const MORE = String.raw`${AND}| in| for| with| from| that| safe|,(?= ${GOES_ON})`

const shortened = (fact: string, more: string) =>
  fact.replace(
    new RegExp(String.raw`^((?:\S+ ){2,}?\S*\w{3})(?<!${GOES_ON})(?:${more}) .*\.$`),
    '$1.',
  )

/**
 * "A soy candle with notes of lavender." becomes "A soy candle." Other sentences are kept whole,
 * because they might mean something else without their end: "We ship for free in Leeds."
 */
const whatItIs = (fact: string) =>
  /^An? /.test(fact) && !advertises(fact) ? shortened(fact, MORE) : fact
