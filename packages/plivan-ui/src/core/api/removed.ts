import { isNotFound } from '../errors/api-error.ts'
import { recoverAnswer } from './request.ts'

/**
 * Waits for a removal. When its answer was lost, or the server does not know the record because a
 * colleague has removed it, `isThere` checks whether it still exists.
 */
export const removed = (removal: Promise<unknown>, isThere: () => Promise<boolean>) =>
  recoverAnswer(
    removal.then(
      () => true,
      async (error: unknown) => {
        if (isNotFound(error) && !(await isThere())) return true
        throw error
      },
    ),
    async () => !(await isThere()),
    (isGone) => isGone,
  )
