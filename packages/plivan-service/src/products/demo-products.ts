import type { MediaFiles } from '../media/media-files.ts'
import type { StoredProduct } from './stored-product.ts'

type Pack = Omit<StoredProduct, 'id' | 'organizationId'>

const FRAGRANCE = { industry: 'fragrance', category: 'Home fragrance' }

const INDUSTRIES: Record<string, Pick<Pack, 'industry' | 'category'>> = {
  'hearth-candle': FRAGRANCE,
  'fig-reed-diffuser': FRAGRANCE,
  'pebble-diffuser': FRAGRANCE,
  'garden-balm': { industry: 'beauty', category: 'Beauty' },
  'rosemary-hand-wash': { industry: 'beauty', category: 'Beauty' },
  'soap-trio': { industry: 'beauty', category: 'Beauty' },
  'speckle-mug': { industry: 'kitchen', category: 'Kitchen' },
  'stone-teapot': { industry: 'kitchen', category: 'Kitchen' },
}

/** The catalogue of the demo shop, Fern & Ember. */
export const demoProducts = ({ catalogue, addressOf }: MediaFiles) =>
  catalogue.flatMap(({ kind, product: slug, title: name, script, price = '', file }): Pack[] => {
    if (kind !== 'product' || !slug) return []
    return [
      {
        slug,
        name,
        source: 'pack',
        link: `https://fernandember.example/products/${slug}`,
        ...(INDUSTRIES[slug] ?? { industry: 'home', category: 'Home' }),
        description: script.join(' '),
        sizes: [],
        price: Math.round(100 * Number(price.replace('$', ''))),
        currency: 'USD',
        stock: null,
        imageUrl: addressOf(file),
      },
    ]
  })
