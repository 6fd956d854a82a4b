/** The words of a question in lower case, without punctuation and emphasis marks. */
const wordsOf = (text: string) => text.toLowerCase().match(/[\p{L}\p{N}]+/gu) ?? []

/** Matches the words as a sentence, a line or a list item of their own. */
const echoPattern = (words: readonly string[]) =>
  new RegExp(
    String.raw`(?<=^|\n|[.!?:…)*_"”]\s+)[ \t]*(?:(?:[-+•]|\d+[.)])[ \t]+)?[*_"“]*` +
      words.join(String.raw`[^\p{L}\p{N}]+`) +
      String.raw`[*_"”]*(?:[?!.:…][?!.:…*_"”]*|(?=\s*(?:\n|$)))`,
    'giu',
  )

/** Removes the questions that a text of the agent repeats. */
export const withoutQuestions = (
  text: string | null | undefined,
  questions: readonly (string | null)[],
) => questions.reduce(withoutQuestion, text?.trim() ?? '')

function withoutQuestion(text: string, question: string | null) {
  const words = wordsOf(question ?? '')
  if (words.length === 0 || text === '') return text
  if (wordsOf(text).join(' ') === words.join(' ')) return ''
  return text
    .replace(echoPattern(words), '')
    .replace(/[ \t]{2,}/g, ' ')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
}
