import { KNOWN_WORDS } from './lexicon.ts'

/** Shorter words are too similar: "lamp" is not a typo for "lame". */
const LENGTH_MIN = 5

const withoutOne = (word: string) =>
  Array.from(word, (_, at) => word.slice(0, at) + word.slice(at + 1))

/** Maps each known word, and each form of it with one letter missing, to the known word. */
const forms = new Map<string, string>()
for (const word of [...KNOWN_WORDS].toSorted()) {
  if (word.length < LENGTH_MIN) continue
  for (const form of withoutOne(word)) if (!forms.has(form)) forms.set(form, word)
}
for (const word of KNOWN_WORDS) if (word.length >= LENGTH_MIN) forms.set(word, word)

/** Corrects one typo: an extra letter, a missing letter, or a letter in the wrong place. */
export function nearWord(word: string) {
  if (KNOWN_WORDS.has(word) || word.length < LENGTH_MIN) return word
  const [first = ''] = word
  const near = [word, ...withoutOne(word)].map((form) => forms.get(form))
  // The first letter is hardly ever mistyped: "table" is not a typo for "able".
  return near.find((known) => known?.startsWith(first) && isSlip(word, known)) ?? word
}

/** "Vidoe" means "video", but "easier" does not mean "Easter", nor "Valentine" "Valentine's". */
const isSlip = (word: string, known: string) =>
  word.length === known.length
    ? lettersOf(word) === lettersOf(known)
    : !word.startsWith(known) && !known.startsWith(word)
const lettersOf = (word: string) => word.split('').toSorted().join('')
