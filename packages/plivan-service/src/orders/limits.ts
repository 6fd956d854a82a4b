import { plainMoney } from '@plivan/contract/money.ts'
import { anyOf, endOr, firstNamed, says } from '@plivan/contract/word-patterns.ts'
import { refusesPrice } from '../words/refusals.ts'
import { COLOUR } from './colours.ts'
import { withoutQuotes } from './quotes.ts'

const LANGUAGE = anyOf(
  'Spanish, German, French, Italian, Portuguese, Dutch, Swedish, Norwegian, Danish, Finnish, Polish, Czech, Greek, Turkish, Russian, Ukrainian, Hebrew, Arabic, Hindi, Chinese, Japanese, Korean',
)
const IN_LANGUAGE = [
  // "In Italian leather" names no language.
  String.raw`\b(?:in|into) (${LANGUAGE})${endOr('and, please, with, for, that, too, instead')}`,
  String.raw`\b(${LANGUAGE}) ${anyOf('words, text, subtitles, captions, version, language')}\b`,
].map((pattern) => new RegExp(pattern, 'i'))

/** Whether a text has other letters than English. */
export const hasOtherLetters = (text: string) =>
  /[^\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]/u.test(text)

const OTHER_WORDS =
  /\b(?:der|das|und|ein|eine|mit|für|mein|meine|el|una?|con|para|mi|les?|une|avec|pour|mon|ma|uno|per|il)\b/giu
const ENGLISH_WORDS = says('an?, the, of, my, our, with, for, and, make')

export const isOtherLanguage = (text: string) =>
  hasOtherLetters(plainMoney(text)) ||
  (!ENGLISH_WORDS.test(text) && (text.match(OTHER_WORDS)?.length ?? 0) > 1)

const VOICE = says(
  String.raw`voice[\s-]?overs?, narrated, narration, narrator, spoken, (?:with|another|an?) (?:\w+ )?voice`,
)
/** "In black leather" describes the product. */
const IN_COLOUR = new RegExp(
  String.raw`\bin (?:dark |light |bright )?${COLOUR}${endOr('and, please, instead, too')}`,
  'i',
)
export const KEEPS_COLOUR = 'The product keeps the colour that it has on its photo.'

/** A text without quotes, as patterns compare it. */
const comparable = (asked: string) => withoutQuotes(asked).replaceAll('’', "'")

/** "Make a logo", but not "with a logo" and "put our logo at the end" */
const LOGO =
  /(?:^|[.!?,;:] |\b(?:make|design|create|draw|need|want|get|do|like)(?: (?:me|us|also))* )(?:(?:an?|one|some|new)(?: \w+)? )?logos?\b(?! (?:in|on|at|to|off|away|bigger|smaller|videos?|pictures?)\b)/i
/** "The poster" may be a picture that is there. */
const POSTER =
  /(?<!\b(?:of|about|with|like|for) )\b(?:an?|\d+|some|more|make|need|want|print|design)(?: (?!(?:the|this|that|these|my|our|your|its)\b)\w+){0,2}? (?:posters?|flyers?|leaflets?|brochures?)\b/i

export const asksForLogo = (asked: string) => LOGO.test(comparable(asked))
export const NO_LOGOS = 'I make no logos, only videos and pictures for your ads.'

/** What comes in place of a printed thing. */
export const insteadOfPrint = (asked: string) =>
  POSTER.test(comparable(asked)) ? [NO_POSTERS] : []
const NO_POSTERS = 'I make no posters or flyers for print. You get a picture for your ads.'

const LIMITS = [
  [LOGO, NO_LOGOS],
  [POSTER, NO_POSTERS],
  [VOICE, 'Nobody speaks in it. Every line stands on the picture.'],
  [says('gifs?'), 'I cannot make a GIF. You get a video.'],
  [
    // "We deliver in town for free"
    /(?<!\b(?:deliver\w*|ship\w*|send|post|wrap\w*|engrav\w*|repair\w*|comes?|includes?d?|returns?|refills?)\b[^.,;!?]*)\b(?:for free|free of charge)\b/i,
    'I make nothing for free. You see the price before it starts.',
  ],
  [says('carousels?'), 'I cannot put a carousel together. You get single pictures.'],
  [IN_COLOUR, KEEPS_COLOUR],
] as const

/** What a request asks for that no film or picture here can have, with what comes instead. */
export function limitsIn(asked: string, { hasOwnWords = false, isVideo = true } = {}): string[] {
  const request = comparable(asked)
  const language = firstNamed(IN_LANGUAGE, request)
  return [
    ...(isVideo && refusesPrice(asked) ? ['The price stays at the end of a video.'] : []),
    ...LIMITS.flatMap(([words, told]) => (words.test(request) ? [told] : [])),
    ...(language && !hasOwnWords
      ? [`I write in English only. ${language} words in quotation marks stand there as they are.`]
      : []),
    ...(isOtherLanguage(request)
      ? ['I understand English only. Please check that this is what you meant.']
      : []),
  ]
}
