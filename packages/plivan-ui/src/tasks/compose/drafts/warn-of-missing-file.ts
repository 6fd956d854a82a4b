import { readingTime, toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import { type AttachmentDraft, isUnderWay } from './attachment-draft.ts'

/**
 * Returns whether a file has not reached the server, and tells the operator if so. The message must
 * not be sent then.
 */
export function warnOfMissingFile(drafts: readonly AttachmentDraft[]) {
  if (drafts.some(isUnderWay)) {
    const words = COMPOSER_COPY.onItsWay
    toast.info(words, { id: 'file-on-its-way', duration: readingTime(words) })
    return true
  }
  const missing = drafts.find(({ status }) => status === 'error')
  if (!missing) return false
  showFailure(COMPOSER_COPY.missing(missing.label ?? missing.name), 'attachment_missing')
  return true
}
