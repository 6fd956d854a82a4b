import type { UseQueryResult } from '@tanstack/react-query'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { LoadError } from './load-error.tsx'

interface ReadErrorProps {
  read: Pick<UseQueryResult, 'data' | 'error' | 'isFetching' | 'refetch'>
  /** What could not be read. */
  title: string
}

/** Stands where a card has nothing to show. What was read before stays after a later failure. */
export const ReadError = ({ read: { data, error, isFetching, refetch }, title }: ReadErrorProps) =>
  error && data === undefined ? (
    <LoadError
      title={title}
      message={errorMessage(error)}
      code={errorCodeOf(error)}
      retrying={isFetching}
      onRetry={() => void refetch()}
    />
  ) : null
