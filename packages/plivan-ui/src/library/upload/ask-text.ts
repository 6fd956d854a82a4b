import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'
import { libraryTextOffer } from '../editing/text-offer.ts'

/** Where the server keeps whether the member wants to be asked. */
const ASK_TEXT_KEY = 'ask_text_before_upload'
const SwitchSchema = z.object({ on: z.boolean() })

/** Many people watch ads without sound, so a single video without text is asked about. */
export function useAsksForText(items: readonly LibraryItem[], versions: readonly LibraryItem[]) {
  const { status, value } = useStateSlot('user', ASK_TEXT_KEY)
  const [first, ...others] = items
  const isPlainVideo = first?.media === 'video' && !first.textVersion && others.length === 0
  if (!isPlainVideo || (!libraryTextOffer(first) && versions.length === 0)) return false
  // Nothing is shown that the answer might take away again.
  if (status === 'idle' || status === 'loading') return null
  return SwitchSchema.safeParse(value).data?.on ?? true
}

/** A failure costs nothing but the same question next time. */
export const stopAskingForText = () =>
  getStateStore()
    .set('user', ASK_TEXT_KEY, { on: false })
    .catch(() => {})
