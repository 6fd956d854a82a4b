import { UploadRoleSchema, UploadSchema } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { isProductDraft, productSlugOf } from '../compose/drafts/draft-source.ts'
import { composeFiles, useComposeStore } from './compose-store.ts'

const FirstAdSchema = z.object({
  words: z.string(),
  products: z.array(
    z.object({ slug: z.string(), name: z.string(), imageUrl: z.string().nullable() }),
  ),
  files: z.array(
    z.object({
      upload: UploadSchema,
      role: UploadRoleSchema.nullable(),
      roleText: z.string().default(''),
      source: z.string().nullable().default(null),
    }),
  ),
})

type FirstAd = z.infer<typeof FirstAdSchema>

const firstAd = createUserStorage('first-ad', FirstAdSchema)

/** The unsent request with its files, for the next start. The text alone is restored elsewhere. */
const unsentAd = createUserStorage('unsent-ad', FirstAdSchema)

/** Whether an ad waits in the wizard while the operator pays. The wizard saves its plan itself. */
export const wizardWaits = createUserStorage('wizard-waits', z.literal(true))

/** The content of the message box, or null if it is empty. */
function adNow(): FirstAd | null {
  const { words } = useComposeStore.getState()
  const { drafts } = composeFiles.store.getState()
  const products = drafts.flatMap((draft) => {
    const slug = productSlugOf(draft)
    return slug ? [{ slug, name: draft.name, imageUrl: draft.preview }] : []
  })
  const files = drafts.flatMap((draft) => {
    const { status, upload, role, roleText, source } = draft
    if (status !== 'done' || !upload) return []
    return { upload, role, roleText, source: isProductDraft(draft) ? source : null }
  })
  const isWritten = words.trim() !== '' || drafts.length > 0
  return isWritten ? { words, products, files } : null
}

/** Saves the request, because the window may be closed while the operator pays for a plan. */
export function keepFirstAd() {
  const ad = adNow()
  if (!ad) return
  firstAd.write(ad)
  // This ad is newer than one that waits in the wizard, so it is the one to continue with.
  wizardWaits.write(null)
}

/** Called once the ad was sent. Until then, the ad is kept in case the window is closed again. */
export const forgetFirstAd = () => firstAd.write(null)

/**
 * Restores the ad, unless the message box contains something newer. Its text alone may have been
 * restored already.
 */
export const restoreFirstAd = () => restore(firstAd.read())

function restore(kept: FirstAd | null) {
  const { words, write } = useComposeStore.getState()
  const { drafts } = composeFiles.store.getState()
  if (!kept?.words.includes(words.trim()) || drafts.length > 0) return
  write(kept.words)
  for (const { upload, ...options } of kept.files) composeFiles.adopt([upload], options)
  for (const product of kept.products) composeFiles.addProduct(product)
}

/** Adds the files and products to the text that was restored at the start. */
function restoreAtStart() {
  if (!usePlivan.getState().session) return
  stopWaiting()
  const { words } = useComposeStore.getState()
  const ads = [unsentAd.read(), firstAd.read()]
  restore(ads.find((kept) => kept?.words.trim() === words.trim()) ?? null)
  for (const { subscribe } of [useComposeStore, composeFiles.store]) subscribe(keepUnsentAd)
}

// Edits are not kept for the next start, and their files would be misleading without them.
const keepUnsentAd = () => unsentAd.write(useComposeStore.getState().edit ? null : adNow())

const stopWaiting = usePlivan.subscribe(restoreAtStart)
restoreAtStart()
