import { setTimeout } from 'node:timers/promises'
import {
  SCRIPT_PRODUCT_MAX,
  type ScriptsAnswer,
  ScriptsRequestSchema,
} from '@plivan/contract/records/creative.ts'
import { refuse } from '../http/refuse.ts'
import { openingsMade } from '../library/stored-item.ts'
import type { Service, ServiceModule } from '../module.ts'
import { productFacts } from '../products/product-facts.ts'
import { kindOf } from '../products/product-kind.ts'
import { productsOf } from '../products/stored-product.ts'
import { nameInFilms } from '../tickets/life/photographed-product.ts'
import { priceTag } from '../tickets/shop.ts'
import { writeScripts } from './write-scripts.ts'

/** How long writing takes, so that the page has time to show it. */
const WRITING_MS = 1200

/** Writes the scripts of ad videos, without storing them. */
export const createScriptsModule = ({ store }: Service): ServiceModule => ({
  name: 'scripts',
  routes: {
    async 'POST /api/creative/scripts'({ organization, body }): Promise<ScriptsAnswer> {
      const asked = body(ScriptsRequestSchema)
      // Longer slugs arrive truncated.
      const product = productsOf(store, organization.id).find(
        ({ slug }) => slug.slice(0, SCRIPT_PRODUCT_MAX) === asked.product,
      )
      if (!product) return refuse('NOT_FOUND', 'This product is not in your shop any more.')
      await setTimeout(WRITING_MS)
      const { name, price, currency, industry } = product
      const facts = productFacts(product)
      const kind = kindOf({ name, industry })
      const described = { name: nameInFilms(name), facts, kind, price: priceTag(price, currency) }
      const made = openingsMade(store, organization.id, product.slug)
      return { product: asked.product, scripts: writeScripts(asked, described, made) }
    },
  },
})
