/** One or two initials for a person's avatar: "MS" for "Mara Stone". */
export function initialsOf(name = '') {
  const words = name
    .trim()
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => Array.from(word))
  const [first, last] = [words[0], words.at(-1)]
  if (!first || !last) return '?'
  const letters = words.length === 1 ? first.slice(0, 2) : [first[0], last[0]]
  return letters.join('').toUpperCase()
}
