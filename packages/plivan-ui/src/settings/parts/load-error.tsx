import { ErrorState } from '../../kit/layout/error-state.tsx'

interface LoadErrorProps {
  /** What could not be read. */
  title: string
  /** Why, in the server's words. */
  message?: string | null
  onRetry: () => void
  /** Passed to support together with a question. */
  code?: string | undefined
  retryLabel?: string
}

export const LoadError = (props: LoadErrorProps) => <ErrorState retryLabel="Try again" {...props} />
