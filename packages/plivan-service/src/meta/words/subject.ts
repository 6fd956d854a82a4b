import { rewriteMoney } from '@plivan/contract/money.ts'
import type { StoredItem } from '../../library/stored-item.ts'
import type { MediaFiles } from '../../media/media-files.ts'
import { productFacts } from '../../products/product-facts.ts'
import { kindOf, kindOfLines, type ProductKind } from '../../products/product-kind.ts'
import type { StoredProduct } from '../../products/stored-product.ts'
import { containsWords } from '../../reading/same-words.ts'
import { countWords, sentencesOf, withEnd } from '../../reading/sentences.ts'
import { isUnnamed } from '../../tickets/life/photographed-product.ts'

/** What an ad is about, and everything that the shop already says about it. */
export interface Subject {
  /** The product's name, such as "Hearth candle", or else "new arrival". */
  name: string
  title: string
  /** The title, or else the product's name if the title only tells files apart. */
  headline: string
  /** The lines of the ad's own film come first. */
  lines: string[]
  kind: ProductKind
  /** Whether the film's script was found. */
  hasScript: boolean
}

interface Known {
  title?: string | undefined
  product?: string | undefined
  productName?: string | undefined
}

interface Shop {
  products: readonly Pick<
    StoredProduct,
    'slug' | 'name' | 'description' | 'price' | 'industry' | 'source'
  >[]
  /** The Library item that the ad shows. */
  item?: Pick<StoredItem, 'concept' | 'script' | 'product' | 'givenName'> | undefined
  catalogue: MediaFiles['catalogue']
}

/** The suffix that the Library adds to the name of a film's copy. */
const COPY = /,? with(?:out)? (?:text|words)(?: \d+)?$/i

/** Default file names of cameras and phones, such as "IMG 2041". */
const OF_CAMERA = /^(?:img|vid|mov|mvi|dsc[fn]?|pxl|whatsapp (?:video|image))(?!\p{L})/iu

/** "$39" and "20261201 120415" contain no words. */
const hasWords = (text: string) => /\p{L}/u.test(rewriteMoney(text, () => ''))

export function subjectOf({ products, item, catalogue }: Shop, known: Known): Subject {
  const called = known.title?.replace(COPY, '') ?? ''
  const title = hasWords(called) && !OF_CAMERA.test(called) ? called : undefined
  // The films of the catalogue belong to the demo shop and say nothing about other shops.
  const isDemo = products.some(({ source }) => source === 'pack')
  const film = isDemo
    ? catalogue.find((entry) => /^(?:video|picture)$/.test(entry.kind) && entry.title === title)
    : undefined
  const slug = film?.product ?? (item?.product || known.product)
  const product =
    products.find((candidate) => candidate.slug === slug) ??
    products.find(({ name }) => name === known.productName)
  const script = item?.script ? sentencesOf(item.script, product?.name) : (film?.script ?? [])
  const others = isDemo
    ? catalogue.filter(({ product: shown, kind }) => shown === product?.slug && kind === 'video')
    : []
  const lines = [
    ...joinSingleWords(
      script.filter((line) => hasWords(line) && !isOffer(line, product?.name)).map(withEnd),
    ),
    ...(product ? productFacts(product) : []),
    ...others.flatMap((entry) => joinSingleWords(entry.script)),
  ]
  const listed = product?.name ?? known.productName
  const sold = listed && isUnnamed(listed) ? undefined : listed
  const usual = sold ?? 'New arrival'
  const current = title && !isOutdated(title, item) ? title : usual
  // “In clear light” and “mug ad 9x16” mean nothing to buyers. A product's name says more.
  const isForBuyers = !sold || !item || film || item.script || item.givenName
  const thing = sold ?? title ?? ''
  return {
    name: sold ?? 'new arrival',
    title: current,
    headline: isForBuyers ? current : usual,
    lines: [...new Set(lines)],
    kind: kindOfLines({
      name: thing,
      kind: kindOf({ name: thing, industry: product?.industry ?? null }),
    }),
    hasScript: script.length > 0,
  }
}

/** Adds single words to the sentence before them, because "Phone." says nothing alone. */
function joinSingleWords(sentences: readonly string[]) {
  const lines: string[] = []
  for (const sentence of sentences) {
    const before = countWords(sentence) === 1 ? lines.pop() : undefined
    lines.push(before ? `${before} ${sentence}` : sentence)
  }
  return lines
}

/**
 * A film keeps its name when its words change, so the name may still promise an old offer or repeat
 * a replaced opening.
 */
function isOutdated(title: string, { concept, script }: Partial<NonNullable<Shop['item']>> = {}) {
  if (!script) return false
  const [idea = ''] = concept?.split(' · ') ?? []
  const isOpening = containsWords(title, idea) && containsWords(idea, title)
  return (
    (isOpening && !containsWords(title, script)) ||
    // “2 for 1 2” is the second picture that says “2 for 1”.
    figuresIn(title).some((figure) => countIn(title, figure) > countIn(script, figure))
  )
}

/** Returns the numbers in a text, such as "12.50" for "$12.50". */
const figuresIn = (text: string | null | undefined): string[] =>
  text?.match(/\d+(?:[.,]\d+)*/g) ?? []

const countIn = (text: string, figure: string) =>
  figuresIn(text).filter((each) => each === figure).length

/** "Rowan tote, $180." ends a film, but adds nothing to the text of an ad. */
const isOffer = (line: string, name: string | undefined) =>
  name !== undefined && line.startsWith(name) && line.length < name.length + 14
