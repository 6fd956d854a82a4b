import { ErrorState } from '../../kit/error-state.tsx'

interface LoadErrorProps {
  message: string
  onRetry: () => void
  /** Goes to the support with whoever asks there. */
  code?: string
}

export const LoadError = (props: LoadErrorProps) => <ErrorState retryLabel="Try again" {...props} />
