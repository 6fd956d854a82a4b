import { campaigns } from './campaigns.ts'

interface NewProduct {
  slug: string
  name: string
  link?: string | null | undefined
  industry?: string | null | undefined
}

/** The drawing shown for a group until its ads have pictures. */
const INDUSTRY_ART = new Map([
  ['pets', 'pet'],
  ['kitchen', 'coaster'],
  ['home', 'coaster'],
  ['wall-art', 'sunset'],
  ['places', 'sunset'],
  ['gifts', 'kit'],
  ['kids', 'kit'],
])

/** The share of a product's price that the ads may cost per purchase. */
const TARGET_SHARE = 1 / 3

/** Creates a campaign group for a new product. The price is in the main unit of its currency. */
export const addProductGroup = ({ slug, name, link, industry }: NewProduct, price: number | null) =>
  campaigns().addGroup({
    name,
    productId: slug,
    link: link ?? '',
    art: INDUSTRY_ART.get(industry ?? ''),
    target: price === null ? undefined : Math.max(Math.round(price * TARGET_SHARE), 1),
  })
