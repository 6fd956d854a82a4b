import type { UseQueryResult } from '@tanstack/react-query'
import { errorCodeOf } from '../../core/analytics/track.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { LoadError } from './load-error.tsx'

interface ReadErrorProps {
  read: Pick<UseQueryResult, 'data' | 'error' | 'refetch'>
  /** What could not be read. */
  title: string
}

/** Shows an error if there is no data. Data that was read earlier stays when a later read fails. */
export const ReadError = ({ read: { data, error, refetch }, title }: ReadErrorProps) =>
  error && data === undefined ? (
    <LoadError
      title={title}
      message={errorMessage(error)}
      code={errorCodeOf(error)}
      onRetry={() => void refetch()}
    />
  ) : null
