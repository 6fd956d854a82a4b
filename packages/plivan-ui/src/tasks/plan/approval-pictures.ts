import type { Message } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { matchProducts, planPeople, planProductNames } from './plan-subjects.ts'

const PRODUCTS_MAX = 3

export interface BarPicture {
  id: string
  name: string
  url: string
}

/** The products of a plan and the presenters whom the operator chose for it. */
export function barPictures(
  plan: Plan,
  products: readonly Pick<Product, 'slug' | 'name' | 'imageUrl'>[],
  messages: readonly Message[],
): BarPicture[] {
  const shown = matchProducts(planProductNames(plan), products).flatMap(
    ({ slug, name, imageUrl }) => picture(slug, name, imageUrl),
  )
  const people = planPeople(plan, messages).flatMap(({ id, label, imageUrl }) =>
    picture(id, label, imageUrl),
  )
  return [...shown.slice(0, PRODUCTS_MAX), ...people]
}

function picture(id: string, name: string, imageUrl: string | null | undefined): BarPicture[] {
  const url = sanitizeUrl(imageUrl)
  return url === null ? [] : [{ id, name, url }]
}
