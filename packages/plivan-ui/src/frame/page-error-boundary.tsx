import type { ReactNode } from 'react'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { appCrashed } from './app-crashed.ts'
import { ErrorBoundary } from './error-boundary.tsx'
import { PAGE_CRASH_COPY as COPY } from './shell-copy.ts'

interface PageErrorBoundaryProps {
  /** The page's address. A new value renders the page again. */
  resetKey?: string
  reload?: () => void
  children?: ReactNode
}

/** Shows an error in place of a page that failed, while the rest of the window keeps working. */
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

/** True when the page's script is missing, as after an update. Only a reload helps then. */
const isChunkLoadError = (error: unknown) =>
  error instanceof Error &&
  /dynamically imported module|preload CSS|module script failed/i.test(error.message)
