import { openMedia } from '../media/media-files.ts'
import { mediaFolder } from '../media/media-folder.ts'
import { demoProducts } from '../products/demo-products.ts'
import { openShop, readMaterial } from '../tickets/shop.ts'

const media = openMedia(mediaFolder, (file) => `https://media.example/files/seal/shop/${file}`)

/** The demo shop, for tests that need no service. */
export const DEMO_SHOP = openShop(
  readMaterial(media),
  demoProducts(media).map((product) => ({ ...product, id: product.slug, organizationId: 'shop' })),
)
