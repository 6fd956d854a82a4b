import { DISK_CLOSED } from '@plivan/contract/bridge.ts'

const SENTENCES: Record<string, string> = {
  ENOSPC: DISK_CLOSED.full,
  EDQUOT: DISK_CLOSED.full,
  EACCES: DISK_CLOSED.protected,
  EPERM: DISK_CLOSED.protected,
  EROFS: DISK_CLOSED.protected,
  ENOENT: DISK_CLOSED.gone,
  ENOTDIR: DISK_CLOSED.gone,
}
const OTHER = 'The disk did not take the file.'

/**
 * Replaces a disk error with a message for the operator. The original, with its codes and paths, is
 * kept as the cause. Other errors are returned unchanged.
 */
export function diskFailure(error: unknown) {
  if (!(error instanceof Error)) return new Error(OTHER, { cause: error })
  if (!('code' in error)) return error
  return new Error(SENTENCES[String(error.code)] ?? OTHER, { cause: error })
}
