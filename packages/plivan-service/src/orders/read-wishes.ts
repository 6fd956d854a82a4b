import type { Sentence } from '@plivan/contract/reading/sentence.ts'
import { type IdeaTable, readerOf } from '@plivan/contract/reading/take-ideas.ts'
import { MEDIA, UNIT } from './job-marks.ts'
import type { Wishes } from './order.ts'
import { openRequest, type Request } from './quotes.ts'
import { type EndWords, takeEnding, takeEndWords, takeLines } from './read-lines.ts'
import { NO, NOT_REFUSED } from './without.ts'

export const MOODS = ['calm', 'warm', 'bright', 'playful', 'dramatic'] as const
export type Mood = (typeof MOODS)[number]

/** The words for each kind of music that the service has. */
const MOOD_WORDS = {
  calm: 'chill, calm, calmer, quiet, quieter, dreamy, soft, softer, gentle, gentler, peaceful, slow, slower, relaxing, relaxed, ambient',
  warm: 'warm, warmer, cosy, cozy, tender, romantic, acoustic, piano, guitar',
  bright:
    'bright, brighter, upbeat, happy, happier, cheerful, energetic, fresh, fast, faster, summery, pop',
  playful: 'playful, funny, cheeky, quirky, light-hearted',
  dramatic: 'dramatic, epic, tense, powerful, cinematic, dark',
} satisfies IdeaTable<Mood>
const moods = readerOf(MOOD_WORDS)
const MOOD = `(?:${Object.values(MOOD_WORDS).join(', ').replaceAll(', ', '|')})`

const LOOKS = {
  light:
    'bright, brighter, lighter, sunny, sunnier, daylight, more light, brighten, brighten it up, lighten, lighten it up',
  dark: 'dark, darker, moody, moodier, evening, night, dim, dimmer, darken',
  warm: 'warm, warmer, golden, sunset, candlelight, cosy, cozy, cosier, cozier, warm light',
  /** "Cool!" is praise. */
  cool: 'cooler, cold, colder, cool light, cool tones',
  slow: 'too quick, too quickly, slow, slower, slowly, calm, calmer, quiet, quieter, slow down, slow it down, less hectic, unhurried',
  fast: 'fast, faster, quicker, quick cuts, snappy, snappier, lively, livelier, more energy, speed up, speed it up, speed this up, speed that up, speed things up, speed the video up, hectic',
  shorter: 'shorter, more short, shorten, trim',
  longer: 'longer, more long, lengthen',
  /** Alone they set no length, but "too short" does. */
  short: 'short',
  long: 'long',
  near: 'close, closer, close-up, close up, nearer, zoom in, bigger, larger, more of the product',
  far: 'far away, far, small',
  further: 'further away, farther away, zoom out, smaller, too big, too large, too zoomed in',
  square: 'square, 1:1',
  wide: 'wide, landscape, horizontal, widescreen, 16:9, 16x9, 16 x 9, 16×9, 16 × 9, for youtube',
  portrait:
    'portrait, 4:5, 4x5, 4 x 5, 4×5, 4 × 5, portrait 4:5, vertical 4:5, upright 4:5, tall 4:5',
  tall: 'tall, upright, vertical, 9:16, 9x16, 9 x 16, 9×16, 9 × 16',
  top: 'at the top, to the top, on the top, on top, higher up, further up, up top, text up top, text up, words up, text higher, words higher',
  bottom:
    'at the bottom, to the bottom, on the bottom, lower down, further down, text down, words down, text down the bottom, down the bottom, text lower, words lower',
  middle:
    'in the middle, to the middle, in the centre, to the centre, in the center, to the center',
} as const satisfies IdeaTable<string>
type Look = keyof typeof LOOKS
const looks = readerOf(LOOKS)
/** Looks of which one takes the place of another. */
export const SHAPE = looks.finds('square', 'wide', 'portrait', 'tall')
export const LOOK_KINDS = [
  looks.finds('light', 'dark', 'warm', 'cool'),
  looks.finds('slow', 'fast'),
  SHAPE,
  looks.finds('shorter', 'longer'),
  looks.finds('top', 'bottom', 'middle'),
]
export const WISH_WORDS = new Set([...moods.words, ...looks.words, 'music', 'words'])

const OPPOSITES: Readonly<Partial<Record<Look, Look>>> = {
  light: 'dark',
  dark: 'light',
  warm: 'cool',
  cool: 'warm',
  slow: 'fast',
  fast: 'slow',
  short: 'longer',
  long: 'shorter',
  near: 'further',
  far: 'near',
  further: 'near',
}
/** "Too dark", "less dark" and "not so dark" ask for light. */
const TURNING = String.raw`\b(?:too|(?:^|(?:is|it's|its|was|are|looks|way|bit|little) )to|less|not|isn't|wasn't)(?: (?:so|as|too|that|very|quite|a bit|a little))* `
const TURNED = new RegExp(`${TURNING}$`)
/** "It's a bit dark", "bit slow, speed it up" and "it looks dark" find fault. "Make it a bit dark" and "a film that looks dark" order it. */
const NOT_ASKED = String.raw`(?<!\b(?:sure|so(?= (?:it|they|that|the|this)\b)|that|which|who|until|where|when|if)(?: \w+){0,2} )`
const IS_SEEN = String.raw`${NOT_ASKED}\b(?:(?:it|that|this|they)'?(?:s|re)|is|are|was|were|looks|feels|seems|sounds|(?:came|come|comes|turned) out|is it)`
const A_BIT =
  '(?:(?:a )?(?:little |wee )?bit|a (?:little|tad|touch)|slightly|somewhat|rather|kinda|kind of|sort of)'
const FAULT_FOUND = new RegExp(
  String.raw`(?:${IS_SEEN}(?: (?:(?!not\b)\w+ ){0,4}but)?|^|[.!?;] |\bbut )(?: ?(?:it|just|maybe|still|all|only|also))* ?\b${A_BIT} $`,
)
const VERY = '(?:so|very|really|quite|pretty|still|all|way)'
/** "The light is warm and the background is dark" may describe what shall be made. */
const SEEN = new RegExp(
  String.raw`(?:${IS_SEEN} (?:${VERY} )+|${NOT_ASKED}\b(?:it's|it is|they're|they are|looks|feels|seems|(?:came|come|comes|turned) out) )$`,
)
/** "It looks bright and lovely" and "it's nice and slow" praise what is there. */
const PRAISED = new RegExp(
  String.raw`${NOT_ASKED}\b(?:it|this|they|everything) (?:(?:looks?|feels?) |(?:looks?|feels?|is|are|was) (?:${VERY} )?(?:lovely|nice|great|beautiful|good) and )$|\bit's (?:${VERY} )?(?:lovely|nice|great|beautiful|good) and $`,
)
/** "It's not very bright" misses light. */
const IS_LACKING =
  /\b(?:(?:it's|it is|is|are) not|isn't|aren't|wasn't|(?:doesn't|does not|don't) (?:look|feel|seem))(?: (?:very|really|that|so|quite|all that|particularly))* $/
/** These are faults wherever they are seen. Others may be praise. */
const FAULTS: ReadonlySet<string> = new Set(['dark', 'dim', 'slow', 'far away', 'cold', 'hectic'])
const DEGREES: ReadonlySet<string> = new Set([
  ...FAULTS,
  'bright',
  'warm',
  'fast',
  'calm',
  'quiet',
  'short',
  'long',
  'close',
  'far',
  'small',
])

/** "Not bright enough" asks for more light, and "not long enough" for a longer one. */
const IS_MISSED = /^ enough\b/
const MORE: Readonly<Partial<Record<Look, Look>>> = { short: 'shorter', long: 'longer' }

/** "Don't make it brighter" asks for no light at all. */
const IS_WRONG = /^ (?:is|was|are|looks|does) (?:wrong|not|too much)\b/
const FORBIDDEN = /\b(?:don't|do not|dont|never|shouldn't|should not|must not)(?: [\w']+){0,4} $/
/** "I love the warm light" and "So dark!" ask for nothing, unlike "I like it but make it darker". */
const REMARKED =
  /\bi (?:really |just |do |absolutely )*(?:love|like|enjoy)\b(?:(?! but )[^,.;!?])*$|(?:^|[.!?] )(?:it's |it is )?so $/
/** A "4 x 5 m" carpet has no shape for a picture. */
const IS_MEASURED = new RegExp(`^(?: ?${UNIT}\\b|")`)
/** "At the top of a mountain" is no place for words. */
const OF_SCENE = /^ of (?!it\b|the (?:picture|video|image|screen|frame|film)\b)/
/** "The mug should be in the middle" speaks of the product, as "put the mug at the top" does. */
const OF_PRODUCT =
  /\b(?:q+|product|item|photo)(?: (?:should|must|could|can|needs? to|has to|to|is|be|was|more|right|stand|stands|standing|go|sit|placed|shown|moved?))* $/
/** "At the top instead of the bottom" names the place that it shall leave. */
const NOT_THERE =
  /(?:,? (?:instead of|rather than|and not|not) |(?<=\b(?:move|take|put|bring) [^.;!?]{0,99}) from )(?:(?:at|in|on|to) )?(?:the )?(?:very )?(?:top|bottom|middle|cent(?:er|re))\b/
const LACKS =
  /\b(?:doesn't|does not|don't) (?:look|feel|seem)(?: (?:very|really|that|so|quite))*(?= ¦)/
const TAKEN_TURN = new RegExp(`${TURNING}(?=¦)`)

const MEANT: Readonly<Partial<Record<Look, Wishes>>> = {
  light: { tone: 'light' },
  dark: { tone: 'dark' },
  warm: { tone: 'warm' },
  cool: { tone: 'cool' },
  slow: { pace: 'slow' },
  fast: { pace: 'fast' },
  near: { isNear: true },
  further: { isNear: false },
  square: { shape: '1:1' },
  wide: { shape: '16:9' },
  portrait: { shape: '4:5' },
  tall: { shape: '9:16' },
  top: { place: 'top' },
  bottom: { place: 'bottom' },
  middle: { place: 'middle' },
}

/** "Perfect for my story" is praise. */
const FOR = String.raw`(?<!\b(?:not|perfect|ideal|great|good|nice|lovely) )\b(?:for|as) (?:(?:an?|1|the|my|our|your|instagram|insta|ig|facebook|fb|and) )*`
const FOR_STORY = new RegExp(String.raw`(?:${FOR}stor(?:y|ies)|\bstory (?:format|size))\b`)
const REEL = String.raw`${FOR}reels?\b`
/** "A video for my Instagram reel" is one video. "One for a reel" beside pictures is a video of its own. */
const FOR_REEL = new RegExp(
  String.raw`(?<!\b\d )${REEL}(?:(?<=${MEDIA.source}.*${REEL})|(?=.*${MEDIA.source}))`,
  'u',
)

const SOUND = '(?:background )?(?:music|sound|song|tune|track|audio)'
const WORDS = '(?:words|lines|text|captions?|writing|letters|lettering|subtitles)'
/** Nobody here can make the words or the price themselves bigger. */
const SIZES: ReadonlySet<Look> = new Set(['near', 'far', 'further'])
/** "The smaller mug" is another one. */
const IS_KIND = /\b(?:an?|the|my|our) $/
const WORDS_BEFORE = new RegExp(
  // "The text is hard to read, can you make it bigger?"
  String.raw`\b(?:${WORDS}|fonts?|price|logo|name)\b(?:[^,.;!?]*| (?:is|are) [^,.;!?]*[,.;!?] (?:\w+ ){0,3}make (?:it|them) (?:a (?:bit|little) |much )?)$`,
)
const WORDS_AFTER = new RegExp(String.raw`^ (?:${WORDS}|price|logo|name)\b`)
/** Nor their length or colour: "The text is too long", "shorten the text" */
const OF_TEXT: ReadonlySet<Look> = new Set(['light', 'dark', 'short', 'long', 'shorter', 'longer'])
const TEXT_BEFORE = new RegExp(
  String.raw`\b${WORDS} (?:(?:is|are|was|were|looks?|feels?|seems?|an?|bit|little|much|way|far|too|so|not|less) )*$`,
)
const TEXT_AFTER = new RegExp(`^(?: the)? ${WORDS}\\b`)
/** "Darker background" and "the mood is too cold" say how all of it shall look. */
export const LOOKING =
  '(?:background|backdrop|colou?rs?|cuts|light|lighting|moods?|tones?|vibes?|feel|atmosphere|ambience|style)'
const ITS_LOOK = new RegExp(
  String.raw`(?<=¦ )${LOOKING}\b|\b${LOOKING}(?:[,.;!?] (?:\w+ ){0,3}make (?:it|them))?(?= (?:(?!and\b)[\w']+ ){0,3}¦)`,
)
const ITS_WORDS = new RegExp(String.raw`\b${WORDS}\b(?: (?:disappears?|vanish(?:es)?)\b)?`)
const NO_MUSIC = new RegExp(
  String.raw`${NO} ${SOUND}\b|\b(?:silent|mute it|muted|${SOUND} (?:off|away|out)|${SOUND}\b.*\b(?:take|leave|get) it (?:off|away|out))\b`,
)
/** "Too much writing on it, just name and price" */
export const NAME_ONLY = new RegExp(
  String.raw`(?:\btoo (?:much|many) ${WORDS}\b[^.;!?]*)?\b(?:just|only) (?:the |its )?name(?: and (?:the |its )?price)?(?: (?:on (?:it|them)|please))*(?=\s*(?:$|[.,;!?]))`,
)
const NO_WORDS = new RegExp(
  String.raw`${NO} ${WORDS}(?: (?:at all|on it|in it))?\b(?! (?:at|in|to) the\b)|\b(?:take )?(?:the )?${WORDS}(?: (?:should|must|can|has to|have to|needs? to))?(?: (?:go|be))* (?:off|away|gone|removed)\b|\b(?:write|print|put) nothing\b`,
)
/** What nobody would have put there, and what stays as it is, asks for nothing. */
const NOTHING = [
  new RegExp(
    String.raw`${NO} (?:people|persons?|hands?|humans?|models?|faces|animals|price|prices|colou?rs|logo|emojis?|effects|voice|voice-?over|square|wide|landscape|vertical|upright|tall|portrait)(?: (?:in|on) (?:it|them))?\b`,
  ),
  /\b(?:take|leave) the (?:price|colou?rs) (?:out|off|away)\b/,
  /\b(?:say|show|put|name) the price (?:last|at the end)\b/,
  /\b(?:(?:don't|do not|dont) (?:change|touch)|keep|leave|same)(?: (?:the|it|all|its))*(?: (?:same|words?|text|(?:(?:first|last) )?lines?|headline|title|caption|slogan|colou?rs|length|background|music|sound|light|shape|format|speed|pace|price|rest|everything else|else|as it is|as is))+/,
  /(?:\bthe (?:words?|text|(?:(?:first|last) )?lines?|headline|title|caption|slogan|colou?rs|music|price) )?\b(?:must|should|shall|can|has to|have to) (?:stay|remain)(?: (?:the same|as (?:it is|they are)))?\b/,
]

/** "Calm music", "music, but something cheerful" */
const MUSIC = new RegExp(
  String.raw`\b((?:(?:${MOOD}|and|more|other|another|different|some|a bit|,) ?)*)(?:${SOUND}|piano|guitar)(?: (${MOOD})|(?:[,.]? (?:please|but|to|that|is|should|be|rather|more|something|much|a|little|bit))* (${MOOD}))?\b`,
)

/** "The music is too slow", "the music is a bit slow" */
const WRONG_MUSIC = new RegExp(
  String.raw`\b${SOUND} (?:(?:is|was|sounds|feels|seems|an?|bit|little|much|way|far) )*(?:too|(?:${A_BIT}|${VERY})(?= (?:slow|dark|tense|quiet|fast|dramatic)\b)) (${MOOD})\b`,
)
/** "The music is boring, put something cheerful on" */
const OTHER_MOOD = new RegExp(
  String.raw`(?<=\b${SOUND}\b[^.;!?]{0,99})\b(?:(?:or|and) )?(?:(?:put|play|use|try|have|want|need) )?something (?:(?:a bit|more|much) )*(${MOOD})\b(?: on\b)?|(?<=\b(?:don't|not|hate)\b[^.;!?]{0,99} ${SOUND}, )(?:can|could) it be (?:(?:a bit|more|much) )*(${MOOD})\b`,
)

export const SECONDS_MIN = 5
export const SECONDS_MAX = 60
/** "The first 3 seconds" are a part of it. */
const LENGTH =
  /(?<!\b(?:first|last|after|at|within|every|until) )\b(?:(?:(?:should|must|can|to) last|lasts|lasting) )?(?:(?:not|no|nothing) (?:longer|more) than )?(?:(?:from |between )?\d+ ?(?:to|and|or|-|–) ?)?(?:(half (?:a |an )?|a |an |\d+(?:\.\d+)?[\s-]?)(min(?:ute)?s?)|(\d{1,3}(?:[.,]\d+)?)(?: (?:instead of|not|rather than) \d+)?[\s-]?(?:s|secs?|seconds?|"))(?:[\s-]long)?(?: (?:instead of|not|rather than) \d+)?(?![\p{L}\p{N}])/u

/** "15 seconds is too long, 8 is enough" */
const OTHER_LENGTH =
  /\b\d+[ -]?(?:s|secs?|seconds?) (?:is|are|was|feels|seems) [^\d.]*\b(\d{1,3})(?: ?(?:s|secs?|seconds?))?\b/
/** "Half as long", "30% longer" */
const SHARE =
  /\b(?:(half)|(?:twice|double)) (?:as long|(?:the )?length|the time)\b|\b(\d{1,2})% (?:longer|(shorter))\b/
/** "Add 5 seconds", "5 seconds longer", "5 more seconds" */
const difference = (before: string, after: string, between: string) =>
  new RegExp(
    String.raw`\b(?:(?:${before}) (\d{1,3}) ?(?:s|secs?|seconds?)(?: off)?|(\d{1,3}) ?(?:s|secs?|seconds?) (?:${after})|(\d{1,3}) (?:${between}) (?:secs?|seconds?))\b`,
  )
const LONGER_BY = difference('add|plus|longer by', 'longer|more|extra|too short', 'more|extra')
const SHORTER_BY = difference(
  'cut|remove|drop|minus|shorter by',
  'shorter|less|off|too long',
  'less|fewer',
)

/** How long a video is to be, as somebody has said it. */
function takeSeconds(sentence: Sentence) {
  const [other] = sentence.take(OTHER_LENGTH)?.groups ?? []
  if (other) return Number(other)
  const [minutes = '', isMinutes, seconds] = sentence.takeAll(LENGTH)[0]?.groups ?? []
  if (!isMinutes) return Math.round(Number(seconds?.replace(',', '.'))) || undefined
  return minutes.startsWith('half') ? 30 : 60 * (Number.parseFloat(minutes) || 1)
}

/** How many times as long it is to be. */
function takeShare(sentence: Sentence) {
  const share = sentence.take(SHARE)
  if (!share) return undefined
  const [half, percent, isShorter] = share.groups
  if (percent) return 1 + (isShorter ? -1 : 1) * (Number(percent) / 100)
  return half ? 1 / 2 : 2
}

/** What a video or picture was before somebody asks for a change. */
export interface Before extends EndWords {
  seconds: number
  lines?: readonly string[] | undefined
}

/** Takes what somebody wants of a video or picture: exact words, length, shape, music and light. */
export function takeWishes(request: Request, before: Before): Wishes {
  const atEnd = takeEndWords(request, before)
  const ending = takeEnding(request)
  const lines = takeLines(request, before.lines ?? []) ?? (request.take(NO_WORDS) ? [] : undefined)
  request.takeAll(/“\d+”/)
  const isSilent = request.take(NO_MUSIC) !== undefined
  for (const pattern of NOTHING) request.takeAll(pattern)
  const music = isSilent ? null : takeMusic(request)
  const by = (pattern: RegExp) => Number(request.take(pattern)?.groups.find(Boolean) ?? 0)
  const added = by(LONGER_BY) - by(SHORTER_BY)
  const share = takeShare(request)
  const seconds = added
    ? before.seconds + added
    : share
      ? Math.round(before.seconds * share)
      : takeSeconds(request)
  const isForPhone = [FOR_STORY, FOR_REEL].flatMap((words) => request.takeAll(words)).length > 0
  request.take(NOT_THERE)
  const looksSaid = looks.take(request)
  const found = looksSaid.flatMap((look) => {
    const { idea, from, to, words } = look
    const [before, after] = [request.said.slice(0, from), request.said.slice(to)]
    if (REMARKED.test(before) || FORBIDDEN.test(before) || IS_WRONG.test(after)) return []
    const isOfOther = MEANT[idea]?.place
      ? OF_SCENE.test(after) || OF_PRODUCT.test(before)
      : MEANT[idea]?.shape
        ? IS_MEASURED.test(after)
        : (idea === 'further' && IS_KIND.test(before)) ||
          (SIZES.has(idea) && (WORDS_BEFORE.test(before) || WORDS_AFTER.test(after))) ||
          (OF_TEXT.has(idea) && (TEXT_BEFORE.test(before) || TEXT_AFTER.test(after)))
    const isFault =
      (DEGREES.has(words) && FAULT_FOUND.test(before) && !/^ (?:please|pls)\b/.test(after)) ||
      (FAULTS.has(words) && SEEN.test(before))
    if (!isFault && DEGREES.has(words) && PRAISED.test(before)) return []
    const isTurned = TURNED.test(before) || isFault
    // "Not at the top" leaves every other place.
    if (isOfOther || (isTurned && !OPPOSITES[idea])) {
      request.putBack(look)
      return []
    }
    const isMissed =
      IS_MISSED.test(after) || (IS_LACKING.test(before) && DEGREES.has(words) && !FAULTS.has(words))
    if (isTurned && isMissed) return MORE[idea] ?? idea
    return (isTurned && OPPOSITES[idea]) || idea
  })
  // "Not Speckle mug" refuses a product.
  for (const turn of request.takeAll(TAKEN_TURN))
    if (looksSaid.every(({ from }) => from !== turn.to)) request.putBack(turn)
  if (found.length > 0) for (const beside of [ITS_LOOK, LACKS]) request.takeAll(beside)
  if (found.some((look) => MEANT[look]?.place ?? MEANT[look]?.pace)) request.take(ITS_WORDS)
  const length = seconds ?? relativeLength(found, before.seconds)
  return {
    ...(isForPhone && MEANT.tall),
    ...found.toReversed().reduce<Wishes>((all, look) => ({ ...all, ...MEANT[look] }), {}),
    ...(lines && { lines }),
    ...atEnd,
    ...(ending && { ending }),
    ...(length !== undefined && { seconds: Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, length)) }),
    ...(music !== undefined && { music }),
  }
}

export const readWishes = (text: string, before: Before) => takeWishes(openRequest(text), before)

/** How long a video is to be, before anybody has asked whether that can be made. */
export function secondsIn(text: string) {
  const request = openRequest(text)
  for (const difference of [LONGER_BY, SHORTER_BY]) request.take(difference)
  return takeSeconds(request)
}

/** The music that a word names, or undefined for music that the service does not have. */
export const moodNamed = (words: string) => moods.take(openRequest(words))[0]?.idea

export const DISLIKE =
  "(?:hate|(?:can't|cannot|cant) stand|(?:don't|do not|dont|didn't) (?:really )?(?:like|love))"
/** "I like the new music" wants no other. Nor does "I don't like the text up there, put it lower". */
const OTHER = String.raw`\b(?:(?<!\b(?:no|any|the|this|that|your|without) )(?:another|other|different|new)|not(?= th(?:is|at|ese)\b)|${DISLIKE}(?!.*\b(?:make|put|move) (?:it|them)\b))(?: (?:the|this|that|new|kind of|piece of))*`
/** "The music is awful", "it's kinda blurry" */
const isBad = (subject: string) =>
  String.raw`${subject} ?(?:'?s|'re|is|are|was|were|sounds?|looks?|feels?)(?: (?:so|really|very|quite|pretty|just|an?|bit|little|kinda|kind of|sort of))* (?:awful|terrible|horrible|horrid|dreadful|ugly|hideous|rubbish|rank|boring|dull|annoying|blurry|blurred|out of focus)\b`
export const BAD_TAKE = new RegExp(
  isBad(String.raw`(?:¦|\b(?:it|this|that|they|these|those|1|ones?|background))`),
)
export const OTHER_MUSIC = new RegExp(
  String.raw`(?:${OTHER}|\bchange the${NOT_REFUSED}) ${SOUND}\b|\breplace the${NOT_REFUSED} ${SOUND}\b(?! (?:with|by)\b)|\b${isBad(SOUND)}`,
)
export const OTHER_PLACE = new RegExp(
  String.raw`${OTHER} (?:background|backdrop|place)\b|\b(?:change|replace) the background\b(?! (?:music|sound))${NOT_REFUSED}|\b${isBad('background')}`,
)
/** "Another text size" and "another text at the end" keep the words that are there. */
export const OTHER_WORDS = new RegExp(
  String.raw`${OTHER} (${WORDS}|opening)\b(?! (?:at the|size|colou?r|font|style)\b)`,
)

/** The music for whoever does not like what there is. */
export const moodAfter = (music: string | null | undefined) =>
  MOODS[(MOODS.indexOf(moodNamed(music ?? '') ?? 'warm') + 1) % MOODS.length]

function takeMusic(request: Request): Mood | undefined {
  const [wrong] = request.take(WRONG_MUSIC)?.groups ?? []
  if (wrong) return ['calm', 'warm'].includes(moodNamed(wrong) ?? '') ? 'bright' : 'calm'
  const other = request.take(OTHER_MOOD)?.groups.find(Boolean) ?? ''
  return moodNamed(
    request
      .takeAll(MUSIC)
      .map(({ words }) => words)
      .concat(other)
      .join(' '),
  )
}

/** "With another song" wants music, whatever it is. */
export function wantsMusic(text: string) {
  const request = openRequest(text)
  for (const pattern of [NO_MUSIC, ...NOTHING]) request.takeAll(pattern)
  return request.take(MUSIC) !== undefined
}

/** "A bit shorter" takes a third away. */
function relativeLength(found: readonly Look[], seconds: number) {
  if (found.includes('shorter')) return Math.round((seconds * 2) / 3)
  return found.includes('longer') ? Math.round((seconds * 3) / 2) : undefined
}
