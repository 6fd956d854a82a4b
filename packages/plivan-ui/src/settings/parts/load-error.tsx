import { ErrorState } from '../../kit/layout/error-state.tsx'

interface LoadErrorProps {
  /** Says what could not be loaded. */
  title: string
  /** The server's explanation. */
  message?: string | null
  onRetry: () => void
  /** The error code that is passed to support. */
  code?: string | undefined
  retryLabel?: string
}

export const LoadError = (props: LoadErrorProps) => <ErrorState retryLabel="Try again" {...props} />
