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

export const sentencesOf = (text: string) => text.split(END).filter(Boolean)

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
export const factsOf = (description: string | null) =>
  sentencesOf(description?.replace(BREAK, ' ').trim() ?? '')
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
