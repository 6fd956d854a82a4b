import { rewriteMoney } from '@plivan/contract/money.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'

/** "020 7946 0018", "+45 12 34 56 78", "(030) 123456" */
const PHONE_NUMBER =
  /(?<![\p{L}\p{N}.,:/\p{Sc}-]|\p{Sc} )(?:\+ ?)?\(?\d(?:[ \u00a0\u202f()./-]{0,2}\d){6,14}(?![\p{L}\p{N}%]|[.,:]\d| ?(?:s|secs?|seconds?|min|px|m?m|cm|m?l|k?g)\b)/gu

/** Behind a verb: "change the music", but neither "don't change the music" nor "no need to change the music" */
const NOT_REFUSED = String.raw`(?<!\b(?:no|not|never|dont|\w+n['’]t)\b(?:(?!\b(?:and|but)\b)[^.,;:!?])*)`

const OTHER_SUBJECTS =
  'music|sound|price|top|bottom|middle|end|square|wide|tall|upright|portrait|landscape|seconds?|secs?'
/** With these, a request goes on to speak of something else: ", with calm music", " in big letters". */
export const GOES_ON = [
  String.raw`, (?:thank you|thx|cheers)\b|,? (?:please|pls|thanks|instead|too(?! (?!and\b|but\b|please\b)\p{L}))\b`,
  String.raw`,? (?:and|but) (?:make|keep|put|use|add|show|leave|no|without)\b`,
  String.raw`(?:,|,? (?:in|with))(?: (?!in\b|with\b)[\p{L}-]+){0,2} (?:letters|capitals|caps|bold|italics|font)\b`,
  String.raw`(?:,|,? (?:and|but|with|without|in|at|on))(?: (?:be|take|turn|cut|a|an|the|no|some|\d+))* (?:[\p{L}-]+ )?(?:${OTHER_SUBJECTS})\b`,
].join('|')

const TEXT = anyOf('text, words, line, caption, headline, title, slogan')
const FILM = anyOf(
  'videos?, vids?, films?, clips?, reels?, pictures?, pics?, photos?, images?, posters?, posts?, ads?',
)
const NTH = '(?:first|second|third|other|last)(?: one)?'
const IT = `(?:it|they|them|both|one|(?:(?:the|my|our|an?) )?(?:${TEXT}|${FILM}|${NTH}))`
const ON_IT = String.raw` (?:on|in|under|below|above|over) (?:it|them|there|(?:the|my|our|both) (?:${TEXT}|${FILM})|both)\b`
const HERE = String.raw`(?:${ON_IT}| (?:underneath|below|under)\b)`
const ALSO = `(?: ${anyOf('also, just, please, maybe, then, only, simply')})*`
/** "We write", "I always add" and "I have to say" ask for nothing. */
const PLEASE = String.raw`(?:^|[\n.,;:!?–-]\s*|\b${anyOf('and, also, please, pls, just, then, but, ok, okay, now, actually, maybe, lovely, great, (?:you|like|want|need) to, (?:can|could|would|will|should) (?:you|u|we|i)')}${ALSO} )`

/** Behind "it should also say", "a video that says" and "please write" stand the words themselves. */
const BEFORE_WORDS = [
  String.raw`\b${IT} ${anyOf('should, must, shall, can, could, has to, have to, needs? to, to')}${ALSO} (?:say|mention)`,
  String.raw`\b${anyOf('can, could, will, would, make(?: sure)?, have, let')} ${IT}${ALSO} (?:says?|mentions?)`,
  String.raw`\b(?:${FILM}|${TEXT}|one)(?: [^,.;!?“]{1,40})? (?:that says?|saying)(?= \S+ \S)`,
  String.raw`\b(?:with|add|put|use|write|need|want|have) the ${TEXT}(?= (?!${anyOf('i, we, you, is, are, was, should, again, back, for, from, with, lower, higher, further, above, below, under, over, up, down, closer, away, somewhere')}\b)\S+ \S)`,
  String.raw`\b${TEXT}(?: should be)?(?=(?:${HERE})?: \S+ \S)`,
  // "Change the text to dark blue", "to match the photo" and "to something more fun" tell none.
  String.raw`${PLEASE}change (?:(?:the|my|our) )?${TEXT} to(?: (?:say|read))?(?= (?!(?:say|read|mention|include|show|tell|have|be|look|sound|feel|match|fit|suit|(?:\S+ ){1,2}(?:more|less))\b)[^\s,]+(?: (?!(?:please|pls|thanks|instead|and|but|so|with|too|(?:on|in|at) (?:it|the|them|both))\b)\p{L}[^\s,]*){2})`,
  `${PLEASE}(?:(?:(?:should|must|has to|needs? to) )?say|(?:write|mention)(?! (?:an?|the|my|our|your|for|from|with) ))`,
].join('|')
/** "Write it bigger", "say what it costs" and "write a text" speak of words, and tell none. */
const NO_WORDS = String.raw`(?!${anyOf('also, please, it(?! is\\b), them, this, that, these, those, so, something, anything, nothing, what(?:ever)?, how, when, where, why, who, which, if, me, us, about, to, in, on, at, of, as, by, (?:an?|the|our|my|your)(?! \\S+ \\S+ \\S), their, its, some, any, more, less, was, yes, hi, hello')}\b(?!['’]))`

const PEOPLE = anyOf('people, them, everyone, everybody, (?:(?:my|our|the) )?customers')
/** "Add that they're vegan", "add a line that we ship", "tell people it's new" */
const TELLS = String.raw`(?:(?:add|put|include)(?: also)?(?: an? ${TEXT})?(?:${HERE})?(?: that|(?= (?:we\b|(?:it|they)['’])))|(?:tell|let) ${PEOPLE}(?: know)?(?: that)?)`
/** "Add that it should be square" states nothing. */
const STATEMENT = String.raw`(?=(?:${anyOf('its?, they, we, i, you, there, every\\w*, each, all, our, my, the, this, these')}\b|(?!wh|how|about)(?:[\p{L}'’]+ ){1,5}(?:is|are|has|have|can|gets?|comes?|goes)\b)(?!['’ \p{L}]*\b(?:should|must|has to|have to|needs? to)\b))`

const PUTS = String.raw`(?:(?:put|add|include)(?: (?:(?:some|an?) )?${TEXT}(?: like)?)?(?:${HERE})?|change (?:it|(?:the )?${TEXT}) to)`
/** What can only be read: "add free shipping", "put made in Ohio on there" */
const ONLY_READ = `(?=${[
  String.raw`(?:free|vegan|sale|(?:\p{L}+ and )?\p{L}+[ -]free)\b`,
  String.raw`(?:happy|merry) (?:[\p{L}'’]+ ){0,2}(?:birthday|day|year|christmas|easter|holidays)\b`,
  String.raw`(?:(?:hand|home)-?made|(?:(?:hand|freshly|locally)[ -])?(?:made|baked|grown|brewed|roasted|sewn|printed|picked|poured) (?:in|by|with|for|from|every))\b`,
  String.raw`(?:order|book|buy|shop|call|dm|message|text|visit) (?:now|today|online|early|by|before|us|me|to(?! action)|for|your?)\b`,
  String.raw`(?:limited|last chance|coming soon|new in|sold out|back in|now (?:open|available)|available (?:in|now|from)|open (?:on|from|every|until|till)|while stocks?)\b`,
  String.raw`(?:only |just )?\d+ [^,.;!?]*\b(?:left|guarantee|warranty)\b`,
  String.raw`buy (?:\d|one)\b`,
  String.raw`(?:mon|tues|wednes|thurs|fri|satur|sun)days? (?:\d|(?:only|and|to|till|until|from|at)\b)`,
].join('|')})`

/** "Bc everyone asks", "because my customers ask" and "so people know", but not "because you care" */
const REASON = String.raw`,? (?:(?:bc|b/c|cuz|cos|coz)|(?:because|['’]?cause|since|as) (?:thats?|its?|this|people|customers|every(?:one|body)|lots|many|most|some|i|we|my)|so (?:people|customers|they|every(?:one|body)) (?:can |will )?(?:knows?|sees?|notices?))\b`
const ENDS_BEFORE = [
  GOES_ON,
  ON_IT,
  String.raw` (?:underneath|below|under|as well|also|somewhere|to (?:it|them|both)|as (?:(?:the|an?) )?${TEXT})(?=\s*(?:[.,;!?\n]|$|and\b|but\b))`,
  String.raw`,? (?:and|but|then) (?:also|then|write|mention|change|can|could)\b`,
  // "One should say good morning, one should say good night"
  String.raw`,? (?:and )?${IT} (?:should|must|shall)\b`,
  // "A video that says free delivery for my candles"
  String.raw`(?<=\b(?:says|saying) .{1,80}) for (?:my|our)\b`,
  REASON,
  String.raw`[.!?](?:\s|$)|\s*(?:[;\n]|$)`,
].join('|')
const ASKED = new RegExp(
  String.raw`(?:(?<asks>(?:${BEFORE_WORDS})(?:${HERE})?):? (?:(?:also|please) )*(?:that ${STATEMENT}|${NO_WORDS})|(?<politely>${PLEASE})${TELLS}:? ${STATEMENT}|(?<puts>${PLEASE}${PUTS}):? ${ONLY_READ})${NOT_REFUSED}(?<words>[^\n;“”„«»"]{2,80}?!?)(?=${ENDS_BEFORE})(?:${REASON}[^.!?,;\n]*?(?=,? (?:and|but) |[.!?,;\n]|$))?`,
  'giu',
)
/** Where words go on like this, nobody can be sure where they end. */
const UNSURE = new RegExp(
  String.raw`\b(?:${TEXT}|${FILM}|texts|letters|font|(?<!half )prices?|(?<!\bpersonal.*)name|logo|number|website|address|opening hours|dates?|same|music|seconds?|background|button|bigger|smaller|brighter|darker|lighter|shorter|longer|slower|faster|make|instead|because|so that)\b(?! (?:us|me|to)\b)|[,–-] ?(?:i|we|my|thats?|its?|this|so|if|as)\b`,
  'iu',
)

/** "We have a cat, can you add that" wants to see it. */
const STATES = new RegExp(
  String.raw`^(?!.*\b(?:have|has|got) (?:an?|some) [\p{L}-]+$)(?:${STATEMENT}|${ONLY_READ})`,
  'iu',
)
const GREETS = `(?:${anyOf('hi, hey, hello, ok, okay, oh, and, also, but, so, thanks, thank you, lovely, great, perfect, nice, btw, by the way, (?:i )?forgot to (?:say|mention)(?: that)?')}[ ,!.]+)*`
const POLITE = `(?:${anyOf('so, and, also, just, maybe, please, pls, (?:can|could|would|will) (?:you|u|we), (?:you|u) (?:can|could)')},? )`
/** "We bake on Sundays, can you mention that" tells the words first. */
const WORDS_FIRST = new RegExp(
  [
    String.raw`(?<=^|[.!?;\n]\s*)(?<greets>${GREETS})(?<words>(?!\s)[^\n.!?;:“”„«»"]{4,80}?)(?:\s*[,.;:!–-]+\s*${POLITE}*| ${POLITE}+)`,
    '(?:(?:write|mention|say|tell) (?:that|this|it)|(?<puts>(?:put|add|include) that))',
    `(?: ${anyOf('in, on, there, it, too, also, as well, somewhere, please, pls, thanks')})*`,
    // "First class is free, can you put that on a picture", but not "I knit scarves, can you put that in a video"
    String.raw`(?<film> (?:on|in) (?:an?|the) ${FILM}(?<=\b(?:free|sale|off|half price)\b.*)(?: for me)?)?(?=\s*(?:[.,!?\n]|$))`,
  ].join(''),
  'giu',
)
/** These speak of the thing itself, or wish for more than words. */
const NO_FACT = new RegExp(
  String.raw`^${anyOf('this, these, those, here, i, you, u, can, could, would, will, please, no, not, yes, tell, let, give')}\b|\b${anyOf('called, like, love, wants?, needs?, wish, (?:first|second|last|other) one, use, keep, show, change, remove, take, please, too, wrong, but, though')}\b`,
  'iu',
)

/** "Now 10 dollars", "they cost 45 instead of 49" and "20% off" change the price, or tell what is saved. */
const isOffer = (words: string) =>
  /^(?:[\s\d.,%'’]|\b(?:off|now|only|just|from|not|instead of|each|its?|s|they|re|is|are|was|were|costs?|for|the|price)\b)*$/i.test(
    rewriteMoney(words, () => ''),
  )

/** A telephone number, an address of mail or in the web, or "@fernandember" */
const CONTACT = String.raw`(?:${PHONE_NUMBER.source}|\S+@[\w-]+(?:\.[\w-]+)+|@[\w.]+\w|(?:[\w-]+\.)+\p{L}{2,}(?:\/\S*\w)?)`
/** "Put our phone number on it: 020 7946 0018" */
const ASKED_CONTACT = new RegExp(
  String.raw`(${PLEASE}(?:put|add|write|include|mention|say|show)|\bwith)(?: (?:the|my|our))?(?: [\p{L}-]+)? ${anyOf('number, phone, mobile, whatsapp, website, site, shop, e-?mail(?: address)?, address, insta(?:gram)?, handle')}((?: ${anyOf('on, in, under, below, at, it, there, the, end, bottom, top, please')})*)[:,]? (${CONTACT})`,
  'iu',
)
/** "Put Books & Beans on it" names a shop. */
const ASKED_NAME =
  /(?<=\b(?:[Pp]ut|[Aa]dd) )\p{Lu}[^\s,.;!?]*(?: (?:&|and|of|the|\p{Lu}[^\s,.;!?]*))+(?= (?:on (?:it|there)|at the (?:end|top|bottom))\b)/u

const capital = (words: string) =>
  words.replace(/^(?:dm\b|\p{L})/iu, (start) => start.toUpperCase())

/** Puts quotation marks around words in small letters, where it is sure that they shall stand on a picture. */
export const withAskedMarked = (text: string) =>
  text
    .replace(ASKED_CONTACT, '$1 “$3”$2')
    .replace(ASKED_NAME, '“$&”')
    .replace(WORDS_FIRST, (all: string, ...found) => {
      const { greets, words, puts, film = '' } = found.at(-1)
      if (UNSURE.test(words) || NO_FACT.test(words) || isOffer(words)) return all
      return puts && !film && !STATES.test(words) ? all : `${greets}add “${capital(words)}”${film}`
    })
    .replace(ASKED, (all: string, ...found) => {
      const { words, asks, puts, politely } = found.at(-1)
      if (UNSURE.test(words) || isOffer(words)) return all
      return `${asks ?? puts ?? `${politely}add`} “${capital(words)}”`
    })
