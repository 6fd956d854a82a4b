import { isUnknown } from '../errors/api-error.ts'
import { orLook } from './request.ts'

/**
 * A removal. When its answer got lost, or the server does not know the thing, because a colleague has
 * removed it, `isThere` tells whether it is still there.
 */
export const removed = (removal: Promise<unknown>, isThere: () => Promise<boolean>) =>
  orLook(
    removal.then(
      () => true,
      async (error: unknown) => {
        if (isUnknown(error) && !(await isThere())) return true
        throw error
      },
    ),
    async () => !(await isThere()),
    (isGone) => isGone,
  )
