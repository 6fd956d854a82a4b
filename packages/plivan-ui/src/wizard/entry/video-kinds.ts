export interface VideoKind {
  id: string
  name: string
  /** The singular and plural, for texts such as "2 gift reactions". */
  nouns: readonly [one: string, many: string]
  /** The setting or the light, in a few words. */
  look: string
  /** Whether a voice speaks the script. If not, its lines are written on the picture. */
  sound: 'talk' | 'none'
  /** The line below the name. */
  short: string
  /** What happens in the video. The service writes scripts from this. */
  what: string
}

const VIDEO_KINDS: readonly VideoKind[] = [
  {
    id: 'hold-talk',
    name: 'Hold and talk',
    nouns: ['talk to camera', 'talks to camera'],
    look: 'Kitchen table',
    sound: 'talk',
    short: 'Someone holds it and talks',
    what: 'Somebody holds the product close to the camera and tells a friend about it.',
  },
  {
    id: 'tilt',
    name: 'Tilt',
    nouns: ['tilt', 'tilts'],
    look: 'Window light',
    sound: 'none',
    short: 'Tilted to catch the light',
    what: 'The product is tilted slowly in daylight, so that its surface comes alive.',
  },
  {
    id: 'macro',
    name: 'Close-up',
    nouns: ['close-up', 'close-ups'],
    look: 'Very close, soft light',
    sound: 'none',
    short: 'Slow close-up, no people',
    what: 'A slow close-up of the material without people. The whole product comes last.',
  },
  {
    id: 'making-of',
    name: 'Making-of',
    nouns: ['making-of', 'making-ofs'],
    look: 'The workshop',
    sound: 'talk',
    short: 'How it gets made',
    what: 'The steps in which the product is made, told by whoever makes it.',
  },
  {
    id: 'scale',
    name: 'True size',
    nouns: ['size check', 'size checks'],
    look: 'Beside everyday things',
    sound: 'none',
    short: 'Shows how big it really is',
    what: 'The product stands beside things that everybody owns, so that its size is clear.',
  },
  {
    id: 'in-use',
    name: 'In use',
    nouns: ['scene in use', 'scenes in use'],
    look: 'At home, daylight',
    sound: 'talk',
    short: 'Used in real life',
    what: 'Somebody uses the product where it belongs, without posing.',
  },
  {
    id: 'touch',
    name: 'Touch',
    nouns: ['touch', 'touches'],
    look: 'Hands only',
    sound: 'none',
    short: 'Hands feel the surface',
    what: 'Hands run over the material, turn it and put it down. Every sound is heard.',
  },
  {
    id: 'gift-reaction',
    name: 'Gift reaction',
    nouns: ['gift reaction', 'gift reactions'],
    look: 'Living room',
    sound: 'talk',
    short: 'Someone opens it as a gift',
    what: 'Somebody opens the product as a gift. The camera stays on the face.',
  },
  {
    id: 'first-look',
    name: 'First look',
    nouns: ['first look', 'first looks'],
    look: 'Hall table, the parcel',
    sound: 'talk',
    short: 'Out of the box, first reaction',
    what: 'The parcel has just come. Somebody opens it and says what they think.',
  },
  {
    id: 'photo-product',
    name: 'From your photo',
    nouns: ['photo story', 'photo stories'],
    look: 'A phone, then the piece',
    sound: 'talk',
    short: 'A photo becomes the product',
    what: 'A photo on a phone dissolves into the finished product that shows it.',
  },
  {
    id: 'flip',
    name: 'Flip through',
    nouns: ['flip-through', 'flip-throughs'],
    look: 'Desk, from above',
    sound: 'none',
    short: 'Open it and turn the pages',
    what: 'The product is opened and leafed through from above, at an even pace.',
  },
  {
    id: 'likeness',
    name: 'Likeness',
    nouns: ['likeness', 'likenesses'],
    look: 'Side by side',
    sound: 'talk',
    short: 'The real one next to the piece',
    what: 'The model, a person, a pet or a place, is seen next to the piece made of it.',
  },
  {
    id: 'comment-reply',
    name: 'Comment reply',
    nouns: ['comment reply', 'comment replies'],
    look: 'A comment on the screen',
    sound: 'talk',
    short: 'Answers a real comment',
    what: 'A real comment stands on the screen, and somebody answers it with the product in hand.',
  },
  {
    id: 'before-after',
    name: 'Before and after',
    nouns: ['before and after', 'before and afters'],
    look: 'The same spot, twice',
    sound: 'none',
    short: 'The change, side by side',
    what: 'The same picture without the product and with it. Nothing else changes.',
  },
  {
    id: 'live-demo',
    name: 'Live demo',
    nouns: ['live demo', 'live demos'],
    look: 'One take, no cuts',
    sound: 'talk',
    short: 'It does its job on camera',
    what: 'The product does its job in one take, so that nobody can doubt it.',
  },
  {
    id: 'mini-lesson',
    name: 'Mini lesson',
    nouns: ['mini lesson', 'mini lessons'],
    look: 'Table, from above',
    sound: 'talk',
    short: 'One quick tip, product last',
    what: 'One tip that helps at once. The product comes last, as the easy way to do it.',
  },
  {
    id: 'pov',
    name: 'POV skit',
    nouns: ['skit', 'skits'],
    look: 'First person, handheld',
    sound: 'none',
    short: 'A short skit, first person',
    what: 'A short everyday comedy, seen through the eyes of whoever watches.',
  },
  {
    id: 'testimonial',
    name: 'Testimonial',
    nouns: ['testimonial', 'testimonials'],
    look: 'Sofa, plain talk',
    sound: 'talk',
    short: 'A client shares one result',
    what: 'A customer tells one thing that changed, in their own words.',
  },
  {
    id: 'founder',
    name: 'Founder',
    nouns: ['founder story', 'founder stories'],
    look: 'The shop, after hours',
    sound: 'talk',
    short: 'Who made it and why',
    what: 'Whoever started the shop says why this product exists.',
  },
  {
    id: 'day-life',
    name: 'Day in the life',
    nouns: ['day in the life', 'days in the life'],
    look: 'Morning to evening',
    sound: 'talk',
    short: 'Part of a normal day',
    what: 'A normal day in quick cuts, in which the product keeps turning up.',
  },
  {
    id: 'screen-demo',
    name: 'Screen demo',
    nouns: ['screen demo', 'screen demos'],
    look: 'A screen',
    sound: 'talk',
    short: 'A recording of the screen',
    what: 'A recording of the screen shows how quickly the thing is ordered or used.',
  },
]

export const videoKindById = (id: string) => VIDEO_KINDS.find((kind) => kind.id === id)

export const videoKindCardLine = (id: string) => videoKindById(id)?.short
