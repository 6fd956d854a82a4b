import { orLook } from './request.ts'

/** A removal. When its answer got lost, `isThere` tells whether the thing is still there. */
export const removed = (removal: Promise<unknown>, isThere: () => Promise<boolean>) =>
  orLook(
    removal.then(() => true),
    async () => !(await isThere()),
    (isGone) => isGone,
  )
