import { ATTACHMENTS_MAX } from '@plivan/contract/records/ticket-create.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { composeFiles } from '../../entry/compose-store.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { isProductDraft, productSlugOf, productUploadSource } from '../drafts/draft-source.ts'

/** The `data-drop` name of the product's place. */
export const PRODUCT_PLACE = 'product'

/**
 * Attaches files to a new chat. The first picture becomes the product if there is none yet, if the
 * product's photo failed to upload, or if the files were dropped on the product's place. A product
 * of the account is kept, and a picture dropped on it becomes a photo of it.
 */
export function attachFiles(offered: readonly File[], place?: string) {
  const { drafts } = composeFiles.store.getState()
  const product = drafts.find(isProductDraft)
  const isListed = product !== undefined && productSlugOf(product) !== null
  const isAimed = place === PRODUCT_PLACE
  const isReplaced = !isListed && (isAimed || product?.status === 'error')
  const staying = isReplaced ? drafts.filter((draft) => draft !== product) : drafts
  const room = ATTACHMENTS_MAX - staying.filter(({ file, upload }) => file ?? upload).length
  const files = offered.slice(0, Math.max(room, 0))
  const left = offered.length - files.length
  if (left > 0) toast.error(COMPOSER_COPY.tooMany(ATTACHMENTS_MAX, left), { id: 'compose-files' })
  const photo =
    !product || isAimed || isReplaced
      ? files.find(({ type }) => type.startsWith('image/'))
      : undefined
  if (photo) {
    if (product && isReplaced) composeFiles.remove(product.key)
    composeFiles.enqueue([photo], {
      source: isListed ? null : productUploadSource(),
      role: 'product',
    })
  }
  const others = files.filter((file) => file !== photo)
  if (others.length > 0) composeFiles.enqueue(others)
}
