import { UploadRoleSchema, UploadSchema } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { productSlugOf } from '../compose/drafts/draft-source.ts'
import { composeFiles, useComposeStore } from './compose-store.ts'

const FirstAdSchema = z.object({
  words: z.string(),
  products: z.array(
    z.object({ slug: z.string(), name: z.string(), imageUrl: z.string().nullable() }),
  ),
  files: z.array(z.object({ upload: UploadSchema, role: UploadRoleSchema.nullable() })),
})

const firstAd = createUserStorage('first-ad', FirstAdSchema)

/** Keeps what waits in the message box, as the window may be closed while somebody pays for a plan. */
export function keepFirstAd() {
  const { words } = useComposeStore.getState()
  const { drafts } = composeFiles.store.getState()
  const products = drafts.flatMap((draft) => {
    const slug = productSlugOf(draft)
    return slug ? [{ slug, name: draft.name, imageUrl: draft.preview }] : []
  })
  const files = drafts.flatMap(({ status, upload, role }) =>
    status === 'done' && upload ? [{ upload, role }] : [],
  )
  if (words.trim() || drafts.length > 0) firstAd.write({ words, products, files })
}

/** Puts it back, unless something newer waits there. */
export function restoreFirstAd() {
  const kept = firstAd.read()
  firstAd.write(null)
  const { words, write } = useComposeStore.getState()
  if (!kept || words.trim() || composeFiles.store.getState().drafts.length > 0) return
  write(kept.words)
  for (const { upload, role } of kept.files) composeFiles.adopt([upload], { role })
  for (const product of kept.products) composeFiles.addProduct(product)
}
