/** Returns a number from 0 to 1 that is always the same for the same arguments. */
export function seededRandom(...words: (string | number)[]) {
  let hash = 2166136261
  const text = words.join('|')
  // A plain loop, because this is called a hundred thousand times when a page opens.
  for (let at = 0; at < text.length; at += 1) {
    hash = Math.imul(hash ^ text.charCodeAt(at), 16777619)
  }
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  hash = Math.imul(hash ^ (hash >>> 13), 3266489909)
  return ((hash ^ (hash >>> 16)) >>> 0) / 2 ** 32
}

export const picked = <Thing>(things: readonly Thing[], ...words: (string | number)[]) =>
  things[Math.floor(seededRandom(...words) * things.length)]
