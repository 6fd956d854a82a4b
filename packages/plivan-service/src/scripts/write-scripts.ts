import type {
  Script,
  ScriptInput,
  ScriptsRequestSchema,
} from '@plivan/contract/records/creative.ts'
import type { z } from 'zod'
import { MORE_SILENT, MORE_SPOKEN, SILENT_TAKES, SPOKEN_TAKES, type Take } from './takes.ts'
import { themeWords } from './themes.ts'

/** What a script can say about a product. */
export interface Described {
  name: string
  /** The sentences of its description. */
  facts: string[]
  /** Such as "$28", or empty. */
  price: string
}

type Asked = z.output<typeof ScriptsRequestSchema>

const USUAL_FORMATS = ['gift_reaction', 'macro', 'in_use']
const USUAL_SECONDS = 15
/** At the pace of a calm voice. */
const WORDS_PER_SECOND = 2.3
/** Lines on the picture are read more slowly than they could be spoken. */
const SILENT_SHARE = 0.55
/** How far a new take lies from the last one. The others of a plan stand between them. */
const NEXT_TAKE = 4

/** Writes a script for each video. No two of an answer open alike. */
export function writeScripts(asked: Asked, product: Described): Script[] {
  const { formats, count, previous, sounds = [] } = asked
  const wanted = formats.length > 0 ? formats : USUAL_FORMATS
  const opened = new Set(previous.map(({ hook }) => hook))
  return Array.from({ length: count }, (_, at) => {
    const format = wanted[at % wanted.length] ?? 'other'
    const isSilent = sounds[at % wanted.length] === 'none' || format in SILENT_TAKES
    const script = writeScript(
      { format, isSilent, at, before: previous[at], opened },
      asked,
      product,
    )
    opened.add(script.hook)
    return script
  })
}

interface Place {
  format: string
  isSilent: boolean
  /** Its place among the scripts of the answer. */
  at: number
  /** The script whose place it takes. */
  before: ScriptInput | undefined
  /** Openings that are taken. */
  opened: ReadonlySet<string>
}

function writeScript(place: Place, asked: Asked, product: Described): Script {
  const { format, isSilent, at } = place
  const { theme, orderBy, seconds = USUAL_SECONDS } = asked
  const words = wordsFor(product)
  const { angle, hook, body } = chooseTake(place, asked, words)
  const callToAction = lastLine(product, { isSilent, orderBy, at })
  const room = Math.floor(seconds * WORDS_PER_SECOND * (isSilent ? SILENT_SHARE : 1))
  const themed = theme ? themeWords(theme) : undefined
  const themeLine = isSilent ? themed?.silent : themed?.lines[at % themed.lines.length]
  const facts = isSilent ? product.facts.map(shortened) : product.facts
  // Neighbours begin with another fact, so that they do not sound alike.
  const turned = [...facts.slice(at % 2), ...facts.slice(0, at % 2)]
  const longer = isSilent ? [] : LONGER.map((_, n) => LONGER[(n + at) % LONGER.length] ?? '')
  const more = [themeLine ?? '', ...turned, ...longer].filter(Boolean).map(words)
  return {
    format,
    angle,
    hook,
    body: filledUp(body, more, room - countWords(`${hook} ${callToAction}`)),
    callToAction,
  }
}

/** For videos that have more time than facts. */
const LONGER = [
  'I know how that sounds. I said the same.',
  'You notice it on the second day, not on the first.',
  'My sister asked for the link before she had her coat off.',
  'It has found its place, and everything else moved over.',
  'No tricks, no set-up, nothing to learn.',
]

/** The type that the operator described. */
const OWN_FORMAT = 'other'

const ideaTake = (idea: string): Take => ({
  angle: idea,
  hook: `${idea.charAt(0).toUpperCase()}${idea.slice(1).replace(/[.!?]+$/, '')}.`,
  body: 'That was not in the plan. Look what happens next.',
})

/** In these, somebody talks about whatever the season brings. */
const FREE_FORMATS = ['gift_reaction', 'hold_talk', 'first_look']

function takesFor({ format, isSilent }: Place, { theme, ownTypes }: Asked): Take[] {
  if (isSilent) return [...(SILENT_TAKES[format] ?? []), ...MORE_SILENT]
  const idea = format === OWN_FORMAT && ownTypes.find(({ id }) => id === format)?.description
  if (idea) return [ideaTake(idea), ...(SPOKEN_TAKES[format] ?? []), ...MORE_SPOKEN]
  const own = SPOKEN_TAKES[format] ?? SPOKEN_TAKES.other ?? []
  const themed = theme && FREE_FORMATS.includes(format) ? themeWords(theme).takes : []
  return [...themed, ...own, ...MORE_SPOKEN]
}

function chooseTake(place: Place, asked: Asked, words: (text: string) => string) {
  const { before, opened } = place
  const takes = takesFor(place, asked).map(({ angle, hook, body }) => ({
    angle,
    hook: words(hook),
    body: words(body),
  }))
  const shown = takes.findIndex(({ hook }) => hook === before?.hook)
  const from = before ? (shown + NEXT_TAKE) % takes.length : 0
  const inOrder = [...takes.slice(from), ...takes.slice(0, from)]
  const chosen = inOrder.find(({ hook }) => !opened.has(hook)) ?? inOrder[0]
  if (!chosen) throw new Error(`There is no opening for ${place.format}`)
  return chosen
}

/** Adds sentences as long as they can be spoken in time. */
function filledUp(body: string, more: string[], room: number) {
  const sentences = [body]
  for (const sentence of more) {
    if (countWords([...sentences, sentence].join(' ')) <= room) sentences.push(sentence)
  }
  return sentences.join(' ')
}

function lastLine(
  { name, price }: Described,
  { isSilent, orderBy, at }: { isSilent: boolean; orderBy: string | undefined; at: number },
) {
  const named = price ? `${name}, ${price}.` : `${name}.`
  if (orderBy) return `${named} Order by ${orderBy}.`
  const ends = ['Now in the shop.', 'Find it in the shop.', 'Made to stay.']
  return isSilent ? named : `${named} ${ends[at % ends.length]}`
}

/** Puts the right words for one product or several into a line. */
function wordsFor({ name }: Described) {
  const isMany = /[^s]s$/i.test(name)
  const told: Record<string, string> = isMany
    ? { It: 'They', it: 'they', them: 'them', is: 'are', this: 'these', This: 'These' }
    : { It: 'It', it: 'it', them: 'it', is: 'is', this: 'this', This: 'This' }
  return (text: string) =>
    text.replace(/\{(\w+)\}/g, (_, word: string) => (word === 'name' ? name : (told[word] ?? word)))
}

/** "Soy wax and a cotton wick in amber glass." becomes "Soy wax and a cotton wick." */
const shortened = (fact: string) =>
  fact
    .replace(/, and .*\.$/, '.')
    // A single word would say nothing.
    .replace(/(?<=\w \w{3,}) (?:in|for|with|from|that|safe) .*\.$/, '.')

const countWords = (text: string) =>
  text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word)).length
