import { plainWords } from '@plivan/contract/plain-words.ts'

interface HowTo {
  about: RegExp
  /**
   * Matches orders such as "Post my video". A chat cannot carry them out, and must not make a new
   * video instead.
   */
  orders?: RegExp
  text: string
  /** The ids of the screens that the answer refers to. */
  screens: string[]
}

const HOW = '(?:(?:how|where) (?:do|can|could|should|would) (?:i|we)|how to)'
const FILES = '(?:videos?|reels?|pictures?|photos?|images?|files?)'
const OWN = '(?:(?:an?|1|my|our|own|new|first|more|some|the) )*'
/** Matches "Make a video", but not "make my ads profitable". */
const NEW = '(?:(?:an?|1|new|first|more|some|(?:my|our) (?:first|own)) )*'
const ENDS = String.raw`(?=\W*$|[,.;!?]| (?:of|for|from|with|about|in|and|like|here|now|please)\b)`
const MADE = `${OWN}(?:${FILES}|it|them|this|these)\\b`

/** Matches "Can I post it on Instagram?" but not the order "Can we post it with 20% off?" */
const whether = (does: string) =>
  String.raw`can (?:i|we) (?:${does}) ${MADE}(?: (?:on|to|from) [a-z ]+)?\W*$`

/**
 * Matches "Can I run this as a Facebook ad? What would that cost?" Another question may follow, but
 * not an order.
 */
const AS_AD = String.raw`as (?:an?|1|my|our) (?:(?:facebook|instagram|meta|paid) )?ads?(?: (?:on|to) (?:instagram|facebook|meta)(?: (?:and|or) (?:instagram|facebook))?)?(?: for (?:me|us))?\W*(?:(?:and )?(?:what|how)\b[^.!?]*\W*)?$`

/** Excludes orders such as "I lost my video, make a new one". */
const NO_ORDER = String.raw`\b(?!.*\b(?:make|create|new|another)\b)`

/** The question must begin the message: "A video of how to make pictures" is an order. */
const asks = (...ways: string[]) =>
  new RegExp(
    String.raw`^\W*(?:(?:hi|hello|hey|ok|so|and|but|please|sorry|thanks|thank you|great|nice|perfect|(?:(?:can|could) you )?tell me)\b\W*)*(?:${ways.join('|')})`,
  )

/**
 * Excludes messages that also order something new, such as "Turn off my mug ad and make a new one".
 */
const orders = (...ways: string[]) =>
  asks(
    String.raw`(?:(?:(?:can|could) you|i (?:want|need|would like) to|i'd like to) (?:please )?)?(?!.*\b(?:make|create|need|want)\b)(?:${ways.join('|')})`,
  )

/** Matches existing ads, such as "my mug ad", but not "my mug in an ad", which is a new one. */
const THERE = String.raw`(?:all|both|the|my|our|this|that|these|those)(?: (?!(?:an?|1|and|for|in|into|of|on|to|with)\b)[^\s.,:;!?]+){0,3}`
const RUNNING = String.raw`${THERE} (?:ads?|campaigns?)\b(?!'| (?:music|sound)\b)`
const READY = String.raw`(?:it|them|this|these|${THERE} (?:${FILES}|ads?))`

/** Questions of new users, who need directions, not figures or ideas. */
const ANSWERS: readonly HowTo[] = [
  {
    about: asks(
      String.raw`how (?:do|can|could|should|would|to)\b(?: i| we)? (?:make|create|order|get) ${NEW}(?:${FILES}|ads?)${ENDS}`,
      String.raw`how does (?:it|this|that)(?: all)? work\b`,
      String.raw`what(?: is|'s) this (?:app|application|program)\b`,
    ),
    text: 'Say in a chat what to make, such as “A video of my mug”. You see the plan and its price first, and nothing is made before you approve it.',
    screens: ['chats'],
  },
  {
    about: asks(
      String.raw`${HOW} (?:pause|stop|switch|turn)\b(?!.*\b(?:music|los\w+|wast\w+|from|into)\b).*\b(?:ads?|campaigns?)\b(?! (?:accounts?|notifications?|e-?mails?)\b)`,
    ),
    orders: orders(
      `(?:pause|stop|(?:turn|switch) (?:off|on)) ${RUNNING}`,
      String.raw`(?:turn|switch) ${RUNNING} (?:back )?(?:off|on)\b`,
    ),
    text: 'Open the campaign and its ad set in Campaigns. Each ad is switched on and off there, and a whole campaign in Ads Manager.',
    screens: ['campaigns'],
  },
  {
    about: asks(
      String.raw`${HOW} (?:post|publish|share|advertise) (?:${MADE}|${OWN}ads?\b)(?! with\b)`,
      whether('post|publish|share|advertise'),
      String.raw`(?:can|could|should) (?:i|we) (?:run|use) ${READY} ${AS_AD}`,
      String.raw`${HOW} (?:put|show|upload|get)\b.*\b(?:instagram|facebook|meta)\b`,
      String.raw`${HOW} (?:put|add|upload|use) ${MADE} .*\b(?:ads?|campaigns?)\b`,
    ),
    orders: orders(
      String.raw`(?:publish|post) ${READY}(?: (?:on|to) (?:instagram|facebook|meta))?\W*$`,
      String.raw`(?:put|add|upload) ${READY} (?:on|to) (?:instagram|facebook|meta)\W*$`,
      String.raw`(?:run|use) ${READY} ${AS_AD}`,
      String.raw`(?:put|add|upload) ${READY} (?:in|into|to) (?:an?|1|the|my|our|this) (?:[^\s.,:;!?]+ )?campaign\b`,
    ),
    text: 'Select it in the Library and press “Upload to a campaign”, which takes no credits. Meta shows it once you switch the ad on in Campaigns, and bills you for that.',
    screens: ['library', 'campaigns'],
  },
  {
    about: asks(
      String.raw`where(?: is|'s| are) ${OWN}${FILES}\b`,
      String.raw`${HOW} (?:find|download|save) ${MADE}`,
      String.raw`${HOW} get ${MADE}(?=\W*$| (?:on|onto|to|for) )`,
      whether('download|save'),
      String.raw`i (?:have |accidentally )*(?:lost|deleted|can't find|cannot find) ${OWN}${FILES}${NO_ORDER}`,
      String.raw`${OWN}${FILES} (?:is|are) gone${NO_ORDER}`,
    ),
    text: 'Everything that was made is in your Library. Select it there and press “Download” to keep it on your computer.',
    screens: ['library'],
  },
  {
    about: asks(String.raw`${HOW} delete (?:${MADE}|${OWN}chats?\b)`, whether('delete')),
    text: 'Open its chat, press the three dots at the top and choose “Archive”. Its files leave the Library with it, and you can restore both. What you imported yourself has no chat, and stays in the Library.',
    screens: ['chats'],
  },
  {
    about: asks(String.raw`${HOW} (?:upload|import|add|use) ${OWN}${FILES}\b`),
    text: 'Press the plus where you write in a chat, and your photo goes along with your words. Finished videos and pictures of your own come into the Library with “Import”.',
    screens: ['chats', 'library'],
  },
]

/** Returns the answer to a question about how to do something in the application. */
export function howTo(text: string) {
  const words = plainWords(text)
  return ANSWERS.find(({ about }) => about.test(words))
}

/**
 * Says where to do something that was ordered in a chat but cannot be done there. Not used by the
 * assistant, which can prepare some of these things itself.
 */
export function redirectFromChat(text: string) {
  const words = plainWords(text)
  const way = ANSWERS.find(({ orders }) => orders?.test(words))
  return way && `I cannot do that in a chat. ${way.text}`
}
