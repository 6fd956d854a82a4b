import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

/** Renders a text again after a failure. `source` identifies the caller in error reports. */
export function useTextRetry(
  item: LibraryItem,
  onChanged: (item: LibraryItem) => void,
  source: string,
) {
  const [retrying, setRetrying] = useState(false)

  async function retry() {
    setRetrying(true)
    try {
      onChanged(await api.library.retryTextVersion(item.id))
    } catch (error) {
      // The text is no longer in the failed state, so the current row is loaded instead.
      if (isPlivanApiError(error) && error.status === 409) {
        await api.library.asset(item.id).then(onChanged, () => {})
      } else {
        showFailure(error, source, LIBRARY_COPY.text.retryFailed)
      }
    }
    setRetrying(false)
  }

  return { retrying, retry: () => void retry() }
}
