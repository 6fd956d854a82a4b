import { apiTemplate } from '@plivan/contract/routes.ts'
import { isAbortError } from '../errors/abort.ts'
import {
  errorDetails,
  isNetworkError,
  isPlivanApiError,
  isWebPageAnswer,
} from '../errors/api-error.ts'
import type { CallInit, PlivanTransport } from '../transport/transport.ts'
import { claimReport } from './reported.ts'
import { startTimer } from './timer.ts'
import { errorCodeOf, track, trackFailure } from './track.ts'

type Request = PlivanTransport['request']

/**
 * Wraps a request function so that failures are reported. Results and errors are passed on
 * unchanged.
 */
export const reportingRequest =
  (request: Request): Request =>
  async (path, init) => {
    const elapsed = startTimer()
    try {
      return await request(path, init)
    } catch (error) {
      requestFailed(path, init, error, elapsed())
      throw error
    }
  }

function requestFailed(path: string, init: CallInit = {}, error: unknown, duration: number) {
  if (isAbortError(error) || init.signal?.aborted || !claimReport(error)) return
  trackFailure('api_request_failed', {
    method: init.method?.toUpperCase() ?? 'GET',
    route_template: apiTemplate(path),
    status: statusOf(error),
    error_code: errorCodeOf(error),
    network_error: isNetworkError(error),
    web_page_answer: isWebPageAnswer(error),
    retryable: errorDetails(error).retryable === true,
    duration_ms: duration,
  })
}

/** `stage` is the step at which the upload failed. */
export function uploadFailed(file: File, stage: string, error: unknown) {
  if (!claimReport(error)) return
  track('upload_failed', {
    stage,
    error_code: errorCodeOf(error),
    status: statusOf(error),
    size_bytes: file.size,
    mime_category: mimeCategory(file.type),
  })
}

/** `path` is the upload method. */
export function uploadCompleted(file: File, path: string, duration: number) {
  track('upload_completed', {
    path,
    size_bytes: file.size,
    mime_category: mimeCategory(file.type),
    duration_ms: duration,
  })
}

const statusOf = (error: unknown) => (isPlivanApiError(error) ? error.status : undefined)

const mimeCategory = (type: string) =>
  /^\s*(image|video|audio)(?:\/|\s*$)/i.exec(type)?.[1]?.toLowerCase() ?? 'other'
