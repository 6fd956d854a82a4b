/**
 * The end of a sentence. "Ca. 3 dl", "kr. 199" and "Dr. Berg" contain none. "手作り。" ends without a
 * space, and every line break ends a sentence too.
 */
const END = new RegExp(
  [
    String.raw`(?<=[.!?])(?<!(?<!\p{L})(?:dr|mrs?|st)\.)(?!(?<=(?<!\p{L})(?:approx|ca|kr|max|min|no|nr|rs)\.)\s+\d)\s+`,
    String.raw`(?<=[。！？])\s*`,
    String.raw`\s*\n\s*`,
  ].join('|'),
  'iu',
)

/** Stands for a name while a text is split. */
const NAME = '\uE000'

/** Splits a text into sentences. The name of a product is kept whole, such as "Mt. Fuji print". */
export function sentencesOf(text: string, name = '') {
  // A sentence may still end with "Shampoo 250 ml."
  const kept = name.replace(/[.!?]+$/, '')
  // Names without a full stop cannot be cut, and "Max. 30 °C" may not mean the toy "Max".
  if (!END.test(kept)) return text.split(END).filter(Boolean)
  const sentences = text.replaceAll(kept, NAME).split(END).filter(Boolean)
  return sentences.map((sentence) => sentence.replaceAll(NAME, () => kept))
}

/** A line break within a sentence, as in pasted text. */
const BREAK = /(?<=[^\n]{40})\s*\n\s*(?=\p{Ll})/gu
const BULLET = /^[-–*•] /
const IS_JAPANESE = /[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}ー]$/u
const IS_ENDED = /[.!?…:;,。！？、][”"»)]?$/

/**
 * The sentences of a description. The last sentence and the items of a list often lack a full stop,
 * so one is added. Headings such as "Details:" are left out, because something else may follow them
 * in a film.
 */
export const factsOf = (description: string | null, name?: string) =>
  sentencesOf(description?.replace(BREAK, ' ').trim() ?? '', name)
    .filter((sentence) => !/[:：]$/.test(sentence))
    .map((sentence) => withEnd(sentence.replace(BULLET, '')))

export const withEnd = (sentence: string) =>
  IS_ENDED.test(sentence) ? sentence : sentence + (IS_JAPANESE.test(sentence) ? '。' : '.')

/**
 * Joins lines into one text. Lines without a full stop get a line break, so that they stay apart.
 */
export const asOneText = (lines: readonly string[]) =>
  lines
    .filter(Boolean)
    .map((line) => (/[.!?]$/.test(line) ? `${line} ` : `${line}\n`))
    .join('')
    .trim()

const WITHOUT_BLANKS = /[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}\p{sc=Thai}]/gu
const LETTERS_PER_WORD = 3

/** Counts words. For languages without spaces, the number is estimated from the letters. */
export const countWords = (text: string) =>
  text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word)).length +
  Math.floor((text.match(WITHOUT_BLANKS)?.length ?? 0) / LETTERS_PER_WORD)
