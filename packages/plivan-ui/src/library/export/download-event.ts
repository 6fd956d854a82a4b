import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { isNetworkError } from '../../core/errors/api-error.ts'
import type { DownloadMethod } from './download-state.ts'

interface Finished {
  method: DownloadMethod
  outcome: 'saved_folder' | 'handed_off' | 'cancelled' | 'too_many' | 'offline' | 'failed'
  total: number
  done?: number
  failedFiles?: number
  errorCode?: string | undefined
}

export const libraryDownloadFinished = (finished: Finished) =>
  track('library_download_finished', {
    method: finished.method,
    outcome: finished.outcome,
    total: finished.total,
    done: finished.done,
    failed_files: finished.failedFiles,
    error_code: finished.errorCode,
  })

/** The event fields for a download that failed as a whole. */
export const downloadFailureOutcome = (error: unknown) =>
  ({
    outcome: isNetworkError(error) ? 'offline' : 'failed',
    errorCode: errorCodeOf(error),
  }) as const
