import type { ReactNode } from 'react'
import { ErrorState } from '../kit/error-state.tsx'
import { appCrashed } from './app-crashed.ts'
import { ErrorBoundary } from './error-boundary.tsx'
import { PAGE_CRASH_COPY as COPY } from './shell-copy.ts'

interface PageErrorBoundaryProps {
  /** Going to another page recovers. */
  resetKey?: string
  reload?: () => void
  children?: ReactNode
}

/** Keeps the failure of a page inside the page. */
export const PageErrorBoundary = ({
  resetKey,
  reload = () => location.reload(),
  children,
}: PageErrorBoundaryProps) => (
  <ErrorBoundary
    resetKey={resetKey}
    onError={appCrashed}
    fallback={(error, retry) => (
      <div
        data-testid="page-crashed"
        className="flex min-h-[60vh] animate-fade-in items-center justify-center p-top"
      >
        <ErrorState
          className="w-full max-w-[28rem]"
          title={COPY.title}
          {...(isChunkLoadError(error)
            ? {
                message: COPY.fileMessage,
                retryLabel: COPY.reload,
                onRetry: reload,
                code: 'PAGE_FILE_FAILED',
              }
            : {
                message: COPY.message,
                retryLabel: COPY.retry,
                onRetry: retry,
                code: 'PAGE_CRASHED',
              })}
        />
      </div>
    )}
  >
    {children}
  </ErrorBoundary>
)

/** A page's own file is missing, as after an update under an open window; no retry mends that. */
const isChunkLoadError = (error: unknown) =>
  error instanceof Error &&
  /dynamically imported module|preload CSS|module script failed/i.test(error.message)
