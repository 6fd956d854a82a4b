import { isNotFound } from '../errors/api-error.ts'
import { recoverAnswer } from './request.ts'

/**
 * Waits for a removal. If the answer was lost, or a colleague has already removed the record,
 * `isThere` checks whether it still exists.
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
