/** The share of words that may differ, because presenters rarely repeat a script word for word. */
const SCRIPT_MATCH_TOLERANCE = 0.2

/** Whether the presenter said what the script says. Null when there is nothing to compare. */
export function scriptMatch(
  script: string | null | undefined,
  transcript: string | null | undefined,
): 'match' | 'mismatch' | 'silent' | null {
  if (transcript == null) return null
  const written = words(script ?? '')
  if (written.length === 0) return null
  const heard = words(transcript)
  if (heard.length === 0) return 'silent'
  return wordEdits(written, heard) / written.length <= SCRIPT_MATCH_TOLERANCE ? 'match' : 'mismatch'
}

const words = (text: string) =>
  text
    .toLowerCase()
    .replace(/['’]/g, '')
    .match(/[\p{L}\p{N}]+/gu) ?? []

/** The smallest number of words to insert, remove or replace to turn one text into the other. */
function wordEdits(from: readonly string[], to: readonly string[]) {
  let edits = Array.from({ length: to.length + 1 }, (_, place) => place)
  for (const [row, word] of from.entries()) {
    const next = [row + 1]
    for (const [place, other] of to.entries()) {
      const replaced = (edits[place] ?? 0) + (word === other ? 0 : 1)
      next.push(Math.min(replaced, (edits[place + 1] ?? 0) + 1, (next[place] ?? 0) + 1))
    }
    edits = next
  }
  return edits.at(-1) ?? 0
}
