import { showFailure } from '../../../work/answers/show-result.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import type { AttachmentDraft } from './attachment-draft.ts'

/** Whether a file did not reach the server. The operator is told, and nothing is sent without it. */
export function missesFile(drafts: readonly AttachmentDraft[]) {
  const missing = drafts.find(({ status }) => status === 'error')
  if (!missing) return false
  showFailure(COMPOSER_COPY.missing(missing.label ?? missing.name), 'attachment_missing')
  return true
}
