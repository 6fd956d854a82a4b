import type { ReactNode } from 'react'
import { type ExternalToast, toast as notify } from 'sonner'
import { isAbortError } from '../../core/errors/abort.ts'
import { onUserLeft } from '../../core/sign-out.ts'

export const TOAST_DURATION_MS = 2600
/** How long an undo is offered; callers that offer one pass it as the toast's duration. */
export const UNDO_MS = 9000

/** Reading time for each character of a failure, which may be long and say what to do instead. */
const READING_MS = 60

type FailureLevel = 'error' | 'warning'

type FailureOptions = ExternalToast & {
  /** The place that shows the failure, such as "library_rename". */
  source?: string
  error?: unknown
}

export interface ShownFailure {
  level: FailureLevel
  source?: string
  error?: unknown
}

let reportFailure: (failure: ShownFailure) => void = () => {}

/** Sets where shown failures are reported. The application does so as it starts. */
export function setFailureReporter(report: typeof reportFailure) {
  reportFailure = report
}

const failureToast = (level: FailureLevel) => (message: ReactNode, options?: FailureOptions) => {
  const { source, error, ...rest } = options ?? {}
  // The person cancelled the request or signed out, so there is no failure to show.
  if (isAbortError(error)) return
  try {
    reportFailure({ level, source, error })
  } catch {
    // The toast must appear even when reporting fails.
  }
  return notify[level](message, { duration: readingTime(message, rest.description), ...rest })
}

/** How long it takes to read all of the texts, for messages that must not be missed. */
export function readingTime(...texts: unknown[]) {
  const letters = texts.filter((text) => typeof text === 'string').join(' ').length
  return Math.max(TOAST_DURATION_MS, letters * READING_MS)
}

export const toast = Object.assign(
  (message: ReactNode, options?: ExternalToast) => notify(message, options),
  notify,
  { error: failureToast('error'), warning: failureToast('warning') },
)

// Toasts would otherwise stay above the sign-in page. After an expired session they remain and say
// what failed.
onUserLeft(() => void notify.dismiss())

export function toastWithUndo(
  message: ReactNode,
  onUndo: () => void,
  { undoLabel = 'Undo', ...options }: ExternalToast & { undoLabel?: string } = {},
) {
  // The button is still there for a moment after the first press.
  let isUndone = false
  function onClick() {
    if (!isUndone) onUndo()
    isUndone = true
  }
  return notify.success(message, { ...options, action: { label: undoLabel, onClick } })
}
