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
 * Puts a disk failure into words for the operator. The system's own message, which has codes and
 * paths, stays as the cause for the log. Other errors already have their own words and are returned
 * unchanged.
 */
export function diskFailure(error: unknown) {
  if (!(error instanceof Error)) return new Error(OTHER, { cause: error })
  if (!('code' in error)) return error
  return new Error(SENTENCES[String(error.code)] ?? OTHER, { cause: error })
}
