import type { ReactNode } from 'react'
import { type ExternalToast, toast as notify } from 'sonner'
import { isAbortError } from '../../core/errors/abort.ts'
import { onUserLeft } from '../../core/sign-out.ts'

export const TOAST_DURATION_MS = 2600
/** How long an undo is offered. Callers pass it as the toast's duration. */
export const UNDO_MS = 9000

/** Reading time per character, since failure messages may be long. */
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

/** Sets the function that reports shown failures. The application calls this on startup. */
export function setFailureReporter(report: typeof reportFailure) {
  reportFailure = report
}

const failureToast = (level: FailureLevel) => (message: ReactNode, options?: FailureOptions) => {
  const { source, error, ...rest } = options ?? {}
  // The request was cancelled or the operator has signed out, so there is no failure to show.
  if (isAbortError(error)) return
  try {
    reportFailure({ level, source, error })
  } catch {
    // The toast must appear even when reporting fails.
  }
  return notify[level](message, { duration: readingTime(message, rest.description), ...rest })
}

/** Returns the time needed to read all of the texts, for messages that must not be missed. */
export function readingTime(...texts: unknown[]) {
  const letters = texts.filter((text) => typeof text === 'string').join(' ').length
  return Math.max(TOAST_DURATION_MS, letters * READING_MS)
}

export const toast = Object.assign(
  (message: ReactNode, options?: ExternalToast) => notify(message, options),
  notify,
  { error: failureToast('error'), warning: failureToast('warning') },
)

// Keeps toasts from staying above the sign-in page. After an expired session they remain and say
// what failed.
onUserLeft(() => void notify.dismiss())

export function toastWithUndo(
  message: ReactNode,
  onUndo: () => void,
  { undoLabel = 'Undo', ...options }: ExternalToast & { undoLabel?: string } = {},
) {
  // The button can still be pressed while the toast disappears.
  let isUndone = false
  function onClick() {
    if (!isUndone) onUndo()
    isUndone = true
  }
  return notify.success(message, { ...options, action: { label: undoLabel, onClick } })
}
