/**
 * Returns the text typed after the sent part. If the sent part itself was changed, returns
 * everything.
 */
export const typedSince = (sent: string, now: string) =>
  now.startsWith(sent) ? now.slice(sent.length).trimStart() : now

/** Whether a text is still the sent one, possibly corrected or continued, and not a new one. */
export function isStillSentText(sent: string, now: string) {
  const shorter = Math.min(sent.length, now.length)
  let start = 0
  while (start < shorter && sent[start] === now[start]) start += 1
  let end = 0
  while (start + end < shorter && sent.at(-1 - end) === now.at(-1 - end)) end += 1
  return start + end >= sent.length / 2
}
