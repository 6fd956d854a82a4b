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

/** What is not sent yet, for the next start: by themselves the words come back without their files. */
const unsentAd = createUserStorage('unsent-ad', FirstAdSchema)

/** Whether an ad waits in the wizard, which saves its plan itself, while somebody pays. */
export const wizardWaits = createUserStorage('wizard-waits', z.literal(true))

/** What the message box holds, or null. */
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

/** Keeps what waits to be made, as the window may be closed while somebody pays for a plan. */
export function keepFirstAd() {
  const ad = adNow()
  if (!ad) return
  firstAd.write(ad)
  // An ad that was written elsewhere since then is the one to go on with.
  wizardWaits.write(null)
}

/** It was sent. Until then the window may be closed once more. */
export const forgetFirstAd = () => firstAd.write(null)

/** Puts it back, unless something newer waits there. The words alone may have come back before. */
export const restoreFirstAd = () => restore(firstAd.read())

function restore(kept: FirstAd | null) {
  const { words, write } = useComposeStore.getState()
  const { drafts } = composeFiles.store.getState()
  if (!kept?.words.includes(words.trim()) || drafts.length > 0) return
  write(kept.words)
  for (const { upload, ...options } of kept.files) composeFiles.adopt([upload], options)
  for (const product of kept.products) composeFiles.addProduct(product)
}

/** The next start brings its words back by itself, and here what lay beside them. */
function completeAtStart() {
  if (!usePlivan.getState().session) return
  stopWaiting()
  const { words } = useComposeStore.getState()
  const ads = [unsentAd.read(), firstAd.read()]
  restore(ads.find((kept) => kept?.words.trim() === words.trim()) ?? null)
  for (const { subscribe } of [useComposeStore, composeFiles.store]) subscribe(keepUnsentAd)
}

// The next start does not know what was to be edited, and its files would mislead.
const keepUnsentAd = () => unsentAd.write(useComposeStore.getState().edit ? null : adNow())

const stopWaiting = usePlivan.subscribe(completeAtStart)
completeAtStart()
