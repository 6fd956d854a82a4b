import type { UseQueryResult } from '@tanstack/react-query'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { LoadError } from './load-error.tsx'

interface ReadErrorProps {
  read: Pick<UseQueryResult, 'data' | 'error' | 'refetch'>
  /** Says what could not be loaded. */
  title: string
}

/** Shows an error only if there is no data. Earlier data stays visible when a later request fails. */
export const ReadError = ({ read: { data, error, refetch }, title }: ReadErrorProps) =>
  error && data === undefined ? (
    <LoadError
      title={title}
      message={errorMessage(error)}
      code={errorCodeOf(error)}
      onRetry={() => void refetch()}
    />
  ) : null
