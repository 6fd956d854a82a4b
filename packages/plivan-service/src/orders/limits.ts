import { plainMoney } from '@plivan/contract/money.ts'
import { anyOf, endOr, firstNamed, says } from '@plivan/contract/word-patterns.ts'
import { withoutQuotes } from './quotes.ts'
import { eachWithout, NO } from './without.ts'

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
export const COLOUR = anyOf(
  'blue, red, green, yellow, black, white, pink, purple, orange, brown, grey, gray, beige',
)
/** "In black leather" describes the product. */
const IN_COLOUR = new RegExp(
  String.raw`\bin (?:dark |light |bright )?${COLOUR}${endOr('and, please, instead, too')}`,
  'i',
)
/** "Green", "sage green", "new colour" and "red stripes", but not "background green" */
const IS_COLOUR = new RegExp(
  `^(?:in )?(?:(?:new|dark|light|bright|pale|sage|olive|mint|navy|sky) )?(?:${COLOUR}|colou?rs?)(?: (?:stripes?|dots|checks|pattern|edges?|rim|trim|handles?|straps?|buttons))?$`,
)
export const isColour = (words: string) => IS_COLOUR.test(words)
export const KEEPS_COLOUR = 'The product keeps the colour that it has on its photo.'

const NO_PRICE = new RegExp(
  String.raw`${NO} (?:new )?prices?\b(?! (?:tag|list))|\b(?:take|leave) the price (?:out|off|away)\b`,
  'i',
)

/**
 * Words without quotes, as patterns compare them. "Take out “$28”" means the price, and "“$24”, not “$28”"
 * corrects it.
 */
const comparable = (asked: string) => {
  const isOne = asked.match(QUOTED_SUM)?.length === 1
  const own = isOne ? asked.replace(QUOTED_SUM, 'price') : asked
  return eachWithout(withoutQuotes(own).replaceAll('’', "'"))
}
const QUOTED_SUM = /[“„"]\p{Sc}?\d[\d.,]*[ \u00a0]?\p{Sc}?[”“"]/gu

export const refusesPrice = (asked: string) => NO_PRICE.test(comparable(asked))

/**
 * "With the price" and "put the name and the price on it". "Show me the price" asks for that of the plan, and the
 * sale price, half price and the old price are not the one that the product has. The new price is.
 */
const WITH_PRICE =
  /(?:\b(?:with|show(?:s|ing)?|add|put|include|use)|(?:n't|not|never) forget)(?! (?:me|us)\b)(?: [\w'-]+){0,3}?(?: and (?:the|its))?(?<!\b(?:sale|half|old|original|special|reduced|discount(?:ed)?)) price\b(?! (?:tag|list|before|on request))/i

/** "It says “Be mine” and the price", but not "remove the text “Be mine” and the price" */
const BESIDE_WORDS =
  /(?<!\b(?:the|no|not) )\b(?:says?|saying|text|words|headline|write):? +“”(?: on (?:it|them))?(?:,| and| plus| [+&])+(?: (?:also|the|its))* price(?=\s*(?:$|[.,!;\n])| (?:too|also|as well|please|on|at the|below|under)\b)/i

/** "It should have the price", "I want the price on it" and "the price should be on it", but not "the price on it bigger" */
const PRICE_ON_IT = new RegExp(
  [
    String.raw`(?:\b(?:should|must|needs? to|has to)(?: also)? (?:have|say) (?:the|its) price(?: on (?:it|them))?`,
    String.raw`|(?:^|[.,;:!?] ?|\b(?:and|plus|have|want|need|(?:would|'d) like) )(?:also )?(?:(?:the|its) )?price`,
    String.raw`(?: (?:should|must|needs? to|has to)(?: also)? be)? on (?:it|them|(?:the|every|each) (?:picture|photo|image|post|ad)s?))`,
    String.raw`(?=\s*(?:$|[.,;!?])| (?:and|too|also|as well|please|thanks?)\b)`,
    String.raw`(?<!(?:\b(?:not|never|remove|delete|without)|n't)\b[^.;!?]*)`,
  ].join(''),
  'i',
)

export const asksForPrice = (asked: string) => {
  const own = withoutQuotes(asked).replaceAll('’', "'")
  return (
    [WITH_PRICE, BESIDE_WORDS, PRICE_ON_IT].some((pattern) => pattern.test(own)) &&
    !refusesPrice(asked)
  )
}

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
    ...(isVideo && NO_PRICE.test(request) ? ['The price stays at the end of a video.'] : []),
    ...LIMITS.flatMap(([words, told]) => (words.test(request) ? [told] : [])),
    ...(language && !hasOwnWords
      ? [`I write in English only. ${language} words in quotation marks stand there as they are.`]
      : []),
    ...(isOtherLanguage(request)
      ? ['I understand English only. Please check that this is what you meant.']
      : []),
  ]
}
