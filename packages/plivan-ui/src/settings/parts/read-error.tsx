import type { UseQueryResult } from '@tanstack/react-query'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { LoadError } from './load-error.tsx'

interface ReadErrorProps {
  read: Pick<UseQueryResult, 'data' | 'error' | 'refetch'>
  /** What could not be read. */
  title: string
}

/** Stands where a card has nothing to show. What was read before stays after a later failure. */
export const ReadError = ({ read: { data, error, refetch }, title }: ReadErrorProps) =>
  error && data === undefined ? (
    <LoadError
      title={title}
      message={errorMessage(error)}
      code={errorCodeOf(error)}
      onRetry={() => void refetch()}
    />
  ) : null
