const FULL = 'There is not enough free space.'
const PROTECTED = 'You may not write there.'
const GONE = 'The folder is not there any more.'

const SENTENCES: Record<string, string> = {
  ENOSPC: FULL,
  EDQUOT: FULL,
  EACCES: PROTECTED,
  EPERM: PROTECTED,
  EROFS: PROTECTED,
  ENOENT: GONE,
  ENOTDIR: GONE,
}
const OTHER = 'The disk did not take the file.'

/**
 * The same failure in words for the operator. What the system says comes with codes and paths, and
 * stays as the cause for the log. Failures of other kinds have their own words already.
 */
export function diskFailure(error: unknown) {
  if (!(error instanceof Error)) return new Error(OTHER, { cause: error })
  if (!('code' in error)) return error
  return new Error(SENTENCES[String(error.code)] ?? OTHER, { cause: error })
}
