import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useRef, useState } from 'react'
import { track } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { copyText } from '../../lib/copy-text.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

/** How long the tick of a copied link stays. */
const COPIED_RESET_MS = 1600

/** Puts the public address of an item's file on the clipboard. */
export function useCopyLink({ url, media }: LibraryItem, surface: 'preview' | 'card_menu') {
  const [copied, setCopied] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  async function copy() {
    const worked = await copyText(url)
    track('library_link_copied', { surface, outcome: worked ? 'copied' : 'failed', media })
    if (!worked) {
      showFailure(LIBRARY_COPY.copyFailed, 'library_copy_link')
      return
    }
    toast.success(LIBRARY_COPY.copied)
    setCopied(true)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setCopied(false), COPIED_RESET_MS)
  }

  return { copied, copy }
}
