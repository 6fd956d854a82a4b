/** The system's code for an error, such as "ENOENT". Undefined when it has none. */
export function systemErrorCode(error: unknown) {
  const code = error instanceof Error && 'code' in error ? error.code : undefined
  return typeof code === 'string' ? code : undefined
}
