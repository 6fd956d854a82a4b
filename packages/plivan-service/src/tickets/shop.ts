import type { VariantKeyframe } from '@plivan/contract/records/variant.ts'
import type { MediaFiles } from '../media/media-files.ts'

export interface Product {
  slug: string
  name: string
  price: string
  imageUrl: string
}

/** A video or picture that a run can deliver. */
export interface Creative {
  /** Names it among all of its shop. */
  file: string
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

/** What the demo shop sells, and the ready material from which runs take what they "make". */
export function openShop({ catalogue, address }: MediaFiles) {
  const products = catalogue.flatMap(({ kind, product, title, price = '', file }): Product[] =>
    kind === 'product' && product
      ? [{ slug: product, name: title, price, imageUrl: address(file) }]
      : [],
  )

  const creatives = catalogue
    .filter(({ kind }) => kind === 'video' || kind === 'picture')
    .map((entry) => ({ entry, creative: creativeOf(entry) }))

  function creativeOf(entry: (typeof catalogue)[number]): Creative {
    const { file, title, script, seconds, clean, hasSound } = entry
    const frames = catalogue
      .filter(({ video }) => video === file)
      .map((frame, at): VariantKeyframe => ({
        index: at + 1,
        role: FRAME_ROLES[at] ?? 'detail',
        url: address(frame.file),
      }))
    return {
      file,
      title,
      line: script[0] ?? title,
      script: script.join(' '),
      url: address(file),
      poster: address(entry.poster ?? file),
      seconds,
      frames,
      hasWords: Boolean(clean),
      hasMusic: hasSound,
    }
  }

  return {
    products,
    product: (slug: string | null) => products.find((product) => product.slug === slug),

    /** What fits a product best, then everything else. */
    creatives(media: Media, slug: string | null) {
      const kind = media === 'video' ? 'video' : 'picture'
      const fitting = creatives.filter(({ entry }) => entry.kind === kind)
      return [
        ...fitting.filter(({ entry }) => entry.product === slug),
        ...fitting.filter(({ entry }) => entry.product !== slug),
      ].map(({ creative }) => creative)
    },
  }
}
