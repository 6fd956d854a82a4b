/** Shorter words are too similar to others. */
const LETTERS_MIN = 4
/** From this length on, a word with one wrong letter is rarely another word. */
const WRONG_LETTER_MIN = 6

/** Correct words that are spelled almost like a known one: "gifts" is not a typo of "gifs". */
const NO_TYPOS = new Set(
  `gifts sport sports shorts moves stores skills potter potters remote related likely cheesy foot shower linger feast foster clover clam
  picks plugs plums porter porters spout spouts stalls spills shoot shoots shout shouts banker bankers pester rebel rebels ideals takers
  shame father cooker cooper lager tinder logger lodger stormy neater caller falter dreary butter batter shells prince princes`.split(
    /\s+/,
  ),
)

/** Matches words, and web addresses as a whole, so that their parts are not corrected. */
const WORDS = /[\p{L}\d-]+\.[\p{L}\d]\S*|\p{L}+/gu

/** Corrects typos of known words and of words in names. */
export const withoutTypos = (text: string, names: readonly string[], known: ReadonlySet<string>) =>
  text.replace(WORDS, (word) => {
    const small = word.toLowerCase()
    const isRight = known.has(small) || names.includes(small) || NO_TYPOS.has(small)
    if (word.length < LETTERS_MIN || isRight) return word
    const isMeant = (other: string) => other.length >= LETTERS_MIN && isTypo(small, other)
    return names.find(isMeant) ?? [...known].find(isMeant) ?? word
  })

/**
 * Whether a word is a typo of another: one letter too many, too few or wrong, or two letters
 * swapped. The first letter must be right, and another ending makes another word: "summer" is not
 * "summery".
 */
function isTypo(word: string, other: string) {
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
  // In a short word, a missing or extra letter makes another word: "cold" is not "could".
  return (
    word.length > LETTERS_MIN &&
    (rest(word, 1) === rest(other, 0) || rest(word, 0) === rest(other, 1))
  )
}
