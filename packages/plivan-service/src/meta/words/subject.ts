import { rewriteMoney } from '@plivan/contract/money.ts'
import type { StoredItem } from '../../library/stored-item.ts'
import type { MediaFiles } from '../../media/media-files.ts'
import { productFacts } from '../../products/product-facts.ts'
import { kindOf, kindOfLines, type ProductKind } from '../../products/product-kind.ts'
import type { StoredProduct } from '../../products/stored-product.ts'
import { containsWords } from '../../reading/same-words.ts'
import { sentencesOf, withEnd } from '../../reading/sentences.ts'
import { isUnnamed } from '../../tickets/life/photographed-product.ts'

/** What an ad is about, and everything that the shop already says about it. */
export interface Subject {
  /** The product's name, such as "Hearth candle", or else the ad's own title or "new arrival". */
  name: string
  title: string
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
  item?: Pick<StoredItem, 'concept' | 'script' | 'product'> | undefined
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
  const script = item?.script ? sentencesOf(item.script) : (film?.script ?? [])
  const others = isDemo
    ? catalogue.filter(({ product: shown, kind }) => shown === product?.slug && kind === 'video')
    : []
  const lines = [
    ...script.filter((line) => hasWords(line) && !isOffer(line, product?.name)).map(withEnd),
    ...(product ? productFacts(product) : []),
    ...others.flatMap((entry) => entry.script),
  ]
  const listed = product?.name ?? known.productName
  const sold = listed && isUnnamed(listed) ? undefined : listed
  const name = sold ?? (listed ? undefined : title) ?? 'new arrival'
  return {
    name,
    title: title && !isOutdated(title, item) ? title : (sold ?? 'New arrival'),
    lines: [...new Set(lines)],
    kind: kindOfLines({ name, kind: kindOf({ name, industry: product?.industry ?? null }) }),
    hasScript: script.length > 0,
  }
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
    figuresIn(title).some((figure) => !figuresIn(script).includes(figure))
  )
}

/** Returns the numbers in a text, such as "12.50" for "$12.50". */
const figuresIn = (text: string | null | undefined): string[] =>
  text?.match(/\d+(?:[.,]\d+)*/g) ?? []

/** "Rowan tote, $180." ends a film, but adds nothing to the text of an ad. */
const isOffer = (line: string, name: string | undefined) =>
  name !== undefined && line.startsWith(name) && line.length < name.length + 14
