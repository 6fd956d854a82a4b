import type { Json } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import type { Call, Service } from '../module.ts'
import { addProductFromPhoto } from '../products/add-product-from-photo.ts'
import { nameOfFile, UNNAMED } from '../tickets/life/photographed-product.ts'
import { capital } from '../words/naming/split-off-name.ts'

/** The key under which the pages store the answers of the start steps. */
export const START_ANSWERS = 'onboarding'

const AnswersSchema = z.object({
  photos: z.array(z.string()),
  /** What the shop sells, in its own words. */
  thing: z.string().nullish(),
  finishedAt: z.string(),
})

/** Takes the shop's first products from the photos of the start steps. */
export function takeStartAnswers(
  { store }: Service,
  { account, organization }: Pick<Call, 'account' | 'organization'>,
  answers: Json,
) {
  const read = AnswersSchema.safeParse(answers)
  if (!read.success) return
  const { photos, thing } = read.data
  // `thing` can only name a single photo, because several photos show different products.
  const sold = photos.length === 1 && thing ? capital(thing) : UNNAMED
  const names: string[] = []
  for (const id of photos) {
    const upload = store.get('uploads', id)
    if (upload?.organizationId !== organization.id) continue
    const told = nameOfFile(upload.name)
    const called = told ?? sold
    names.push(called)
    // "soap-1.jpg" becomes "Soap", and "soap-2.jpg" becomes "Soap 2".
    const nth = names.filter((other) => other === called).length
    const name = nth === 1 ? called : `${called} ${nth}`
    const userId = account.id
    // One commit per photo, so that each sees the names that are already taken.
    store.commit((change) =>
      addProductFromPhoto(store, change, {
        organizationId: organization.id,
        userId,
        upload,
        name,
        ...(!told && { isUnnamed: true }),
      }),
    )
  }
}
