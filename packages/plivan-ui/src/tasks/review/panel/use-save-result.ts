import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { sanitizeUrl } from '../../../kit/sanitize-url.ts'
import { saveChatResult } from '../../../library/entry/save-chat-result.ts'
import type { PanelCard } from './panel-model.ts'
import { isFinalVideo } from './result-words.ts'

const saving = createOneAtATime()

/** Saves the file of a finished result. Null for what has no file of its own, such as key frames. */
export function useSaveResult({ variant, ticket }: Pick<PanelCard, 'variant' | 'ticket'>) {
  const isSaving = saving.useIsRunning(variant.id)
  const isFile = isFinalVideo(variant) || variant.media === 'image'
  const url = isFile ? sanitizeUrl(variant.url) : null
  if (url === null) return null

  async function save(address: string) {
    const { id: variantId, media, version } = variant
    const remoteId = usePlivan.getState().tickets[ticket.id]?.remoteId ?? null
    const take = { variantId, ticket: remoteId, media, url: variant.url, version }
    // A file that the Library does not list yet opens in the browser.
    if (!(await saveChatResult(take))) open(address, '_blank', 'noopener,noreferrer')
  }
  return { isSaving, save: () => void saving.run(variant.id, () => save(url)) }
}
