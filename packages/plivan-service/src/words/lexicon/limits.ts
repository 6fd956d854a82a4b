/*
 * What cannot be made here, and how people ask for it. `words/wordings.ts` explains how a wording
 * is written.
 */

/** Words for people and parts of the body, which a picture cannot show without a person. */
const OF_PERSON =
  'finger, fingers, wrist, wrists, arm, arms, shoulder, shoulders, neck, necks, lap, laps, somebody, someone'
const PEOPLE =
  'person, persons, people, human, humans, man, men, woman, women, lady, ladies, girl, girls, boy, boys, child, children, kid, kids, baby, babies, toddler, toddlers, teen, teens, teenager, teenagers, couple, couples, family, families, friend, friends, mum, mom, mother, dad, father, grandma, grandpa, grandmother, grandfather, daughter, son, wife, husband, bride, customer, customers, guest, guests, model, models, actor, actors, actress, actresses, influencer, influencers, celebrity, celebrities, barista, chef, waiter'
const ANIMALS =
  'dog, dogs, puppy, puppies, cat, cats, kitten, kittens, horse, horses, pet, pets, retriever, labrador, terrier, poodle, animal, animals, bird, birds, rabbit, rabbits'

export const LIMIT_LISTS = {
  ANIMALS,
  PEOPLE,
  OF_PERSON,
  LIVING: `hand, hands, ${OF_PERSON}, ${PEOPLE}, ${ANIMALS}`,
  /** Places that cannot be drawn. Only rooms can. */
  PLACES:
    'beach, sea, ocean, lake, river, forest, woods, mountain, mountains, snow, street, city, park, garden, café, cafés, cafe, cafes, restaurant, office, car, train, boat, desert, field, fields, meadow, grass, christmas tree, flowers, roses, balloons, fireplace, fireworks',
  WHICH: 'a, an, the, my, our, his, her, their, your, some, 1, 2, 3, one, two, three, real, happy',
  BESIDE:
    'in, on, under, around, beside, near, next to, with, held by, worn by, carried by, used by, opened by, shown by',
  NEAR: 'next to, beside, in front of, on top of',
  SHOW: 'show, showing, add, put, put in, include, draw, place, insert, can we have, could we have, want to see',
  PICTURE:
    'picture, pictures, photo, photos, image, images, video, videos, shot, shots, portrait, portraits',
  /** Actions that a picture can only show with a person. */
  DOES: 'holding, wearing, holds, wears, talking, speaking, telling, explaining, talks, speaks, explains, tells',
  /** "Sleeping on it" needs a person, but a "kids sleeping bag" is a thing. */
  ACTS: 'using, carrying, opening, walking, smiling, laughing, playing, drinking, eating, sitting, standing, running, dancing, sleeping, looking, reading, cooking, baking, working, singing, jumping, pouring, resting, relaxing, enjoying, wrapping, unwrapping, lighting, switching, uses, carries, opens',
  ON: 'it, them, a, an, the, my, our, this, that, in, on, at, with, from, out, up, over, next, beside, outside',
  /** Words that may follow a person, an animal or a place. A "dog collar" does not mean a dog. */
  END: 'in, on, at, and, or, who, that, with, by, near, next, beside, of, is, are, too, please, instead, also, outside, outdoors, while, over, under, there, here, around',
  /** Things that any picture can show with a product, and words that are not things. */
  USUAL:
    'price, logo, word, words, text, name, product, window, wall, other, others, video, picture',
  LANGUAGE:
    'spanish, german, french, italian, portuguese, dutch, swedish, norwegian, danish, finnish, polish, czech, greek, turkish, russian, ukrainian, hebrew, arabic, hindi, chinese, japanese, korean',
  TEXT: 'words, text, subtitles, captions, version, language',
  COLOUR: 'blue, red, green, yellow, black, white, pink, purple, orange, brown, grey, gray, beige',
  VOICE: 'voice, voices, voiceover, voiceovers, voice over, voice overs, narration, narrator',
  PRINT: 'poster, posters, flyer, flyers, leaflet, leaflets, brochure, brochures',
  WRITING:
    'e-mail, e-mails, email, emails, newsletter, newsletters, blog post, blog posts, article, articles, caption, captions, hashtags, press release',
  /** Words before a new thing that is asked for. */
  MAKE: 'make, making, design, create, draw, print, need, want, get, do, have, me, us, also, would like',
  REFUSE: 'no, not, without, any',
  /** Services that a shop may offer its customers. */
  GIVE: 'deliver, delivers, delivery, ship, ships, shipping, send, post, wrap, wraps, wrapping, engrave, engraving, repair, repairs, come, comes, include, included, return, returns, refill, refills, eat, buy',
} as const

/** Requests that cannot be met. `orders/limits.ts` has the answer to each. */
export const LIMITS = {
  /** What the operator wants to see next to the product. */
  seen: [
    'BESIDE LIVING/PLACES | ,/END/DOES',
    'BESIDE WHICH _* LIVING/PLACES | ,/END/DOES',
    'BESIDE me | ,/END',
    'my/our LIVING | should/must/can/to* be* in/on it/them/this',
    'my/our LIVING | should/must/can/to* be* in/on the* next/new* PICTURE/one',
    'in/on the palm of a/my/her/his/the hand',
    'LIVING | DOES/NEAR',
    'LIVING | ACTS ,/ON',
    "i/i'm | am/was/were* holding/wearing/carrying",
    'SHOW WHICH/_* LIVING | ,/END/DOES',
    'PICTURE of WHICH/_* PEOPLE/ANIMALS | ,/END/DOES',
    'NEAR a/an/the/my/some _* | ,/and/in/on/with/at/for/please/so/that',
  ],
  logo: [',/MAKE a/an/one/some/new* _* logo/logos | ,/for/with/please/and/too/instead'],
  print: [
    ',/MAKE/and a/an/#/some/more* _* PRINT | ,/of/for/with/and/please/that/to/too/as/instead',
  ],
  /**
   * "A video with captions" asks for words on the video, and so does one with "my phone number and
   * my email".
   */
  writing: [
    'write/need/want the/a/some* text/texts/copy for ?* WRITING/instagram/facebook/post/posts/website | ,',
    ',/MAKE/write/and me/us* a/an/#/some/the* _* WRITING | ,/of/for/with/and/please/that/to/too/about',
  ],
  voice: [
    'voiceover/voiceovers/narrated/narration/narrator/spoken',
    'voice over/overs',
    'out loud',
    'with/another/a/an/use a/an/my* _* voice',
  ],
  gif: ['gif/gifs'],
  free: ['for free', 'free of charge', 'a/one/another free video/picture/ad | ,/please/of/for'],
  carousel: ['carousel/carousels | ,/of/with/for/please/and/ad/ads/post/posts'],
  /** "In black leather" describes the product. */
  colour: ['in _* COLOUR | ,/and/please/instead/too/stripes/dots/checks'],
  /** "In Italian leather" names no language. */
  language: [
    'in/into LANGUAGE | ,/and/please/with/for/that/too/instead',
    'LANGUAGE | TEXT',
    'TEXT LANGUAGE | ,',
  ],
  /** Phrases that ask for nothing impossible. They cancel a limit that ends at the same word. */
  spared: [
    'REFUSE a/an* VOICE',
    'GIVE ?* for free',
    'GIVE ?* free of charge',
    'on the other hand',
    'in good hands',
    'bear with me',
    'share/shared/sharing/popular/hit/talk with WHICH/_* LIVING',
    // "For people looking for a gift", "for women who hold their phone in the train"
    'for WHICH/_* LIVING',
    'who ?* LIVING/PLACES',
    'my/our _ has/have/had a/an ?* LIVING/PLACES',
    'new/newest/latest/other/same model/models',
    'LIVING | tells/tell me/us',
    'NEAR a/an/the/my/some _* USUAL',
  ],
} as const
