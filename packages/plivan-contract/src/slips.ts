/** Shorter words are too much like others. */
const LETTERS_MIN = 4
/** From here on a single wrong letter leaves a word that is no other one. */
const WRONG_LETTER_MIN = 6

/** Right as they are, although others are spelled almost like them: "gifts" are no "gifs". */
const NO_SLIPS = new Set(
  `gifts sport sports shorts moves stores skills potter potters remote related likely cheesy foot shower linger feast foster clover clam
  picks plugs plums porter porters spout spouts stalls spills shoot shoots shout shouts banker bankers pester rebel rebels ideals takers
  shame father cooker cooper lager tinder logger lodger stormy neater caller falter dreary butter batter shells prince princes`.split(
    /\s+/,
  ),
)

/** An address keeps its letters. */
const WORDS = /[\p{L}\d-]+\.[\p{L}\d]\S*|\p{L}+/gu

/** Writes words that are spelled almost like one in a name, or like another known one, as it. */
export const withoutSlips = (text: string, names: readonly string[], known: ReadonlySet<string>) =>
  text.replace(WORDS, (word) => {
    const small = word.toLowerCase()
    const isRight = known.has(small) || names.includes(small) || NO_SLIPS.has(small)
    if (word.length < LETTERS_MIN || isRight) return word
    const isMeant = (other: string) => other.length >= LETTERS_MIN && isSlip(small, other)
    return names.find(isMeant) ?? [...known].find(isMeant) ?? word
  })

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
