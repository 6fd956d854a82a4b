import { ASKED_LISTS, ASKED_WORDS } from './asked-words.ts'

/*
 * Phrases that say something as a whole, by subject. `words/sayings.ts` checks whether a text says
 * one of these, and `words/wordings.ts` explains how one is written.
 */

export const SAYING_LISTS = {
  ...ASKED_LISTS,
  PHOTO: 'photo, picture, pic, image',
  THIS: 'this, that, these, a, an, the, my, our, another, new, newer, other, attached',
  THING:
    'video, videos, film, films, clip, clips, picture, pictures, ad, ads, thing, things, one, ones',
  ABOUT: 'something about, how about, what about, it should be about, it to be about',
  NOT: "don't, can't, won't, haven't, hasn't, isn't, aren't, didn't, doesn't, wouldn't, shouldn't",
  FOREIGN:
    'der, das, und, ein, eine, mit, für, mein, meine, el, un, una, con, para, mi, le, les, une, avec, pour, mon, ma, uno, per, il',
  HESITATES: 'oh, ah, uh, um, hm, hmm, well, wait, sorry, ok, okay, but, and, then, actually',
  PLANNED:
    'it, this, that, all, everything, please, the plan, this plan, the order, my order, the whole thing',
  NO: 'no, nope, on second thought, on second thoughts',
  NEVER_MIND:
    'never mind, nevermind, forget it, forget that, forget about it, scrap that, better not, rather not',
  THINKS: 'says, thinks, finds, said, thought, found, wants, prefers',
  STAYS:
    'as it is, as it was, as they are, as is, like it is, like it was, like this, like that, this way, so, then, please, alone',
  FINE: 'fine, good, great, ok, okay, nice, better, perfect, lovely',
  BUSINESS:
    'numbers, figures, results, sales, revenue, spend, spent, orders, clicks, roas, report, how',
} as const

export const SAYINGS = {
  /* About a result */

  /** "I like the one with the price" picks a result, and changes none. */
  pricedOne: ['the one/version with the price', 'look/looks _ with the price'],
  /**
   * A result keeps its price when the shop's price changes, so the operator has to name the new
   * one.
   */
  newPrice: ['new/right/current/latest price', 'change/update the price'],
  /** An earlier version */
  back: [
    'back to',
    'go back',
    'undo/revert/restore',
    'the original',
    'old one',
    'first/old/original/previous/earlier version',
    'version before',
  ],
  makes: ['make/redo'],
  /** "Another idea, please", "try something else" */
  otherIdea: [
    'another/other/different/new idea/ideas/concept/concepts',
    'NOT like/love the/this/that/its* idea/ideas/concept/concepts',
    'something/anything else/different',
  ],
  /**
   * "The text says Closer twice" describes a result, and "make sure it says Free returns" asks for
   * a change.
   */
  tellsWhatIs: [
    ',/and/but/because it/he/she still/just/only/now/also* says',
    'the/this/my/our _ that/which* still/just/only/now/also* says',
  ],
  /** "Other words on screen: “Book now” at the end" contains the new words. */
  wordsFollow: ['words on* screen* :', 'words on* screen* \n'],
  puts: ['put/add/show/write/print'],
  /** "Leave the size out, it need not say that" */
  mustSay: ['say'],
  /** "Brighter, for our sale this weekend" gives a reason, and asks for no offer. */
  forSale: ['for ?* sale on/this/today/tomorrow'],

  /* About what was said just before */

  /**
   * "Brighter. No, leave it", "forget it", "actually no, it's fine like this", but not "the second
   * is fine, leave it"
   */
  takesBack: [
    ', HESITATES/NO/,* NEVER_MIND ,',
    ', HESITATES/,* NO/actually NO/HESITATES/,* leave/keep it/this/that/them/all/everything STAYS* ,',
    ', HESITATES/,* NO NO/HESITATES/,* the/it/this/that/they/all/everything/on/music/text/price ?* is/are/looks/look FINE STAYS* ,',
    ", HESITATES/,* NO/actually NO/HESITATES/,* it/this/that/they/it's/that's/they're is/are* FINE STAYS* ,",
  ],
  /** "My wife finds it too dark, but I like it" */
  overrules: [
    ', ?* THINKS ?* ,* but/though i like/love it ?* ,',
    ", ?* THINKS ?* ,* but* i don't/disagree ,",
  ],

  /* About a whole order */

  cancel: [', HESITATES* cancel/stop/forget PLANNED* ,'],
  startOver: ['start over ! with/on'],
  /**
   * "The same for the lamp" keeps the words, the offer and the length of the mug's video. "A
   * shorter one too" also asks for the same.
   */
  same: [
    'same #* THING* ,* but* for/as/with/of/in/at',
    'do the same',
    'shorter/longer one too',
    'version',
  ],
  /** Words that can change the meaning of all others. */
  turning: ['if/unless/whether/or/except/than/later/credit/credits/delete/cancel/stop/upload'],
  /** "Not on the pictures", "off the first one" */
  ofSome: ['pictures/photos/images', 'of/on/in/from the _* one'],
  /** Phrases that ask for text on a picture, which should be in quotation marks. */
  wantsWords: [
    'say/says/saying/write/written/word/words/line/lines/text/headline/slogan/caption',
    'order by/before',
    'ends on/today/tomorrow/this',
    'until/till ! the/it',
    '# for #',
  ],

  /**
   * "We do tattoos now, can I get a picture for that?" does not say which words the picture should
   * show.
   */
  filmForThat: ASKED_WORDS.filmForThat,

  /* About an offer */

  /**
   * "24-hour sale" and "Free shipping" are words for a picture, whereas "Cosy kitchen" describes
   * what to show.
   */
  offers: [
    'sale/sales/offer/offers/deal/deals/discount/discounts/free/save',
    '# off',
    '# for only* #',
  ],
  /** "100% cotton" saves nothing. */
  saved: ['# | off/discount/less/cheaper/reduction', 'save/saves you* #'],
  /** "Free shipping over $50", "3 for £15" and "Was $45" do not say what one costs now. */
  otherSum: ['over/above/under/was #', '# for only* #'],
  /** Words after which a day says how long an offer lasts, unlike "this weekend". */
  lasts: ['until/till/only/just/in/order/ends/sale/offer', 'on offer'],

  /* About a rule for all ads */

  forbids: ["no/not/never/without/avoid/don't", 'do not'],

  /* In another language than English */

  foreign: ['FOREIGN ?* FOREIGN'],
  english: ['a/an/the/of/my/our/with/for/and/make'],

  /* About a picture that comes with a message */

  /**
   * The picture shows the product: "use this photo", "here is a better one", "and this is the lamp"
   */
  photo: [
    'use/take/with THIS THIS* PHOTO ! is/of/as _* logo',
    'new/better PHOTO',
    'is another PHOTO',
    'better one',
    'PHOTO with/to this one',
    'PHOTO ?* use this one',
    'this/here is the/my/our ! _* logo/one',
  ],
  /** "Without my photo", "with the photo from the shop" */
  shopPhoto: ['without THIS PHOTO', 'PHOTO from the/my/our shop/store'],
  /** The picture is only an example of how something should look: "as in this picture" */
  model: [
    'as/like this/that/in/on',
    'as/like the _* PHOTO',
    'example/inspiration',
    'style of THIS',
  ],
  wouldLike: ["i/we/would/i'd/we'd like this/that/in/on/the"],
  /**
   * The picture shows "this", which is ordered beside something else: "a video of this and one of
   * the lamp", "now one of this"
   */
  thisToo: [
    'this/these | for* #* and/& one/a/an/the/my/our/#',
    'this/these | , one/# of',
    'and/now/also one/a/an/#* _* of/for* this/these | ,/and/for/too/with/please',
    ', one/# of this/these | ,',
  ],
  /** More than one thing is ordered: "my scarf and one of the lamp", "the mug and the lamp" */
  andOneOf: [
    'and/plus/also also* one/a/an/# _* of | ?',
    ', one/# of | ?',
    'of/, the/my/our _* and the | _',
  ],
  /** "Can you add our logo?", but not "our logo mug" */
  logo: ['logo ! _', 'logo too/here/now/please/instead/again/attached/missing'],

  /* In answers */

  /** "I have none", "no logo please", "later" */
  no: ['no/none/not/skip/later/tomorrow/without/nope', 'NOT'],
  refuses: ['no/not/leave'],
  /** "Both" does not mean all of three. */
  both: ['both'],
  /** "Show it on a bike" and "Could it be about reading?" are not words for a film. */
  tellsHow: [
    "please/show/make/use/put/let/let's/film/have/start/with/in/on/at/as/like/no/a/an/the/can/could/would",
    'maybe/perhaps/something/anything/about/all/both',
    'is it possible',
    'add #',
    'add the/our/my price/logo',
    "i do* not/don't like/want",
    'not these',
    'not the first/second/third/last',
    'it should/must',
    'this/that one/idea',
    "i/i'd want/like/would/need/think",
  ],
  /** "Add confetti" may be an instruction, but "Add light to your evening" is an idea for a film. */
  mayTellHow: ['just/also/and* add/include/remove', 'just/also/and* leave ?* out'],
  /**
   * "Thank you! Maybe something about Monday mornings", but not "Hello! We are open again" and
   * "Maybe funny"
   */
  beforeIdea: [
    'ok/okay/hm/hmm ,',
    'hi again ,',
    'great , | great/ok/okay/thanks .',
    'great/ok/okay/thanks .',
    'thank you .',
    'hi/hello/hey . | maybe/perhaps* ABOUT',
    'maybe/perhaps | ABOUT',
    'my/the own* idea is/: to*',
    "i'd/i* would/want* like* ABOUT",
  ],
  afterIdea: [',* please .', ', thanks .', ', thank you .'],

  /* In questions */

  cost: [
    'cost/costs/price/prices/credits/expensive/cheaper',
    'how much ! longer/time',
    'is it/this free',
    'have to pay',
    'be charged',
    'did/do i/we pay',
    'what i/we paid',
    'my/our balance',
  ],

  /** "How many credits do I have left?" */
  balance: [
    'credit/credits ?* left/have/remain/remaining/got',
    'enough credit/credits',
    'left of my/our credits',
    'my/our balance',
  ],
  /** "Does it show the price?" asks for no credits. */
  priceShown: [
    'show/shows/say/says/see/has ?* price/prices',
    'price/prices be* in/on it/the/there',
  ],

  /**
   * "Would a video work better?" and "would a picture be cheaper?" are questions, and order nothing
   * yet.
   */
  advice: [
    'would a/an ?* better/cheaper/cost/costs',
    'do you think a/an/people ?* better/prefer/prefers',
  ],
  /** "Do you do pictures? I need one for my page" */
  thenNeeds: ["? . so/and/but* i/we/i'd/we'd would* like/need/want ! to know"],

  why: ['why/idea/ideas/thought/thoughts/thinking/concept/concepts/story/meaning/mean/means'],
  /** "How long is it?" asks for the length of a film. */
  whenDone: ['when/ready', 'how much longer', 'how long will/does/until/till'],
  /** "When will it be ready?", unlike "when does my trial end?" */
  ofNext: ['it/that/this/they/them/video/videos/picture/pictures/version/ready'],
  /** "So it is 15 seconds?" and "You made it slower?" */
  whether: ["is/are/has/have/will/cost/costs/stay/stays/made/think/it's/this's/that's"],
  whatNext: [
    'should/can/do/must i do/start/begin with* next/now/first/today* .',
    "what/what's is* next",
    'to do',
    'wait/waits/waiting',
    'need/needs me',
  ],
  business: ['BUSINESS'],
  ads: ['ad/ads/campaign/campaigns/click/clicks'],
  /**
   * "What did this cost?", "How much is a change?" and "Why so expensive?" ask about the chat
   * itself.
   */
  ofChat: ["this/that/it/it's/that's/change/changes/expensive/pay/paid/charged"],
  spent: ['spend/spent'],
  /**
   * "Will the price be on these?" does not ask for the figures of the ads, which are only about the
   * past.
   */
  ahead: [', will the/my/our/it/they/this/these/that/there'],
  howItDid: ['how did the/my/our/this/that* _ ?* do'],
} as const
