import type { VariantKeyframe } from '@plivan/contract/records/variant.ts'
import type { MediaEntry, MediaFiles } from '../media/media-files.ts'

export interface Product {
  slug: string
  name: string
  /** What there is to say about it. */
  about: string
  price: string
  imageUrl: string
}

/** A video or picture that a run can deliver. */
export interface Creative {
  /** The product that it shows; null for the whole shop. */
  product: string | null
  title: string
  line: string
  script: string
  url: string
  poster: string
  seconds: number | null
  frames: VariantKeyframe[]
  hasWords: boolean
  hasMusic: boolean
}

export type Media = 'video' | 'image'
export type Shop = ReturnType<typeof openShop>

const FRAME_ROLES = ['hook', 'product', 'end'] as const
const IDEAS_MAX = 3

/** What can pass for a result, the best first. */
const MATERIAL = {
  video: ['video', 'video-clean'],
  image: ['picture', 'product', 'poster'],
} as const

/** What the demo shop sells, and the ready material from which runs take what they "make". */
export function openShop({ catalogue, address }: MediaFiles) {
  const products = catalogue.flatMap((entry): Product[] => {
    const { kind, product: slug, title: name, script, price = '', file } = entry
    if (kind !== 'product' || !slug) return []
    return [{ slug, name, about: script[0] ?? '', price, imageUrl: address(file) }]
  })
  const productOf = (slug: string | null) => products.find((product) => product.slug === slug)

  const creatives = { video: creativesOf('video'), image: creativesOf('image') }

  function creativesOf(media: Media) {
    return MATERIAL[media].flatMap((kind) =>
      catalogue.filter((entry) => entry.kind === kind).map(creativeOf),
    )
  }

  function creativeOf(entry: MediaEntry): Creative {
    const { file, product, script, seconds, clean, hasSound } = entry
    const frames = catalogue
      .filter(({ video }) => video === file)
      .map((frame, at): VariantKeyframe => ({
        index: at + 1,
        role: FRAME_ROLES[at] ?? 'detail',
        url: address(frame.file),
      }))
    return {
      product,
      ...wordsOf(entry),
      script: script.join(' '),
      url: address(file),
      poster: posterOf(entry),
      seconds,
      frames,
      hasWords: Boolean(clean),
      hasMusic: hasSound,
    }
  }

  /** No two lines are alike, since they tell a result's material from all others. */
  function wordsOf({ kind, title, script, file }: MediaEntry) {
    if (kind === 'product') return { title: `${title}, just as it is`, line: script[0] ?? title }
    // The still of a film, and the film without its words, go by what it says last.
    const film =
      kind === 'poster' ? catalogue.find(({ poster }) => poster === file)?.script : script
    const isSecond = kind === 'poster' || kind === 'video-clean'
    return { title, line: film?.at(isSecond ? -1 : 0) ?? title }
  }

  function posterOf({ kind, product, poster, file }: MediaEntry) {
    // The still of a film without words would show them.
    const photo = kind === 'video-clean' && productOf(product)?.imageUrl
    return photo || address(poster ?? file)
  }

  /** What shows the product, then what shows the whole shop, then everything else. */
  function creativesFor(media: Media, slug: string | null) {
    const rank = (product: string | null) => (product === slug ? 0 : product === null ? 1 : 2)
    return creatives[media].toSorted((a, b) => rank(a.product) - rank(b.product))
  }

  return {
    products,
    product: productOf,
    creatives: creativesFor,
    /** What the planner offers to start from. */
    ideas: (media: Media, slug: string | null) =>
      creativesFor(media, slug)
        .filter(({ product }) => slug === null || product === slug || product === null)
        .slice(0, IDEAS_MAX),
  }
}
