import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { track } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { useCopy } from '../../kit/watch/use-copy.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

/** Copies the public address of an item's file to the clipboard. */
export function useCopyLink({ url, media }: LibraryItem, surface: 'preview' | 'card_menu') {
  const { copied, copy } = useCopy()

  async function copyLink() {
    const worked = await copy(url)
    track('library_link_copied', { surface, outcome: worked ? 'copied' : 'failed', media })
    if (worked) toast.success(LIBRARY_COPY.copied)
    else showFailure(LIBRARY_COPY.copyFailed, 'library_copy_link')
  }

  return { copied, copy: copyLink }
}
