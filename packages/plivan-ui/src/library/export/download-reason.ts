import { errorMessage } from '../../core/errors/api-error.ts'
import { EXPORT_COPY } from './export-copy.ts'

/**
 * The reason why a download failed, without the HTTP status that the main process adds to its
 * messages.
 */
export function downloadReason(error: unknown) {
  const reason = errorMessage(error).replace(/ \(HTTP \d{3}\)$/, '')
  return reason === 'Download failed' ? EXPORT_COPY.notSent : reason
}
