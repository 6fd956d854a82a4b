import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { toast, UNDO_MS } from '../../../kit/layers/toast.tsx'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { useMountedRef } from '../../../kit/watch/mounted-ref.ts'
import { useStillWaits } from '../../../kit/watch/still-waits.ts'
import { saveChatResult } from '../../../library/entry/save-chat-result.ts'
import { uploadChatResult } from '../../../library/entry/upload-chat-result.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { allCardsNow } from '../../../work/archive/archived-chats.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import type { PanelCard } from './panel-model.ts'
import { isFinalVideo, resultName } from './result-words.ts'

const COPY = REVIEW_COPY.upload

const saving = createOneAtATime()
const uploading = createOneAtATime()

/**
 * The actions for the file of a finished result. Null if the result has no file of its own, as with
 * key frames.
 */
export function useResultFile({ variant, ticket }: Pick<PanelCard, 'variant' | 'ticket'>) {
  const { id } = variant
  const isShown = useMountedRef()
  const stillWaits = useStillWaits()
  const isSaving = saving.useIsRunning(id)
  const isUploading = uploading.useIsRunning(id)
  const isFile = isFinalVideo(variant) || variant.media === 'image'
  const url = isFile ? sanitizeUrl(variant.url) : null
  if (url === null) return null

  const takeNow = () => {
    const { media, version } = variant
    const remoteId = allCardsNow()[ticket.id]?.remoteId ?? null
    return { variantId: id, ticket: remoteId, media, url: variant.url, version }
  }

  async function save(address: string) {
    // A file that the Library does not list yet opens in the browser.
    if (!(await saveChatResult(takeNow()))) open(address, '_blank', 'noopener,noreferrer')
  }

  /** Offers the upload in a toast if the operator is already typing or has opened a dialog. */
  function offer(goOn: () => void) {
    const action = { label: COPY.button, onClick: goOn }
    if (isShown.current)
      toast.success(COPY.ready(resultName(variant)), { duration: UNDO_MS, action })
  }

  async function upload() {
    try {
      if (await uploadChatResult(takeNow(), stillWaits, offer)) return
      showFailure(COPY.notListed(resultName(variant)), 'ticket_ready_not_listed')
    } catch (error) {
      showFailure(error, 'ticket_ready_library', COPY.failed)
    }
  }

  return {
    isSaving,
    save: () => void saving.run(id, () => save(url)),
    isUploading,
    upload: () => void uploading.run(id, upload),
  }
}
