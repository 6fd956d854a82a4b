/** Shorter words are too much like others. */
const LETTERS_MIN = 4
/** From here on a single wrong letter leaves a word that is no other one. */
const WRONG_LETTER_MIN = 6

/** Writes words that are spelled almost like a known one as it. Of several, the first counts. */
export function withoutSlips(text: string, known: Iterable<string>) {
  const right = new Set(known)
  return text.replace(/\p{L}+/gu, (word) => {
    const small = word.toLowerCase()
    if (word.length < LETTERS_MIN || right.has(small)) return word
    for (const other of right) {
      if (other.length >= LETTERS_MIN && isSlip(small, other)) return other
    }
    return word
  })
}

/**
 * One letter too many, too few or wrong, or two that changed places. The first one is right, and another
 * ending makes another word: "summer" is not "summery".
 */
function isSlip(word: string, other: string) {
  if (word[0] !== other[0] || Math.abs(word.length - other.length) > 1) return false
  if (word.startsWith(other) || other.startsWith(word)) return false
  let at = 1
  while (at < word.length && word[at] === other[at]) at += 1
  const rest = (text: string, skipped: number) => text.slice(at + skipped)
  if (word.length === other.length) {
    const isSwapped = word[at] === other[at + 1] && word[at + 1] === other[at]
    const isWrong = word.length >= WRONG_LETTER_MIN && rest(word, 1) !== ''
    return isSwapped
      ? rest(word, 2) === rest(other, 2)
      : isWrong && rest(word, 1) === rest(other, 1)
  }
  // "Cold" is not "could".
  return (
    word.length > LETTERS_MIN &&
    (rest(word, 1) === rest(other, 0) || rest(word, 0) === rest(other, 1))
  )
}
