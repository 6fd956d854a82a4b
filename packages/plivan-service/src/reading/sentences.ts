/** "Ca. 3 dl", "kr. 199" and "Dr. Berg" go on. "手作り。" ends without a blank, and a line by itself. */
const END = new RegExp(
  [
    String.raw`(?<=[.!?])(?<!(?<!\p{L})(?:dr|mrs?|st)\.)(?!(?<=(?<!\p{L})(?:approx|ca|kr|max|min|no|nr|rs)\.)\s+\d)\s+`,
    String.raw`(?<=[。！？])\s*`,
    String.raw`\s*\n\s*`,
  ].join('|'),
  'iu',
)

export const sentencesOf = (text: string) => text.split(END).filter(Boolean)

/** Pasted text may be broken within its sentences. */
const BREAK = /(?<=[^\n]{40})\s*\n\s*(?=\p{Ll})/gu
const BULLET = /^[-–*•] /
const IS_JAPANESE = /[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}ー]$/u
const IS_ENDED = /[.!?…:;,。！？、][”"»)]?$/

/**
 * What a description says. Its last sentence, and the lines of a list, often have no full stop. A heading
 * such as "Details:" would stand before something else in a film.
 */
export const factsOf = (description: string | null) =>
  sentencesOf(description?.replace(BREAK, ' ').trim() ?? '')
    .filter((sentence) => !/[:：]$/.test(sentence))
    .map((sentence) => withEnd(sentence.replace(BULLET, '')))

export const withEnd = (sentence: string) =>
  IS_ENDED.test(sentence) ? sentence : sentence + (IS_JAPANESE.test(sentence) ? '。' : '.')

/** Lines as one text, in which those without a full stop stay apart. */
export const asOneText = (lines: readonly string[]) =>
  lines
    .filter(Boolean)
    .map((line) => (/[.!?]$/.test(line) ? `${line} ` : `${line}\n`))
    .join('')
    .trim()

const WITHOUT_BLANKS = /[\p{sc=Han}\p{sc=Hiragana}\p{sc=Katakana}\p{sc=Thai}]/gu
const LETTERS_PER_WORD = 3

/** Some languages put no blanks between words. */
export const countWords = (text: string) =>
  text.split(/\s+/).filter((word) => /[\p{L}\p{N}]/u.test(word)).length +
  Math.floor((text.match(WITHOUT_BLANKS)?.length ?? 0) / LETTERS_PER_WORD)
