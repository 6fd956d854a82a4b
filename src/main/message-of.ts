/** What an error says. A failed request keeps the network's own words in its cause. */
export function messageOf(error: unknown) {
  if (!(error instanceof Error)) return String(error)
  return (error.cause instanceof Error && error.cause.message) || error.message
}
