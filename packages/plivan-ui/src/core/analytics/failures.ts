import { isAbortError } from '../errors/abort.ts'
import { isPlivanApiError } from '../errors/api-error.ts'
import { pageTemplate } from './page-templates.ts'
import { claimReport } from './reported.ts'
import { currentPath, errorCodeOf, trackFailure } from './track.ts'

/** Reports uncaught failures until the returned function is called. */
export function listenForFailures() {
  const onError = ({ error, message }: ErrorEvent) => {
    // Not a failure: the browser only reports that it handles a size change in the next frame.
    if (error == null && message.startsWith('ResizeObserver loop')) return
    report('error', error)
  }
  const onRejection = ({ reason }: PromiseRejectionEvent) => report('unhandled_rejection', reason)

  addEventListener('error', onError)
  addEventListener('unhandledrejection', onRejection)
  return () => {
    removeEventListener('error', onError)
    removeEventListener('unhandledrejection', onRejection)
  }
}

function report(kind: 'error' | 'unhandled_rejection', error: unknown) {
  if (isAbortError(error) || !claimReport(error)) return
  trackFailure('client_error_unhandled', {
    kind,
    error_name: error instanceof Error ? error.name : typeof error,
    is_plivan_api_error: isPlivanApiError(error),
    error_code: errorCodeOf(error),
    route_template: pageTemplate(currentPath()),
  })
}

interface ShownFailure {
  level: 'error' | 'warning'
  source?: string
  error?: unknown
}

/** Reports a failure that the operator has seen. */
export function reportShownFailure({ level, source, error }: ShownFailure) {
  trackFailure('error_toast_shown', {
    level,
    route_template: pageTemplate(currentPath()),
    source,
    error_code: errorCodeOf(error),
  })
}
