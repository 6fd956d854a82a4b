import { MONEY_NAMES } from '@plivan/contract/currencies.ts'
import { BUDGET_WORDS } from '@plivan/contract/reading/budget-order.ts'
import { FILLERS } from '@plivan/contract/reading/sentence.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { matchIn } from './match-names.ts'
import { cut, holds, normalised, ownWords, singular, withoutCampaign } from './words.ts'

export type AssistantRender = Pick<LibraryItem, 'id' | 'name' | 'product' | 'media'>

export type RenderMatchResult<Render> =
  | { kind: 'none' }
  | { kind: 'one'; render: Render; by: 'name' | 'product' | 'newest' }
  | { kind: 'unsure'; candidates: readonly Render[] }

const listed = (words: string) => new Set(words.split(' '))

const VIDEO_WORDS = listed('video reel clip film movie')
const PICTURE_WORDS = listed('picture photo image pic still')
const NEWEST_WORDS = listed('newest latest new last recent')

const UPLOAD_WORDS = listed('upload publish run launch post put use add attach include send show')
const RENDER_FILLER = new Set([
  ...FILLERS,
  ...listed('into one campaign ad meta instagram facebook running instead turn'),
  ...UPLOAD_WORDS,
  ...VIDEO_WORDS,
  ...PICTURE_WORDS,
  ...NEWEST_WORDS,
  'creative',
  'render',
])

/** Words that an order may contain besides names. */
export const ASK_FILLER = new Set([...RENDER_FILLER, ...BUDGET_WORDS, ...MONEY_NAMES])

/** Finds the render that a message names. The campaign's name, `except`, is removed first. */
export function renderMatch<Render extends AssistantRender>(
  renders: readonly Render[],
  message: string,
  except: string,
): RenderMatchResult<Render> {
  if (renders.length === 0) return { kind: 'none' }
  const asked = withoutCampaign(message, except)
  const byName = matchIn(renders, asked)
  if (byName.kind === 'one') return { kind: 'one', render: byName.entry, by: 'name' }
  if (byName.kind === 'unsure' && byName.why === 'tie') {
    return { kind: 'unsure', candidates: byName.candidates }
  }

  const text = normalised(asked)
  const said = text.split(' ').filter(Boolean).map(singular)
  const says = (words: ReadonlySet<string>) => said.some((word) => words.has(word))
  const [video, picture] = [says(VIDEO_WORDS), says(PICTURE_WORDS)]
  const wanted =
    video === picture
      ? renders
      : renders.filter(({ media }) => media === (video ? 'video' : 'image'))

  const product = productIn(renders, text)
  if (product === 'several') return { kind: 'unsure', candidates: [] }
  if (product) {
    const ofProduct = wanted.filter((render) => normalised(render.product) === product)
    const [first] = ofProduct
    if (!first) return { kind: 'none' }
    if (ofProduct.length === 1) return { kind: 'one', render: first, by: 'product' }
    return says(NEWEST_WORDS)
      ? { kind: 'one', render: first, by: 'newest' }
      : { kind: 'unsure', candidates: ofProduct }
  }

  const telling = said.filter((word) => !RENDER_FILLER.has(word))
  if (telling.length > 0) {
    const isNear = ({ name, product: made }: Render) =>
      [...ownWords(name), ...ownWords(made)].some((word) => telling.includes(word))
    return { kind: 'unsure', candidates: wanted.filter(isNear) }
  }
  if (video && picture) return { kind: 'unsure', candidates: [] }
  const [newest] = wanted
  return newest ? { kind: 'one', render: newest, by: 'newest' } : { kind: 'none' }
}

/** The product that a normalised text names; of "mug" and "mug set" the longer one. */
function productIn(renders: readonly AssistantRender[], text: string) {
  const products = [...new Set(renders.map(({ product }) => normalised(product)))]
    .filter((product) => holds(text, product))
    .toSorted((a, b) => b.length - a.length)
  const [longest, ...others] = products
  if (longest === undefined) return undefined
  const rest = cut(text, longest)
  return others.some((other) => holds(rest, other)) ? 'several' : longest
}

/** Whether a message names nothing but renders, so that it is about the campaign on the page. */
export function namesNoCampaign(message: string, renders: readonly AssistantRender[]) {
  const known = new Set(
    renders.flatMap(({ name, product }) => [...ownWords(name), ...ownWords(product)]),
  )
  return normalised(message)
    .split(' ')
    .every(
      (word) =>
        /^\p{N}*$/u.test(word) ||
        ASK_FILLER.has(word) ||
        ASK_FILLER.has(singular(word)) ||
        known.has(singular(word)),
    )
}
