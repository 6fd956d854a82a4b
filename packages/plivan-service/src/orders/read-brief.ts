import { BRIEF_LABELS as LABELS } from '@plivan/contract/brief-labels.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { OrderedShapeSchema } from '../media/made/made-files.ts'
import { asOneText } from '../reading/sentences.ts'
import { wordsFor } from '../words/lexicon.ts'
import { limitsNamed } from '../words/limits.ts'
import { means, sensesIn } from '../words/senses.ts'
import { type Order, type OrderedTake, USUAL_SIDE } from './order.ts'

export interface Brief {
  media: Media
  count: number
  seconds: number
  /** The product's name in the brief, and its slug unless the product is new. */
  product: { name: string; slug: string | undefined }
  order: Order
}

const PICTURE_SECONDS = 15

/**
 * The text that the operator typed: the notes and own types of a brief, or the whole of any other
 * request.
 */
export function ownWordsIn(asked: string, products: readonly { name: string }[] = []) {
  const request = asked.replace(WHY_PICKED, '')
  if (!readBrief(request)) {
    return withoutSignature(request.replace(ADDED_LINES, '').replace(SLUG, '$1'), products)
  }
  const [lines = '', ...notes] = request.split(`\n${LABELS.notes}:\n`)
  const types = [...lines.matchAll(TYPES)].flatMap(([line]) =>
    [...line.matchAll(/“([^”]*)”/g)].map(([, type]) => type),
  )
  return [...types, ...notes].join('\n')
}

const THANKS = String.raw`\b(?:[Tt]hank(?:s| you)|[Rr]egards|[Ww]ishes|[Cc]heers)\b`
const NAME = String.raw`\p{Lu}[\p{L}.'’-]*(?: \p{Lu}[\p{L}.'’-]*){0,3}`
/**
 * A name after "Thanks", and any contact details below. "Thanks for the first one" is not a
 * signature.
 */
const SIGNATURE = new RegExp(
  String.raw`(?:(?<=${THANKS}(?! for th)[^\n]{0,20})[,.!]*\s*\n\s*|(?<=\n${THANKS}), )${NAME}(?:\s*\n(?!${LABELS.product}:)[^\n]{1,80}){0,6}(?=\s*(?:$|${LABELS.product}:))`,
  'u',
)

const WISH_WORDS = wordsFor('tone', 'pace', 'near', 'size', 'long', 'shape', 'mood', 'sound')

/**
 * Removes the signature. "Thanks! Square, please" and "Thanks! Dusk Lamp" are requests and stay.
 */
const withoutSignature = (request: string, products: readonly { name: string }[]) =>
  request.replace(SIGNATURE, (lines) => {
    const name = plainWords(/\p{Lu}.*/u.exec(lines)?.[0] ?? '')
    const isAsked =
      name.split(' ').some((word) => WISH_WORDS.has(word)) ||
      products.some((product) => name.startsWith(plainWords(product.name)))
    const namesMedia = sensesIn(lines, []).some((sense) => means(sense, 'media'))
    return isAsked || namesMedia ? lines : ''
  })

/** The notes below the lines of an order, without the music, which the order itself contains. */
export const briefNotes = (request: string) =>
  request.split(`\n${LABELS.notes}:\n`).slice(1).join('\n').replace(MUSIC, '')

/** The type of picture that the operator wrote, unless it is one of the known scenes. */
export function unknownScene(request: string) {
  const own = new RegExp(`^${LABELS.imageScenes}: .*“(.*)”$`, 'm').exec(request)?.[1] ?? ''
  return sceneIn(own) ? '' : own
}

/** The occasion that was chosen for an order. */
export const themeOf = (request: string) =>
  new RegExp(`^${LABELS.theme}: (.*)$`, 'm').exec(request)?.[1]

const MUSIC = new RegExp(`^${LABELS.music}: .*$`, 'gim')

/** The application's reason for picking a product, which is not the operator's wish. */
const WHY_PICKED = new RegExp(`^${LABELS.picked}: .*$`, 'gm')

/** The lines that the message box adds for the chosen product or photo, and for files alone. */
const ADDED_LINES = new RegExp(
  `^(?:${LABELS.product}: .* \\((?:slug \\S+|in the attached photo)\\)|Make an ad from the attached files\\.)$`,
  'gm',
)

/** The slug after a product's name. The name is enough to say which product is meant. */
const SLUG = new RegExp(`^(${LABELS.product}: .*) \\[[^\\]\\n]+\\]$`, 'gm')

const TYPES = new RegExp(`^(?:${LABELS.videoTypes}|${LABELS.imageScenes}): .*$`, 'gm')

/** Reads an order in the wizard's format, without its notes. Undefined for any other request. */
export function readBrief(request: string): Brief | undefined {
  const [lines = ''] = request.split(`\n${LABELS.notes}:\n`)
  const valueOf = (label: string) =>
    new RegExp(`^${escaped(label)}: (.*)$`, 'm').exec(lines)?.[1]?.trim()
  const [, number, noun] = /^(\d+) (video|image)s?$/.exec(valueOf(LABELS.make) ?? '') ?? []
  const named = valueOf(LABELS.product)
  const shape = OrderedShapeSchema.safeParse(valueOf(LABELS.layout)?.split(', ').at(-1))
  if (!number || !named || !shape.success) return undefined
  const count = Number(number)
  const media = noun === 'video' ? 'video' : 'image'
  const takes = media === 'video' ? scriptsIn(lines) : scenesIn(valueOf(LABELS.imageScenes) ?? '')
  return {
    media,
    count,
    seconds: Number(/\((\d+) s\)/.exec(valueOf(LABELS.length) ?? '')?.[1] ?? PICTURE_SECONDS),
    product: productIn(named),
    order: {
      shape: shape.data,
      side: Number(/^(\d+)p$/.exec(valueOf(LABELS.resolution) ?? '')?.[1] ?? USUAL_SIDE),
      music: valueOf(LABELS.music),
      words:
        new RegExp(`^${escaped(`${LABELS.text} (${LABELS.exact})`)}: “(.*)”$`, 'm').exec(
          lines,
        )?.[1] ?? '',
      takes: withOwnNames(Array.from({ length: count }, (_, at) => takes[at] ?? plainTake(at))),
    },
  }
}

function productIn(named: string) {
  const [, name = named, slug] = /^(.*) \[([^\]]+)\]$/.exec(named) ?? []
  return { name: name.replace(` (${LABELS.newProduct})`, ''), slug }
}

const SCRIPT = new RegExp(
  `^Video \\d+ · (.*?) · \\d+ s · ${LABELS.hook}: (.*?) / ${LABELS.body}: (.*?) / ${LABELS.callToAction}: (.*?)(?: / ${LABELS.why}: .*)?$`,
  'gm',
)

/**
 * Video types that show the product as a gift, because the service cannot film people unpacking it.
 */
const UNWRAPPED = /\b(?:gift|first look|unboxing|unpack)/i

const scriptsIn = (lines: string): OrderedTake[] =>
  [...lines.matchAll(SCRIPT)].map(([, type = '', hook = '', body = '', last = '']) => ({
    name: hook.replace(/[.\s]+$/, '') || type,
    line: hook,
    script: asOneText([hook, body, last]),
    ...(UNWRAPPED.test(type) && { wishes: { isGift: true } }),
  }))

/** "1 studio picture, 2 pictures in a room" means three pictures. */
const scenesIn = (scenes: string): OrderedTake[] =>
  [...scenes.matchAll(/(\d+) ((?:“[^”]*”|[^,])+)/g)].flatMap(([, count, scene = '']) =>
    Array.from({ length: Number(count) }, () => {
      const kind = sceneIn(scene)
      const own = /^“(.*)”$/.exec(scene)?.[1]
      // A result's name must not promise anything that the picture does not show.
      const name =
        own && (!kind || limitsNamed(own).seen) ? 'studio picture' : singular(own ?? scene)
      return {
        name: name.charAt(0).toUpperCase() + name.slice(1),
        line: '',
        script: '',
        scene: kind ?? ('studio' as const),
      }
    }),
  )

const singular = (scene: string) =>
  scene.replace(/^pictures\b/, 'picture').replace(/\bpictures$/, 'picture')

/** The scenes of pictures, and the words that ask for them. */
const SCENES = [
  ['close', /\bclose\b/i],
  ['room', /\broom\b/i],
  ['gift', /\bgift\b/i],
  ['above', /\babove\b/i],
] as const

const sceneIn = (type: string) => SCENES.find(([, words]) => words.test(type))?.[0]

const plainTake = (at: number): OrderedTake => ({
  name: `Take ${at + 1}`,
  line: `Take ${at + 1}`,
  script: '',
})

/** Makes names and first lines unique, because they identify the results. */
export function withOwnNames(takes: OrderedTake[]) {
  const names = new Set<string>()
  return takes.map((take) => {
    let { name } = take
    for (let number = 2; names.has(name); number += 1) name = `${take.name} ${number}`
    names.add(name)
    const isFirst = name === take.name && take.line !== ''
    return { ...take, name, line: isFirst ? take.line : name, hook: take.hook ?? take.line }
  })
}
