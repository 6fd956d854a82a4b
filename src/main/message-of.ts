/** Returns an error's message. For a failed request, the cause has the more precise one. */
export function messageOf(error: unknown) {
  if (!(error instanceof Error)) return String(error)
  return (error.cause instanceof Error && error.cause.message) || error.message
}
