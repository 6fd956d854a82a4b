import { LIMIT_LISTS } from './limits.ts'
import { OFFERS } from './offers.ts'

/* How people ask for words on a picture without putting them in quotation marks. */

const TEXT = 'text, words, line, caption, headline, title, slogan'
const FILM =
  'video, videos, vid, vids, film, films, clip, clips, reel, reels, picture, pictures, pic, pics, photo, photos, image, images, poster, posters, post, posts, ad, ads'

export const ASKED_LISTS = {
  WRITING: LIMIT_LISTS.WRITING,
  TEXT,
  FILM,
  IT: `it, they, them, both, one, first, second, third, other, last, ${TEXT}, ${FILM}`,
  MUST: 'should, must, shall, can, could, has to, have to, need to, needs to, to',
  CAN: 'can, could, will, would, make, make sure, have, let',
  ALSO: 'also, just, please, maybe, then',
  /** Words that can introduce a request. "We write" and "I always add" are not requests. */
  PLEASE:
    "and, also, please, pls, just, then, but, ok, okay, now, actually, maybe, lovely, great, i'd like to, i want to, we want to, can you, can u, could you, could u, would you, will you, should you, can we, could we, should we, can i, could i",
  PEOPLE: 'people, them, everyone, everybody, customers, my customers, our customers',
  /** Words that can begin a fact about the shop. */
  WE: "it's, its, they, they're, we, we're, it, i, you, there, there's, everything, every, each, all, our, my, the, this, these",
  IS: 'is, are, has, have, can, gets, get, comes, come, goes',
  /** Words that can only be meant as text on a picture. */
  DEAL: `${OFFERS.deal}, ${OFFERS.stocks}, free, vegan, sale, limited, coming soon, closing soon, opening soon, new in, sold out, back in, now open, now available, available, open`,
  WEEKDAY: OFFERS.weekday,
  FEAST: 'birthday, day, year, christmas, easter, holidays',
  MADE: 'made, handmade, homemade, baked, grown, brewed, roasted, sewn, printed, picked, poured',
  CALL: 'order, book, buy, shop, call, dm, message, text, visit',
  /** Other subjects that the rest of a request may turn to. */
  SUBJECT:
    'music, sound, price, top, bottom, middle, end, square, wide, tall, upright, portrait, landscape, second, seconds, sec, secs',
  LETTERS: 'letters, capitals, caps, bold, italics, font',
  DO: 'make, keep, put, use, add, show, leave, no, without, then, also, write, mention, change, can, could',
  CONTACT:
    'number, phone, mobile, whatsapp, website, site, shop, email, e-mail, mail, address, insta, instagram, handle',
  EVERYBODY:
    'people, customers, they, everyone, everybody, lots, many, most, some, i, we, my, this, its',
  SHOP: "we, we're, we've, we'll, i'm, our shop, the shop, my shop, our store, the store, our café, the café, our cafe, the cafe",
  NOW: 'now, also, just, finally, are, is, have, has, will, be, been, stay, staying, can, started, start',
  OPENS:
    'open, opens, opened, opening, closed, close, closing, shut, moved, move, moving, hiring, accept cards, accepting cards, take cards, taking cards, take bookings, taking bookings',
  GREETING:
    'hi, hey, hello, ok, okay, oh, and, also, but, so, thanks, thank you, lovely, great, perfect, nice, btw, by the way, forgot to say, forgot to mention, i forgot to say, i forgot to mention, that',
  THERE:
    'in, on, there, it, too, also, as well, somewhere, please, pls, thanks, on a picture, on the picture, for me, at the end, at the bottom, at the top',
} as const

export const ASKED_WORDS = {
  /** After these phrases, any words are meant for the picture. */
  told: [
    'IT MUST ALSO* say/mention',
    'CAN the/my/our* IT IT* ALSO* say/says/mention/mentions',
    'FILM/TEXT/one ?* that says | ? ?',
    'FILM/TEXT/one ?* saying | ? ?',
    ',/PLEASE ALSO* say/mention ALSO*',
    // "Write hashtags too" asks for texts that are not on the picture.
    ',/PLEASE ALSO* write ALSO* ! ALSO* WRITING ,/for/too/please',
    'TEXT : | ? ?',
    ',/PLEASE change the/my/our* TEXT to say/read* | _ ? ?',
  ],
  /** After these phrases, a capital letter begins the words for the picture. */
  beforeCapital: [
    'say/says/saying :*',
    'it/that/which reads',
    'should/must read',
    'end/ends/ending it* with',
    'TEXT should* be/is* :*',
    'TEXT to | ? ?',
  ],
  /** "End with Olea’s logo" asks for the logo. */
  logo: ['? _* logo ,'],
  /** Words that refer to text for the picture without being that text. */
  notShown: [
    'it/them/this/that/these/those/so/something/anything/nothing/what/whatever/how/when/where/why/who/which/if/me/us/about/to/in/on/at/of/as/by/for/from/with/their/its/some/any/more/less/lower/higher/was/yes',
    'a/an/the/our/my/your ? ?* ,',
    '# sec/secs/second/seconds/min/minutes',
  ],
  /** Phrases that introduce a fact about the shop, as in "add that we ship worldwide". */
  stated: [
    ',/PLEASE ALSO* add/put/include also* a/an* TEXT* that',
    ',/PLEASE ALSO* tell/let PEOPLE know* that*',
    ',/PLEASE ALSO* say/write/mention ALSO* that',
    'IT MUST ALSO* say/mention that',
  ],
  statement: ['WE', '_ _* IS', 'last day/days/orders ?* IS'],
  /** Phrases before words that can only be text, as in "add free shipping". */
  added: [',/PLEASE ALSO* add/put/include some/a/an* TEXT* like*'],
  onlyRead: [
    'DEAL',
    '_ and* _* free',
    'happy/merry _* FEAST',
    'hand/freshly/locally* MADE in/by/with/for/from/every',
    'CALL now/today/online/early/by/before/us/me/for/your',
    'only/just* # _* left/guarantee/warranty',
    'buy #/one',
    'WEEKDAY #/only/and/to/till/until/from/at',
  ],
  /** In "We bake on Sundays, can you mention that", the words for the picture come first. */
  mentionThat: [
    ',/PLEASE ,* PLEASE* write/mention/say/tell that/this/it THERE* | ,',
    ',/PLEASE ,* PLEASE* put/add/include that THERE* | ,/of',
    ',/PLEASE ,* PLEASE* make/do/create a/an/one FILM that says that/this',
  ],
  /**
   * "We're open on Sundays now, can I get a picture for that?" asks for the news on the picture.
   */
  filmForThat: [',/PLEASE ,* ?* a/an/one FILM/story for/about that/this/it THERE* | ,'],
  /**
   * News that customers have to know. "We ship lamps now" and "we have a new mug" are about
   * products.
   */
  news: ['SHOP NOW* OPENS ! a/an/the/our/my'],
  greeting: ['GREETING/,*'],
  /** Words that never begin a fact about the shop. */
  noFact: [
    'this/these/those/here/i/you/u/can/could/would/will/please/no/not/yes/tell/let/give',
    'WE have/has/got a/some _ ,',
  ],
  /** The words for the picture end before these phrases, because the request continues. */
  goesOn: [
    ',* please/pls/thanks/thx/cheers/instead',
    ',* thank you',
    ',* too | ,/and/but/please',
    ',* and/but DO',
    ',* in/with* _* LETTERS',
    ', in* big/large/huge/bold ,',
    ', and/but/with/without/in/at/on* a/an/the/no/some/#* _* SUBJECT',
    'on/in/under/below/above/over/to the/my/our/a* it/them/there/both/TEXT/FILM',
    ',* and* the* IT* IT should/must/shall',
    ', the* others/other/rest/it not/without/no/as/are/is',
    'for my/our',
    ',* bc/cuz/cos/coz',
    ",* because/cause/since/as that's/EVERYBODY",
    ', otherwise/or',
    ', i/we forgot/told/mean',
    ',* somewhere',
    ',* from now on',
    ',* on/in each/all/both',
    ',* on/in the* first/second/third/last/other/middle one/picture/photo/video/film',
    ', in* whatever/any',
    ', our/my _* has/had/is/was',
    ',* so EVERYBODY can/will* know/knows/see/sees/notice',
  ],
  /** In these phrases, "on it" does not end the words for the picture. */
  goesWith: ['ring/name/dance/sleep/count/bet on it'],
  /** Words that leave unclear where the text for the picture ends. */
  unsure: [
    'TEXT/FILM/LETTERS/name/logo/number/website/address/dates/date/same/music/seconds/background/button',
    'the/new/no price',
    'bigger/smaller/brighter/darker/lighter/shorter/longer/slower/faster/make/instead/because/should/must',
    ", i/we/my/that's/it's/its/this/so/if/as",
  ],
  /** A text of only these is a price, and not words for the picture: "Now $10" */
  ofPrice: [
    "#/,/off/now/only/just/from/not/instead/of/each/it's/its/they/they're/is/are/was/were/cost/costs/for/the/price",
  ],
  contact: ['put/add/write/include/mention/say/show/with the/my/our* _* CONTACT THERE* :*'],
} as const
