import { anyOf, endOr, firstNamed } from '@plivan/contract/word-patterns.ts'
import { withoutQuotes } from './quotes.ts'

const HANDS = 'hands?, palms?, fingers?, wrists?, arms?, shoulders?, necks?, laps?'
/** "Our new model" is a product. */
const MODELS = String.raw`(?<!\b${anyOf('new, newest, latest, other, same')} )models?`
const PEOPLE = `persons?, people, humans?, man, men, woman, women, lady, ladies, girls?, boys?, child, children, kids?, baby, babies, toddlers?, teens?, teenagers?, couples?, family, families, friends?, mum, mom, mother, dad, father, grandma, grandpa, grandmother, grandfather, daughter, son, wife, husband, bride, customers?, guests?, ${MODELS}, actors?, actress, actresses, influencers?, celebrity, celebrities, somebody, someone`
const ANIMALS = 'dogs?, puppy, puppies, cats?, kittens?, horses?, pets?, animals?, birds?, rabbits?'
/** Rooms are drawn, and these are not. */
const PLACES =
  'beach, sea, ocean, lake, river, forest, woods, mountains?, snow, street, city, park, garden, cafés?, cafes?, restaurant, office, car, train, boat, desert, fields?, meadow, grass, christmas tree, flowers, roses, balloons, fireplace, fireworks'

const LIVING = anyOf(`${HANDS}, ${PEOPLE}, ${ANIMALS}`)

/** Somebody "sleeping on it" is seen, and a "kids sleeping bag" is a thing. */
const ACTS = `${anyOf('using, carrying, opening, walking, smiling, laughing, playing, drinking, eating, sitting, standing, running, dancing, sleeping, looking, reading, cooking, baking, working, singing, jumping, resting, relaxing, enjoying, wrapping, unwrapping, uses, carries, opens')}${endOr('it, them, an?, the, my, our, this, that, in, on, at, with, from, out, up, over, next, beside, outside')}`
/** "My friend tells me that it is too dark" wants to see no friend. */
const TALKS =
  'talking, speaking, telling, explaining, talks, speaks, explains, tells(?! (?:me|us)\\b)'
const DOES = anyOf(`holding, wearing, holds, wears, ${TALKS}, ${ACTS}`)

/** Up to three words, such as "smiling young ". */
const ADJECTIVES = String.raw`(?:(?!${anyOf('for, of, to, from, that, who, and, or, like, as, at, by, in, on, with, about, made')}\b)[\w’'-]+ ){0,3}`
/** "a smiling young ", "my mother’s " or nothing */
const WHICH = String.raw`(?:${anyOf(String.raw`an?, the, my, our, his, her, their, your, some, one, two, three, real, happy, \w+['’]s`)} ${ADJECTIVES})?`
/** A "dog collar" is no dog, so that only these words may follow. */
const END = endOr(
  `${DOES}, in, on, at, and, or, who, that, with, by, near, next, beside, of, is, are, too, please, instead, also, outside, outdoors, while, over, under, there, here`,
)

const BESIDE = anyOf(
  `in, on, under, around, beside, near, next to, with, ${anyOf('held, worn, carried, used, opened, shown')} by`,
)
const SHOW = anyOf('show, showing, add, put, include, draw, place, insert')
const PICTURE = anyOf('pictures?, photos?, images?, videos?, shots?, portraits?')
/** These stand beside a product in any picture, or are no thing at all. */
const USUAL = anyOf('price, logo, words?, text, name, product, window, wall, others?')

/** The ways in which somebody asks to see something beside the product. */
const SEEN = [
  // "in a hand", "on a model", "held by a child"
  String.raw`\b${BESIDE} ${WHICH}(${LIVING}|${anyOf(PLACES)}|(?<=\b(?:on|by|to|with|near|around|beside) )me)${END}`,
  // "a woman wearing it", but not "for a woman wearing it"
  String.raw`(?<!\bfor ${ADJECTIVES})\b(${LIVING}) ${DOES}\b`,
  // "as if I were wearing it"
  String.raw`\b(I)(?:['’]m| am| was| were)? ${anyOf('holding, wearing, carrying')}\b`,
  // "put a hand in it"
  String.raw`\b${SHOW} (?:in )?${WHICH}(${LIVING})${END}`,
  // "a picture of my dog"
  String.raw`\b${PICTURE} of ${WHICH}(${anyOf(`${PEOPLE}, ${ANIMALS}`)})${END}`,
  // "next to a coffee cup"
  String.raw`\b${anyOf('next to, beside, in front of, on top of')} (?:an?|the|my|some) (?!${USUAL}\b)((?:[\w-]+ ){0,2}?[\w-]+)${endOr('and, in, on, with, at, for, please, so, that')}`,
].map((pattern) => new RegExp(pattern, 'i'))

/** Words that name hands and people, and want to see neither. */
const SAYINGS =
  /\bon the other hand\b|\bin good hands\b|\b(?:share|shared|sharing|popular|hit|talk) with\b/gi
/** "For women who hold their phone in the train" tells of the audience. */
const AUDIENCE = / who\b[^,.;!?\n]*/gi

/** The person, animal or place that a request wants to see beside the product, such as "hand". */
export function cannotDraw(request: string) {
  const scene = withoutQuotes(request).replace(AUDIENCE, '').replace(SAYINGS, '')
  const named = firstNamed(SEEN, scene)?.toLowerCase()
  return named && wholeOf(named)
}

const ALONE = new RegExp(`^(?:${LIVING}|${anyOf(PLACES)})$`, 'i')

/** Such as "dog" and "garden", which mean no dog biscuits and no garden balm. */
export const isPersonOrPlace = (words: string) => ALONE.test(words)

const PARTS_OF_PERSON = new RegExp(
  `^${anyOf('fingers?, wrists?, arms?, shoulders?, necks?, laps?, somebody, someone, me, i')}$`,
)

/** Nobody has a wrist without its person. */
function wholeOf(named: string) {
  if (/^palms?$/.test(named)) return 'hand'
  return PARTS_OF_PERSON.test(named) ? 'person' : named
}

/** Said before it costs anything. */
export const withoutThing = (thing: string, hasPhoto: boolean) =>
  hasPhoto
    ? `I cannot add the ${thing}. You will see what is on your photo.`
    : `I cannot add the ${thing}, so you will see the product alone. A photo with the ${thing} in it would do.`
