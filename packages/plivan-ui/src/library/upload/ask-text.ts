import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { libraryTextOffer } from '../editing/text-offer.ts'
import { useAskTextBeforeUpload } from '../entry/ask-text-before-upload.ts'

/**
 * Whether to suggest adding text to a video before it becomes an ad, since many people watch ads
 * without sound. Only applies to a single video without text.
 */
export function useAsksForText(items: readonly LibraryItem[], versions: readonly LibraryItem[]) {
  const { on, loading } = useAskTextBeforeUpload()
  const [first, ...others] = items
  const isPlainVideo = first?.media === 'video' && !first.textVersion && others.length === 0
  if (!isPlainVideo || (!libraryTextOffer(first) && versions.length === 0)) return false
  // Null until the setting is loaded, so that the question does not appear and vanish again.
  return loading ? null : on
}
