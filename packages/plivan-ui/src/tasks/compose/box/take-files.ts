import { composeFiles } from '../../entry/compose-store.ts'
import { isProductDraft, productUploadSource } from '../drafts/draft-source.ts'

/** Names the product's place among those that files are dropped on. */
export const PRODUCT_PLACE = 'product'

/**
 * Attaches files to a new chat. The first picture becomes the product when there is none yet, or when
 * the files were dropped on the present one.
 */
export function takeFiles(files: readonly File[], place?: string) {
  const product = composeFiles.store.getState().drafts.find(isProductDraft)
  const isWanted = !product || place === PRODUCT_PLACE
  const photo = isWanted ? files.find(({ type }) => type.startsWith('image/')) : undefined
  if (photo) {
    if (product) composeFiles.remove(product.key)
    composeFiles.enqueue([photo], { source: productUploadSource(), role: 'product' })
  }
  const others = files.filter((file) => file !== photo)
  if (others.length > 0) composeFiles.enqueue(others)
}
