import { ErrorState } from '../../kit/layout/error-state.tsx'

interface LoadErrorProps {
  message: string
  onRetry: () => void
  /** Passed to the support together with a question. */
  code?: string
}

export const LoadError = (props: LoadErrorProps) => <ErrorState retryLabel="Try again" {...props} />
