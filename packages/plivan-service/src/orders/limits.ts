import { withoutQuotes } from './quotes.ts'

const LANGUAGES =
  'Spanish|German|French|Italian|Portuguese|Dutch|Swedish|Norwegian|Danish|Finnish|Polish|Czech|Greek|Turkish|Russian|Ukrainian|Hebrew|Arabic|Hindi|Chinese|Japanese|Korean'
/** "In Italian leather" names no language. */
const IN_LANGUAGE = new RegExp(
  `\\b(?:in|into) (${LANGUAGES})(?=$|[^\\w\\s-]| (?:and|please|with|for|that|too|instead)\\b)|\\b(${LANGUAGES}) (?:words|text|subtitles|captions|version|language)\\b`,
  'i',
)

/** Whether a text has other letters than English. */
export const hasOtherLetters = (text: string) =>
  /[^\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]/u.test(text)

const OTHER_WORDS =
  /\b(?:der|das|und|ein|eine|mit|für|mein|meine|el|una?|con|para|mi|les?|une|avec|pour|mon|ma|uno|per|il)\b/giu
const ENGLISH_WORDS = /\b(?:an?|the|of|my|our|with|for|and|make)\b/i

const isOtherLanguage = (text: string) =>
  hasOtherLetters(text) || (!ENGLISH_WORDS.test(text) && (text.match(OTHER_WORDS)?.length ?? 0) > 1)

const KINDS = [
  [
    /\bvoice[\s-]?overs?\b|\bnarrat(?:ed|ion|or)\b|\bspoken\b|\b(?:with|another|an?) (?:\w+ )?voice\b/i,
    'Nobody speaks in it. Every line stands on the picture.',
  ],
  [/\bgifs?\b/i, 'I cannot make a GIF. You get a video.'],
  [/\bcarousels?\b/i, 'I cannot put a carousel together. You get single pictures.'],
  [
    /\bin (?:dark |light |bright )?(?:blue|red|green|yellow|black|white|pink|purple|orange|brown|grey|gray|beige)(?=$|[^\w\s-]| (?:and|please|instead|too)\b)/i,
    'The product keeps the colour that it has on its photo.',
  ],
] as const

/** What a request asks for that no film or picture here can have, with what comes instead. */
export function limitsIn(asked: string, hasOwnWords: boolean): string[] {
  const request = withoutQuotes(asked)
  const named = IN_LANGUAGE.exec(request)
  const language = named?.[1] ?? named?.[2]
  return [
    ...KINDS.flatMap(([words, told]) => (words.test(request) ? [told] : [])),
    ...(language && !hasOwnWords
      ? [`I write in English only. ${language} words in quotation marks stand there as they are.`]
      : []),
    ...(isOtherLanguage(request)
      ? ['I understand English only. Please check that this is what you meant.']
      : []),
  ]
}
